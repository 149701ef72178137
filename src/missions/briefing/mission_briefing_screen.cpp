#include "missions/briefing/mission_briefing_screen.h"

#include "engine/templates/register_component.h"
#include "missions/briefing/another_army_soldier_preview_screen.h"
#include "missions/briefing/another_army_soldier_slots_controller.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/overlays/loading_screen.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/hints.h"
#include "ui/show/missions.h"

namespace kestrova::missions {

REGISTER_COMPONENT(MissionBriefingScreen)

using model::ThePlayer;

void MissionBriefingScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, &MissionBriefingScreen::Back);
}

void MissionBriefingScreen::Show() {
    MenuScreen::Show();
    model::Player& player = ThePlayer();
    const auto refresh = [this] { Refresh(); };
    whileShown_ = player.Updated.Connect(refresh);
    whileShown_ += player.VipSubscriptionChanged.Connect(refresh);
    whileShown_ += player.Army.SoldierStatusChanged.Connect(refresh);
    whileShown_ += Countdown->Timer->CountdownFinished.Connect([this] {
        const auto loading = ui::LoadingScreen::Instance();
        // While the loading screen is visible, the player has started the battle, and the server decides if he was in
        // time.
        if (!loading || !loading->IsVisible()) Refresh();
    });
    whileShown_ += player.DailyBossProgress.Updated.Connect([this] {
        if (mission_.Kind != BattleType::DailyBossMission) return;
        ui::ShowHint("DailyBossesChanged");
        Back();
    });
    whileShown_ += player.Arena.RaidOpponentRerolled.Connect([this](const model::OpponentData& opponent) {
        SetMission({BattleType::Simple, opponent.RaidOpponentData->Id});
    });
    whileShown_ += AnotherArmySoldierSlotsController::Instance()->SoldierSelected.Connect([this](int place) {
        ui::MenuScreensController::GetScreen<AnotherArmySoldierPreviewScreen>().Setup(mission_, place);
        ui::MenuScreensController::ShowScreen<AnotherArmySoldierPreviewScreen>();
    });
    Refresh();
}

/// Shows a supply run that requires or forbids soldier classes, because its briefing has the most parts. If there is
/// none, shows the current mission of the campaign.
void MissionBriefingScreen::ShowExample() {
    mission_ = {BattleType::CampaignMission, ThePlayer().Campaign.CurrentMissionId()};
    for (const auto& each : ThePlayer().Farm.GetMissions())
        if (each->InitCondition.HasConditions()) mission_ = {BattleType::FarmMission, each->Id};
    Show();
}

void MissionBriefingScreen::Hide() {
    inLine_.reset();
    if (const auto line = AnotherArmySoldierSlotsController::Instance()) line->Hide();
    MenuScreen::Hide();
}

void MissionBriefingScreen::SetMission(const model::MissionKey& mission) {
    mission_ = mission;
    if (mission.Kind == BattleType::DailyBossMission) dailyBossStage_ = mission.Stage;
    if (IsActive()) Refresh();
}

void MissionBriefingScreen::Open(model::MissionKey mission) {
    const auto boss = ThePlayer().DailyBossProgress.GetBoss(mission.Id);
    if (boss && dailyBossStage_ && *dailyBossStage_ < int(boss->Stages().size()))
        mission.Stage = *dailyBossStage_;
    SetMission(mission);
}

void MissionBriefingScreen::Refresh() {
    const std::optional<Briefing> briefing = GetBriefing(ThePlayer(), mission_);
    if (!briefing) {
        ui::ShowHint("MissionIsGone");
        return ui::ShowOpponentSelection();
    }
    if (std::exchange(inLine_, mission_) != mission_)
        AnotherArmySoldierSlotsController::Instance()->Show(
            briefing->Enemies, AnotherArmySoldierSlotsController::Relation::Opponents, briefing->Place);
    for (const Handle<BriefingPart>& part : Object().GetAllBelow<BriefingPart>(Inactive::Included))
        part->Show(*briefing);
}

}  // namespace kestrova::missions

namespace kestrova::ui {

void ShowBriefing(const model::MissionKey& mission) {
    MenuScreensController::GetScreen<missions::MissionBriefingScreen>().Open(mission);
    MenuScreensController::ShowInsteadOfWindows<missions::MissionBriefingScreen>();
}

}  // namespace kestrova::ui
