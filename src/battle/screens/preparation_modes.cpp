#include "battle/screens/preparation_modes.h"

#include "engine/templates/register_component.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleMarker)
REGISTER_COMPONENT(PreparationModes)

using enum BattlePreparationMode;
using ui::AudioKeys::UISfx;

void PreparationModes::Begin(const std::shared_ptr<Battle>& battle) {
    battle_ = battle;
    taps_ = {};
    BattleGrid& grid = *BattleGrid::Instance();
    for (const auto& each : grid.AliveSoldiers())
        taps_ += each->Tapped.Connect(this, &PreparationModes::SoldierTapped);
    taps_ += grid.SoldierAdded.Connect([this, &grid](SoldierIdentity id) {
        taps_ += grid.GetAliveSoldier(id)->Tapped.Connect(this, &PreparationModes::SoldierTapped);
    });
    SwitchTo(AttackSettings);
}

void PreparationModes::End() {
    taps_ = {};
    SwitchTo(None);
    battle_ = {};
}

void PreparationModes::SwitchTo(BattlePreparationMode mode) {
    if (!IsActive() || !IsModeAvailable(mode)) return;
    mode_ = mode;
    attacker_.reset();
    const bool isReady = mode == AttackSettings && !SelectNextAttacker();
    Show();
    ModeSwitched.Raise(mode);
    if (isReady) Completed.Raise(mode);
}

void PreparationModes::SetModeAvailable(BattlePreparationMode mode, bool isAvailable) {
    if (isAvailable) forbidden_.erase(mode);
    else forbidden_.insert(mode);
}

std::vector<SoldierIdentity> PreparationModes::Targets() const {
    BattleSquad::Soldiers soldiers;
    if (!IsActive()) return {};
    const SquadPreparation& preparation = *battle_->Preparation();
    if (mode_ == AttackSettings || mode_ == AirStrike) soldiers = battle_->OpponentSquad().AliveSoldiers();
    if (mode_ == Healing && preparation.CanHeal()) soldiers = preparation.WoundedSoldiers();
    if (mode_ == Reanimation && preparation.CanReanimate()) soldiers = preparation.DeadSoldiers();
    std::vector<SoldierIdentity> targets;
    for (const auto& each : soldiers) targets.push_back(each->Identity);
    return targets;
}

std::string PreparationModes::Tip() const {
    const auto text = [](const char* key) { return ui::Loc::GetTranslation("Battle", key); };
    switch (mode_) {
        case AttackSettings: return text("Attack_tip");
        case Healing: return text("Heal_tip");
        case Reanimation: return text("Ressurection_tip");
        case AirStrike:
            return text(battle_->PlayerSquad().AirStrikeTarget() ? "Airstrike_Set_tip" : "Airstrike_tip");
        default: return {};
    }
}

void PreparationModes::Mark(const Template& marker, Position cell, std::function<void()> tapped) {
    const Handle<SceneObject> mark =
        marker.CreateAt({BattleGrid::Instance()->GetCellPosition(cell)}, Object());
    if (tapped) Listen(mark->Get<BattleMarker>()->Tapped, std::move(tapped));
    marks_.push_back(mark);
}

void PreparationModes::Show() {
    for (const Handle<SceneObject>& each : std::exchange(marks_, {}))
        if (each) each->Destroy();
    if (!battle_) return;
    const SquadPreparation& preparation = *battle_->Preparation();
    if (mode_ == AttackSettings) ShowOrders();
    if (mode_ == Healing)
        for (const auto& each : preparation.WoundedSoldiers())
            Mark(OwnMarker, each->CurrentPosition, [this, id = each->Identity] { Heal(id); });
    if (mode_ == Reanimation && preparation.CanReanimate())
        for (const auto& each : preparation.DeadSoldiers())
            Mark(OwnMarker, each->InitialPosition, [this, each] { Reanimate(each); });
    if (mode_ == AirStrike)
        for (const auto& each : battle_->OpponentSquad().AliveSoldiers())
            if (const auto& target = battle_->PlayerSquad().AirStrikeTarget();
                !target || *target == each->Identity)
                Mark(EnemyMarker, each->CurrentPosition, [this, id = each->Identity] { ChooseStrike(id); });
}

