#include "platform/google_play_social_network.h"

#include "foundation/format.h"
#include "foundation/logger.h"

#include <algorithm>

namespace kestrova::platform {

constexpr const char* loggedOutKey = "LoggedOut";

GooglePlaySocialNetwork::GooglePlaySocialNetwork(std::unique_ptr<IGooglePlayKit> kit, const Files& files,
                                                 Preferences& preferences)
    : SocialNetworkManager(std::move(kit)),
      Kit(static_cast<IGooglePlayKit&>(InnerKit())),
      secrets_(files),
      preferences_(preferences) {}

void GooglePlaySocialNetwork::Initialize(Done done) {
    SocialNetworkManager::Initialize([this, done](const std::string& problem) {
        if (!problem.empty() || preferences_.HasKey(loggedOutKey)) return done(problem);
        constexpr double kitNeeds = 1;  // seconds until the SDK can log in
        later_.Call(kitNeeds, [this, done] {
            Kit.LogInSilently([this, done](const std::string&) {
                Logger::Log(Format("Initialization: SessionSilentWokeUp isAuthentificated {0}", IsLoggedIn()),
                            DebugGroup::SOCIAL);
                SaveToken();
                done("");
            });
        });
    });
}

/// The name of the secret with the user's token. It becomes a file name, so special characters of the id are replaced.
std::string GooglePlaySocialNetwork::TokenName() const {
    std::string user = UserId();
    std::ranges::replace_if(user, [](char each) { return !std::isalnum(std::uint8_t(each)); }, '-');
    return "SLToken_" + user;
}

void GooglePlaySocialNetwork::SaveToken() const {
    if (const std::string token = Kit.AccessToken(); !token.empty()) secrets_.Set(TokenName(), token);
}

std::string GooglePlaySocialNetwork::AccessToken() const {
    const std::string token = Kit.AccessToken();
    return !token.empty() || !IsLoggedIn() ? token : secrets_.Get(TokenName());
}

void GooglePlaySocialNetwork::LogIn(Done done) {
    SocialNetworkManager::LogIn([this, done](const std::string& problem) {
        if (!problem.empty()) return done("Authentication Failed. " + problem);
        preferences_.DeleteKey(loggedOutKey);
        SaveToken();
        done(AccessToken().empty() ? "Token is empty" : "");
    });
}

void GooglePlaySocialNetwork::LogOut() {
    SocialNetworkManager::LogOut();
    preferences_.SetInt(loggedOutKey, 1);
}

}  // namespace kestrova::platform
