#pragma once

#include "platform/preferences.h"
#include "platform/secrets.h"
#include "platform/social_network_manager.h"

namespace kestrova::platform {

/// Google Play forgets the user between two runs and does not always provide a token. This class logs the player in
/// silently at the next start, unless he has logged out himself, and stores his last token.
class GooglePlaySocialNetwork : public SocialNetworkManager {
public:
    GooglePlaySocialNetwork(std::unique_ptr<IGooglePlayKit> kit, const Files& files,
                            Preferences& preferences);

    IGooglePlayKit& Kit;

    void Initialize(Done done) override;
    std::string AccessToken() const override;
    void LogIn(Done done) override;
    void LogOut() override;

private:
    std::string TokenName() const;
    void SaveToken() const;

    Secrets secrets_;
    Preferences& preferences_;
    DelayedCalls later_;
};

}  // namespace kestrova::platform
