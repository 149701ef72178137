#include "platform/google_play_network.h"

#include "foundation/format.h"
#include "foundation/logger.h"

#include <algorithm>

namespace kestrova::platform {

constexpr const char* loggedOutKey = "LoggedOut";

GooglePlayNetwork::GooglePlayNetwork(std::unique_ptr<IGooglePlayKit> kit, const Files& files,
                                     Preferences& preferences)
    : SocialNetworkManager(std::move(kit)),
      Kit(static_cast<IGooglePlayKit&>(InnerKit())),
      secrets_(files),
      preferences_(preferences) {}

void GooglePlayNetwork::Initialize(Done done) {
    SocialNetworkManager::Initialize([this, done](const std::string& problem) {
        if (!problem.empty() || preferences_.HasKey(loggedOutKey)) return done(problem);
        constexpr double kitNeeds = 1;  // seconds until the SDK can log in
        later_.Call(kitNeeds, [this, done] {
            Kit.LogInSilently([this, done](const std::string&) {
                Logger::Log(Format("Initialization: SessionSilentWokeUp isAuthentificated {0}", IsLoggedIn()),
                            DebugGroup::SOCIAL);
                StoreToken();
                done("");
            });
        });
    });
}

/// The name of the secret with the user's token. It becomes a file name, so special characters of the id are replaced.
std::string GooglePlayNetwork::TokenName() const {
    std::string user = UserId();
    std::ranges::replace_if(user, [](char each) { return !std::isalnum(std::uint8_t(each)); }, '-');
    return "SLToken_" + user;
}

void GooglePlayNetwork::StoreToken() const {
    if (const std::string token = Kit.AccessToken(); !token.empty()) secrets_.Set(TokenName(), token);
}

std::string GooglePlayNetwork::AccessToken() const {
    const std::string token = Kit.AccessToken();
    return !token.empty() || !IsLoggedIn() ? token : secrets_.Get(TokenName());
}

void GooglePlayNetwork::LogIn(Done done) {
    SocialNetworkManager::LogIn([this, done](const std::string& problem) {
        if (!problem.empty()) return done("Authentication Failed. " + problem);
        preferences_.DeleteKey(loggedOutKey);
        StoreToken();
        done(AccessToken().empty() ? "Token is empty" : "");
    });
}

void GooglePlayNetwork::LogOut() {
    SocialNetworkManager::LogOut();
    preferences_.SetInt(loggedOutKey, 1);
}

}  // namespace kestrova::platform
