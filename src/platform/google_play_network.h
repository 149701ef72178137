#pragma once

#include "platform/preferences.h"
#include "platform/secrets.h"
#include "platform/social_network_manager.h"

namespace kestrova::platform {

/// Google Play forgets at the end of the game who has played, and gives a token only at times. This remembers both, and
/// whoever has logged out by choice is not logged in again without being asked.
class GooglePlayNetwork : public SocialNetworkManager {
public:
    GooglePlayNetwork(std::unique_ptr<IGooglePlayKit> kit, const Files& files, Preferences& preferences);

    IGooglePlayKit& Kit;

    void Initialize(Done done) override;
    std::string AccessToken() const override;
    void LogIn(Done done) override;
    void LogOut() override;

private:
    std::string TokenName() const;
    void KeepToken() const;

    Secrets secrets_;
    Preferences& preferences_;
    Later later_;
};

}  // namespace kestrova::platform
