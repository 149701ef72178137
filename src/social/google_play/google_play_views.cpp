#include "social/google_play/google_play_views.h"

#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "social/google_play/google_play_reports.h"
#include "ui/popups/popup_manager.h"

namespace kestrova::social {

REGISTER_COMPONENT(GooglePlayButtons)
REGISTER_COMPONENT(RankReporter)

void GooglePlayButtons::Created() {
    Listen(LeaderboardsButton->Click, [] {
        GameContext::Get<LeaderboardsController>().ShowLeaderboardsScreen();
        ui::PopupManager::HideActivePopups();
    });
    Listen(AchievementsButton->Click, [] {
        GameContext::Get<AchievementsController>().ShowAchievementsScreen();
        ui::PopupManager::HideActivePopups();
    });
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    Listen(player->SocialConnections.ConnectSucceeded, [this](SocialNetworkName) { Refresh(); });
    Listen(player->SocialConnections.DisconnectSucceeded, [this](SocialNetworkName) { Refresh(); });
}

void GooglePlayButtons::Refresh() const {
    const auto* const leaderboards = GameContext::Find<LeaderboardsController>();
    Screens->SetActive(leaderboards && leaderboards->CanShowLeaderboardsScreen());
}

void RankReporter::FirstFrame() {
    if (!GameContext::Find<AchievementsController>()) return;
    StartRoutine([]() -> Routine {
        co_await Seconds(1);
        GameContext::Get<AchievementsController>().LogPlayerRank(model::ThePlayer().Rank());
    });
}

}  // namespace kestrova::social
