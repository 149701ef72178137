#include "missions/briefing/another_army_soldier_preview_screen.h"

#include "engine/templates/register_component.h"
#include "missions/briefing/another_army_soldier_slots_controller.h"
#include "model/player/player.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/missions.h"
#include "ui/show/skills.h"

namespace kestrova::missions {

REGISTER_COMPONENT(AnotherArmySoldierPreviewScreen)

void AnotherArmySoldierPreviewScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, [this] { Back(); });
    Listen(Skills->SkillSelected, [](const model::SkillPointer& skill) { ui::ShowSkillInfo(skill); });
    Listen(SoldierSwitcher->Moved, [this](const SceneObject& slot) {
        ShowSoldier(AnotherArmySoldierSlotsController::Instance()->IndexOf(slot));
    });
}

void AnotherArmySoldierPreviewScreen::Setup(const model::MissionKey& mission, int place) {
    mission_ = mission;
    place_ = place;
}

void AnotherArmySoldierPreviewScreen::Setup(const std::vector<model::MissionEnemySummary>& army, int place) {
    mission_.reset();
    squad_ = army;
    place_ = place;
}

void AnotherArmySoldierPreviewScreen::ShowExample() {
    const model::Campaign& campaign = model::ThePlayer().Campaign;
    Setup(model::MissionKey{BattleType::CampaignMission, campaign.CurrentMissionId()}, 0);
    Show();
}

void AnotherArmySoldierPreviewScreen::Show() {
    MenuScreen::Show();
    auto location = BattleLocationName::MultiwaveDesert;
    if (mission_) {
        const std::optional<Briefing> briefing = GetBriefing(model::ThePlayer(), *mission_);
        if (!briefing || briefing->Enemies.empty()) return ui::ShowOpponentSelection();
        squad_ = briefing->Enemies;
        location = briefing->Place;
    }
    AnotherArmySoldierSlotsController& line = *AnotherArmySoldierSlotsController::Instance();
    line.Show(squad_,
              mission_ ? AnotherArmySoldierSlotsController::Relation::Opponents
                       : AnotherArmySoldierSlotsController::Relation::Friends,
              location);
    whileShown_ = line.SoldierSelected.Connect([this](int place) { ShowSoldier(place); });
    whileShown_ += model::ThePlayer().VipSubscriptionChanged.Connect([this] { ShowParts(); });
    SoldierSwitcher->Initialize(line.GetSoldiersFromLeft());
    ShowParts();
    ShowSoldier(std::min(place_, int(squad_.size()) - 1));
}

void AnotherArmySoldierPreviewScreen::ShowParts() {
    const auto briefing = mission_ ? GetBriefing(model::ThePlayer(), *mission_) : std::nullopt;
    for (const Handle<BriefingPart>& part : Object().GetAllBelow<BriefingPart>(Inactive::Included)) {
        part->Object().SetActive(briefing.has_value());
        if (briefing) part->Show(*briefing);
    }
}

void AnotherArmySoldierPreviewScreen::Hide() {
    if (const auto line = AnotherArmySoldierSlotsController::Instance()) line->Hide();
    MenuScreen::Hide();
}

void AnotherArmySoldierPreviewScreen::ShowSoldier(int place) {
    place_ = place;
    const model::AbstractSoldierData& soldier = squad_.at(std::size_t(place)).Soldier;
    std::vector<model::SkillPointer> squadSkills;
    if (mission_)  // in a visited army, skills of other soldiers don't count
        for (const model::MissionEnemySummary& each : squad_)
            for (model::SkillPointer& skill : each.Soldier.ActiveSkills()) squadSkills.push_back(skill);
    Identity->Show(soldier);
    Stats->UpdateStats(soldier, squadSkills);
    Skills->Initialize(soldier.ActiveSkillSlots());
    AnotherArmySoldierSlotsController& line = *AnotherArmySoldierSlotsController::Instance();
    SoldierSwitcher->SetCurrentObject(line.Slots().at(std::size_t(place))->Object());
    line.FocusOn(place);
}

}  // namespace kestrova::missions