void PreparationModes::ShowOrders() {
    const auto placeOf = [](const BattleSoldier& soldier) {
        return BattleGrid::Instance()->GetCellPosition(soldier.CurrentPosition);
    };
    for (const auto& [attacker, victim] : battle_->Preparation()->AttackerVictimPairs()) {
        const auto from = battle_->PlayerSquad().FindSoldier(attacker);
        const auto to = battle_->OpponentSquad().FindSoldier(victim);
        if (!from || !to || !from->IsAlive()) continue;
        const glm::vec3 way = placeOf(*to) - placeOf(*from);
        marks_.push_back(
            Arrow.CreateAt({placeOf(*from), LookAlong(way), {1, 1, glm::length(way)}}, Object()));
        Mark(EnemyMarker, to->CurrentPosition);
    }
    if (!attacker_) return;
    if (const auto selected = battle_->PlayerSquad().FindSoldier(*attacker_); selected && selected->IsAlive())
        Mark(OwnMarker, selected->CurrentPosition);
}

/// Whoever has no order yet; when all have one, the first of them.
bool PreparationModes::SelectNextAttacker() {
    const BattleSquad::Soldiers soldiers = battle_->PlayerSquad().AliveSoldiers();
    attacker_.reset();
    const auto idle = std::ranges::find_if(soldiers, [](const auto& each) { return !each->TargetVictim; });
    if (idle != soldiers.end()) attacker_ = (*idle)->Identity;
    else if (!soldiers.empty()) attacker_ = soldiers.front()->Identity;
    return idle != soldiers.end();
}

void PreparationModes::SoldierTapped(SoldierIdentity id) {
    if (mode_ == AttackSettings) GiveOrder(id);
    if (mode_ == Healing) Heal(id);
    if (mode_ == AirStrike) ChooseStrike(id);
    if (mode_ == Reanimation && id.Camp == battle_->PlayerSquad().Camp)
        ui::UIHintController::ShowHint(ui::Loc::GetTranslation("Hints", "Hint21"));
}

/// A second tap on the same enemy takes the order back.
void PreparationModes::GiveOrder(SoldierIdentity id) {
    if (id.Camp == battle_->PlayerSquad().Camp) {
        attacker_ = id;
        ui::AudioController::PlayUISfx(UISfx::TacticSelectTrooper);
        return Show();
    }
    if (!attacker_) return;
    SquadPreparation& preparation = *battle_->Preparation();
    const bool isTakenBack = battle_->PlayerSquad().FindSoldier(*attacker_)->TargetVictim == id;
    if (isTakenBack) preparation.RemoveTarget(*attacker_);
    else preparation.SetTarget(*attacker_, id);
    const bool isReady = !isTakenBack && !SelectNextAttacker();
    Show();
    ui::AudioController::PlayUISfx(UISfx::TacticSelectEnemy);
    if (isReady) Completed.Raise(AttackSettings);
    if (isTakenBack) Canceled.Raise(AttackSettings);
}

void PreparationModes::Heal(SoldierIdentity id) {
    if (id.Camp != battle_->PlayerSquad().Camp) return;
    SquadPreparation& preparation = *battle_->Preparation();
    if (!battle_->PlayerSquad().FindSoldier(id)->IsWounded())
        return ui::UIHintController::ShowHint(ui::Loc::GetTranslation("Hints", "Hint20"));
    if (!preparation.CanHeal()) return;
    preparation.HealSoldier(id);
    const auto view = BattleGrid::Instance()->GetAliveSoldier(id);
    if (view) ui::AudioController::PlayBattleSfx(ui::AudioKeys::BattleSfx::Regeneration, view->Object());
    Show();
    Completed.Raise(Healing);
    if (mode_ == Healing && !preparation.CanHeal()) SwitchTo(AttackSettings);
}

void PreparationModes::Reanimate(const std::shared_ptr<BattleSoldier>& soldier) {
    SquadPreparation& preparation = *battle_->Preparation();
    if (!preparation.CanReanimate() || soldier->IsAlive()) return;
    preparation.ReanimateSoldier(soldier->Identity);
    Arrangement->StartArrangement({Arrangement->CreateSoldier(soldier)});
    ui::AudioController::PlayUISfx(UISfx::TacticResurrection);
    Show();
    Completed.Raise(Reanimation);
}

void PreparationModes::ChooseStrike(SoldierIdentity id) {
    if (id.Camp == battle_->PlayerSquad().Camp) return;
    SquadPreparation& preparation = *battle_->Preparation();
    const std::optional<SoldierIdentity> before = battle_->PlayerSquad().AirStrikeTarget();
    const bool isTakenBack = before == id;
    if (before) preparation.RemoveAirStrike();
    if (!isTakenBack && preparation.CanStrike()) preparation.SetAirStrike(id);
    ui::AudioController::PlayUISfx(UISfx::TacticSelectEnemy);
    Show();
    (isTakenBack ? Canceled : Completed).Raise(AirStrike);
}

}  // namespace kestrova::battle
