#include "social/google_play/google_play_reports.h"

#include "configuration/app_configuration.h"
#include "foundation/logger.h"
#include "model/player/player.h"
#include "platform/platform.h"

namespace kestrova::social {

static bool IsLoggedIn() { return model::SocialConnections::IsConnected(SocialNetworkName::GooglePlay); }
static platform::IGooglePlayKit& Kit() { return Platform::Get().GooglePlay().Kit; }

/// Logs whether Google Play has accepted a report: "Achievement logged in GooglePlayGames. Success: True".
static platform::ISocialNetwork::Done Log(const std::string& what) {
    return [what](const std::string& problem) {
        Logger::Log(Format("{0}. Success: {1}", what, problem.empty()), DebugGroup::CONTROLLERS);
    };
}

LeaderboardsController::LeaderboardsController(model::Player& player)
    : rating_(player.GameRatingUpdated.Connect([&player] {
          const std::string& leaderboard = AppConfiguration::Get().Credentials.GooglePlayLeaderboard;
          if (IsLoggedIn())
              Kit().ReportScore(leaderboard, player.GameRating(),
                                Log("Player score reported to GooglePlayGames leaderboard"));
      })) {}
bool LeaderboardsController::CanShowLeaderboardsScreen() const { return IsLoggedIn(); }
void LeaderboardsController::ShowLeaderboardsScreen() const {
    if (IsLoggedIn()) Kit().ShowLeaderboard(AppConfiguration::Get().Credentials.GooglePlayLeaderboard);
}

bool AchievementsController::CanShowAchievementsScreen() const { return IsLoggedIn(); }
void AchievementsController::ShowAchievementsScreen() const {
    if (IsLoggedIn()) Kit().ShowAchievements();
}
void AchievementsController::LogPlayerRank(PlayerRank rank) const {
    const auto& achievements = AppConfiguration::Get().Credentials.GooglePlayRankAchievements;
    const int index = int(rank) - int(PlayerRank::LanceCorporal);
    if (IsLoggedIn() && index >= 0 && index < int(achievements.size()))
        Kit().CompleteAchievement(achievements[std::size_t(index)],
                                  Log("Achievement logged in GooglePlayGames"));
}

}  // namespace kestrova::social
