#include "missions/battle_start.h"

#include "engine/templates/register_component.h"
#include "foundation/logger.h"
#include "missions/briefing/briefing.h"
#include "missions/briefing/mission_briefing_screen.h"
#include "missions/map/opponent_selection_screen.h"
#include "model/game_context.h"
#include "model/missions/battles_history.h"
#include "model/player/player.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/overlays/loading_screen.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/show/missions.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(BattleStart)

/// Tells the player that his squad has no soldier who can fight, and offers to open the list of his soldiers.
static void OfferArmy() {
    ui::ShowActionConfirmationDialog({.Title = ui::Loc::GetTranslation("PopupConfirm", "NobodyCanFightTitle"),
                                      .Message = ui::Loc::GetTranslation("Hints", "Hint2"),
                                      .ButtonText = ui::Loc::GetTranslation("BaseMenu", "Army"),
                                      .Picture = "MilitaryMedicine"},
                                     [](ui::DialogResult result) {
                                         if (result == ui::DialogResult::Yes) ui::ShowTroopersList();
                                     });
}

void BattleStart::Begin(const model::MissionKey& mission) {
    const auto loading = ui::LoadingScreen::Instance();
    if (loading && loading->IsVisible()) return;
    auto& player = model::ThePlayer();
    const std::optional<Briefing> briefing = GetBriefing(player, mission);
    if (!briefing) {
        ui::ShowHint("MissionIsGone");
        return ui::ShowOpponentSelection();
    }
    if (briefing->Obstacle.empty() && player.Army.ReadyFighters().empty()) return OfferArmy();
    if (const std::string refusal = GetRefusal(player, *briefing); !refusal.empty())
        return ui::UIHintController::ShowHint(refusal);

    model::BattleLauncher& launcher = *player.FindLauncher(mission.Kind);
    const auto refused = [this, mission] { Battle_Refused(mission); };
    answers_ = launcher.InitiateBattleError.Connect(refused);
    answers_ += launcher.BattleContinueFailed.Connect(refused);
    const auto explain = [] {
        Logger::LogWarning("Battle log has not been received. Opponent has shield error", DebugGroup::UI);
        ui::UIHintController::ShowHint(ui::Loc::GetTranslation("PopupConfirm", "CanNotAttackMessage"));
    };
    answers_ += player.Arena.OpponentHasShieldError.Connect(explain);
    if (auto* const history = GameContext::Find<model::BattlesHistory>())
        answers_ += history->OpponentHasShieldError.Connect(explain);
    // A login drops the unanswered request. If the battle has begun anyway, it is now pending, and
    // MilitaryBaseReloginHandler leads the player to it.
    answers_ += player.Authorization.LoginSucceeded.Connect([&player, loading, refused] {
        if (player.PendingBattle() || !loading || !loading->IsVisible()) return;
        refused();
        ui::ShowHint("RequestRefused");
    });
    if (loading) loading->Show();
    launcher.SelectMission(mission);
    launcher.InitiateBattle();
}

/// Leads the player back to the map or, for some kinds of missions, to the screen before the briefing. After a refused
/// raid, the map also loads new opponents.
void BattleStart::Battle_Refused(const model::MissionKey& mission) {
    Logger::LogWarning("Battle log has not been received. Initialize Battle Error.", DebugGroup::UI);
    if (const auto loading = ui::LoadingScreen::Instance()) loading->Hide();
    switch (mission.Kind) {
        case BattleType::Simple:
            ui::MenuScreensController::GetScreen<OpponentSelectionScreen>().SetRescanNecessary();
            return ui::ShowOpponentSelection();
        case BattleType::LadderMission:
        case BattleType::DailyBossMission: return ui::ShowOpponentSelection();
        default:
            // On the map, the player has already seen this hint: the briefing shows it when it closes after a login.
            if (!ui::MenuScreensController::IsCurrent<OpponentSelectionScreen>() &&
                !GetBriefing(model::ThePlayer(), mission))
                ui::ShowHint("MissionIsGone");
            if (ui::MenuScreensController::IsCurrent<MissionBriefingScreen>())
                ui::MenuScreensController::Back();
            else ui::ShowOpponentSelection();
    }
}

}  // namespace kestrova::missions
