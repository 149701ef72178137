#include "battle/screens/preparation_modes.h"

#include "battle/screens/cancel_button_places.h"
#include "battle/soldiers/battle_marks.h"
#include "engine/templates/register_component.h"
#include "engine/ui/controls.h"
#include "engine/ui/ui.h"
#include "engine/ui/world_mark.h"
#include "foundation/game/battle_sfx_names.h"
#include "ui/show/hints.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

REGISTER_COMPONENT(SoldierHighlight)
REGISTER_COMPONENT(PreparationModes)

using enum BattlePreparationMode;
using ui::AudioKeys::UISfx;

namespace {

glm::vec3 PlaceOf(const BattleSoldier& soldier) {
    return BattleGrid::Instance()->GetCellPosition(soldier.CurrentPosition);
}

/// Sorts the soldiers by their distance from the camera.
BattleSquad::Soldiers NearestFirst(BattleSquad::Soldiers soldiers) {
    std::ranges::stable_sort(soldiers, {}, [](const auto& each) { return each->CurrentPosition.Y; });
    return soldiers;
}

}  // namespace

const char* HintIfNeedless(BattlePreparationMode mode, const BattleSquadPreparation& preparation) {
    if (mode == Healing && preparation.PlayerWoundedSoldiers().empty()) return "NobodyWounded";
    if (mode == Reanimation && preparation.PlayerDeadSoldiers().empty()) return "NobodyFallen";
    return nullptr;
}

void PreparationModes::Begin(const std::shared_ptr<Battle>& battle) {
    battle_ = battle;
    BattleGrid& grid = *BattleGrid::Instance();
    taps_ =
        grid.SoldierAdded.Connect([this, &grid](SoldierIdentity id) { ListenTo(*grid.GetAliveSoldier(id)); });
    for (const auto& each : grid.AliveSoldiers()) {
        each->IsIngameInteractionEnabled = false;  // a tap chooses the soldier instead of showing his health
        ListenTo(*each);
    }
    ShowHealth();
    SwitchToMode(AttackSettings);
}

void PreparationModes::ListenTo(BattleSoldierView& soldier) {
    taps_ += soldier.Touched.Connect(this, &PreparationModes::SoldierTouched);
    taps_ += soldier.Tapped.Connect(this, &PreparationModes::SoldierTapped);
}

void PreparationModes::End() {
    taps_ = {};
    SwitchToMode(None);
    battle_ = {};
    for (const auto& each : BattleGrid::Instance()->AliveSoldiers()) each->HideHealthBar();
}

/// Shows the health bars of wounded soldiers during the whole preparation.
void PreparationModes::ShowHealth() {
    for (const auto& each : battle_->Preparation()->PlayerWoundedSoldiers())
        if (const auto view = BattleGrid::Instance()->GetAliveSoldier(each->Identity))
            view->ShowHealthBar(HealthBar::Time::Unlimited);
}

void PreparationModes::SwitchToMode(BattlePreparationMode mode) {
    if (!IsActive() || !IsModeAvailable(mode)) return;
    mode_ = mode;
    attacker_.reset();
    aiming_.reset();
    const bool isReady = mode == AttackSettings && !SelectNextAttacker();
    Show();
    ModeSwitched.Raise(mode);
    if (isReady) Completed.Raise(mode);
}

void PreparationModes::SetModeAvailable(BattlePreparationMode mode, bool isAvailable) {
    if (isAvailable) forbidden_.erase(mode);
    else forbidden_.insert(mode);
}

std::vector<SoldierIdentity> PreparationModes::AvailableTargets() const {
    if (!IsActive()) return {};
    const BattleSquadPreparation& preparation = *battle_->Preparation();
    BattleSquad::Soldiers soldiers;
    if (mode_ == AttackSettings || mode_ == AirStrike) soldiers = battle_->OpponentSquad().AliveSoldiers();
    if (mode_ == Healing && preparation.CanHeal()) soldiers = preparation.PlayerWoundedSoldiers();
    if (mode_ == Reanimation && preparation.CanReanimate()) soldiers = preparation.PlayerDeadSoldiers();
    std::vector<SoldierIdentity> targets;
    for (const auto& each : soldiers) targets.push_back(each->Identity);
    return targets;
}

std::string PreparationModes::Tip() const {
    const auto text = [](const char* key) { return ui::Loc::GetTranslation("Battle", key); };
    if (const char* const needless = battle_ ? HintIfNeedless(mode_, *battle_->Preparation()) : nullptr)
        return ui::Loc::GetTranslation("Hints", needless);
    switch (mode_) {
        case AttackSettings: return text("Tactic_tip");
        case Healing: return text("Heal_tip");
        case Reanimation:
            return battle_ &&
                           !battle_->PlayerSquad().Consumable(BattleConsumableName::Resurrection).CanConsume()
                       ? ui::Loc::GetTranslation("Hints", "Hint24")
                       : text("Ressurection_tip");
        case AirStrike:
            return text(battle_ && battle_->PlayerSquad().AirStrikeTarget() ? "Airstrike_Set_tip"
                                                                            : "Airstrike_tip");
        default: return {};
    }
}

// Marks on the battlefield

void PreparationModes::Show() {
    for (Mark& each : marks_) each.IsNeeded = false;
    if (battle_) ShowMarks();
    for (const Mark& each : marks_)
        if (!each.IsNeeded && each.Object) each.Object->Destroy();
    std::erase_if(marks_, [](const Mark& each) { return !each.IsNeeded; });
}

/// Returns the soldier's mark with this look, null if there is none. Marks stay as long as they are needed, because a
/// finger may be pressing them while another one gives an order.
Handle<SceneObject> PreparationModes::Keep(const Template& look, SoldierIdentity soldier) {
    for (Mark& each : marks_) {
        if (!each.Object || each.Look != look.Name || each.Soldier != soldier) continue;
        each.IsNeeded = true;
        return each.Object;
    }
    return {};
}

void PreparationModes::Place(const Template& look, SoldierIdentity soldier, const Transform& pose) {
    const Handle<SceneObject> kept = Keep(look, soldier);
    const Handle<SceneObject> mark = kept ? kept : look.CreateAt(pose, Object());
    const Handle<SoldierHighlight> marker = mark->Get<SoldierHighlight>();
    if (marker) marker->IsOfFallen = mode_ == Reanimation;
    if (kept) return kept->SetWorld(pose);
    marks_.push_back({look.Name, soldier, mark});
    if (!marker) return;
    Listen(marker->Touched, [this, soldier] { SoldierTouched(soldier); });
    Listen(marker->Tapped, [this, soldier] { SoldierTapped(soldier); });
}

void PreparationModes::HighlightSoldier(const Template& look, SoldierIdentity soldier, Position cell) {
    Place(look, soldier, {BattleGrid::Instance()->GetCellPosition(cell)});
}

/// Returns the button that cancels the soldier's order, or the air strike on him. Null if the scene has no widgets.
Handle<WorldMark> PreparationModes::FindOrCreateCancelButton(SoldierIdentity soldier) {
    const Handle<BattleMarks> marks = BattleMarks::Instance();
    if (!marks) return {};
    Handle<SceneObject> button = Keep(CancelButton, soldier);
    if (!button) {
        button = CancelButton.Create(marks->Object());
        marks_.push_back({CancelButton.Name, soldier, button});
        Listen(button->Get<Button>()->Click, [this, soldier] {
            if (mode_ == AirStrike) CancelAirStrike();
            else CancelOrder(soldier);
        });
    }
    return button->Get<WorldMark>();
}

void PreparationModes::ShowMarks() {
    const BattleSquadPreparation& preparation = *battle_->Preparation();
    if (mode_ == AttackSettings) ShowOrders();
    if (mode_ == AirStrike) ShowStrike();
    if (mode_ == Healing && preparation.CanHeal())
        for (const auto& each : preparation.PlayerWoundedSoldiers())
            HighlightSoldier(OwnMarker, each->Identity, each->CurrentPosition);
    if (mode_ == Reanimation && preparation.CanReanimate())
        for (const auto& each : preparation.PlayerDeadSoldiers())
            HighlightSoldier(FallenMarker, each->Identity, each->InitialPosition);
}

/// Shows an arrow with a cancel button for each order, a larger arrow for the selected soldier. If he has a target,
/// other soldiers' orders against the same target have no cancel button.
void PreparationModes::ShowOrders() {
    constexpr float startGap = 0.3f, endGap = 0.08f, chosenWidth = 1.25f, otherWidth = 0.9f;
    const auto chosen = attacker_ ? battle_->PlayerSquad().FindSoldier(*attacker_) : nullptr;
    CancelButtonPlaces places(*battle_);
    // In the order in which the soldiers get their targets, so that a new order moves no other order's button
    for (const auto& from : NearestFirst(battle_->PlayerSquad().AliveSoldiers())) {
        const auto to =
            from->TargetVictim ? battle_->OpponentSquad().FindSoldier(*from->TargetVictim) : nullptr;
        if (!to) continue;
        const bool isChosen = from == chosen;
        const glm::vec3 start = PlaceOf(*from), ahead = glm::normalize(PlaceOf(*to) - start);
        const glm::vec3 tail = start + ahead * startGap, way = PlaceOf(*to) - ahead * endGap - tail;
        Place(isChosen ? Arrow : OtherArrow, from->Identity,
              {tail, LookAlong(way), {isChosen ? chosenWidth : otherWidth, 1, glm::length(way)}});
        HighlightSoldier(EnemyMarker, to->Identity, to->CurrentPosition);
        if (const Handle<WorldMark> button = FindOrCreateCancelButton(from->Identity)) {
            button->Place = places.Find(button->Object(), tail, way);
            button->Object().SetActive(isChosen || !chosen || chosen->TargetVictim != from->TargetVictim);
        }
    }
    if (chosen && chosen->IsAlive()) HighlightSoldier(OwnMarker, chosen->Identity, chosen->CurrentPosition);
}

void PreparationModes::ShowStrike() {
    // Offset of the cancel button from the enemy. There it covers neither other soldiers nor the buttons at the bottom.
    constexpr glm::vec3 atHisFeet(-0.12f, 0, -0.24f);
    const std::optional<SoldierIdentity> target = battle_->PlayerSquad().AirStrikeTarget();
    for (const auto& each : battle_->OpponentSquad().AliveSoldiers()) {
        if (target && *target != each->Identity) continue;
        HighlightSoldier(EnemyMarker, each->Identity, each->CurrentPosition);
        if (!target) continue;
        if (const Handle<WorldMark> button = FindOrCreateCancelButton(each->Identity))
            button->Place = PlaceOf(*each) + atHisFeet;
    }
}

// Orders

/// Selects the soldier without an order who is nearest to the camera; if all have orders, the nearest soldier.
bool PreparationModes::SelectNextAttacker() {
    const BattleSquad::Soldiers soldiers = NearestFirst(battle_->PlayerSquad().AliveSoldiers());
    attacker_.reset();
    const auto idle = std::ranges::find_if(soldiers, [](const auto& each) { return !each->TargetVictim; });
    if (idle != soldiers.end()) attacker_ = (*idle)->Identity;
    else if (!soldiers.empty()) attacker_ = soldiers.front()->Identity;
    return idle != soldiers.end();
}

/// Own soldiers are selected when the finger comes down, because the other thumb may tap the enemy before it is lifted.
void PreparationModes::SoldierTouched(SoldierIdentity id) {
    if (mode_ != AttackSettings) return;
    if (id.Camp != battle_->PlayerSquad().Camp) {
        aiming_ = attacker_;
        return;
    }
    attacker_ = id;
    ui::AudioController::PlayUISfx(UISfx::TacticSelectTrooper);
    Show();
}

void PreparationModes::SoldierTapped(SoldierIdentity id) {
    if (mode_ == AttackSettings && id.Camp != battle_->PlayerSquad().Camp)
        GiveOrder(aiming_ ? aiming_ : attacker_, id);
    if (mode_ == Healing) Heal(id);
    if (mode_ == AirStrike) ChooseStrike(id);
    if (mode_ == Reanimation && id.Camp == battle_->PlayerSquad().Camp) Reanimate(id);
}

void PreparationModes::GiveOrder(std::optional<SoldierIdentity> attacker, SoldierIdentity victim) {
    aiming_.reset();
    if (!attacker) return;
    battle_->Preparation()->SetTarget(*attacker, victim);
    const std::optional<SoldierIdentity> selected = attacker_;
    const bool isReady = !SelectNextAttacker();
    if (selected != attacker) attacker_ = selected;  // another finger has already selected the next soldier
    ui::AudioController::PlayUISfx(UISfx::TacticSelectEnemy);
    Show();
    if (isReady) Completed.Raise(AttackSettings);
}

void PreparationModes::CancelOrder(SoldierIdentity attacker) {
    battle_->Preparation()->RemoveTarget(attacker);
    Show();
    Canceled.Raise(AttackSettings);
}

void PreparationModes::Heal(SoldierIdentity id) {
    if (id.Camp != battle_->PlayerSquad().Camp) return;
    BattleSquadPreparation& preparation = *battle_->Preparation();
    if (!battle_->PlayerSquad().FindSoldier(id)->IsWounded()) return ui::ShowHint("Hint20");
    if (!preparation.CanHeal() || !preparation.HealSoldier(id)) return;
    const auto view = BattleGrid::Instance()->GetAliveSoldier(id);
    if (view) {
        view->HideHealthBar();
        ui::AudioController::PlayBattleSfx(ui::AudioKeys::BattleSfx::Regeneration, view->Object());
    }
    Show();
    Completed.Raise(Healing);
    if (mode_ == Healing && !preparation.CanHeal()) SwitchToMode(AttackSettings);
}

void PreparationModes::Reanimate(SoldierIdentity id) {
    BattleSquadPreparation& preparation = *battle_->Preparation();
    if (!preparation.CanReanimate()) return;
    const auto soldier = battle_->PlayerSquad().FindSoldier(id);
    if (soldier->IsAlive()) return ui::ShowHint("Hint21");
    if (!preparation.ReanimateSoldier(id)) return;
    Arrangement->StartArrangement({Arrangement->CreateSoldier(soldier)});
    ui::AudioController::PlayUISfx(UISfx::TacticResurrection);
    Show();
    Completed.Raise(Reanimation);
}

void PreparationModes::ChooseStrike(SoldierIdentity id) {
    if (id.Camp == battle_->PlayerSquad().Camp || battle_->PlayerSquad().AirStrikeTarget() == id) return;
    BattleSquadPreparation& preparation = *battle_->Preparation();
    const bool isFree = !battle_->PlayerSquad().AirStrikeTarget() || preparation.RemoveAirStrike();
    const bool isSet = isFree && preparation.SetAirStrike(id);
    Show();
    if (!isSet) return;
    ui::AudioController::PlayUISfx(UISfx::TacticSelectEnemy);
    Completed.Raise(AirStrike);
}

void PreparationModes::CancelAirStrike() {
    if (!battle_->Preparation()->RemoveAirStrike()) return;
    Show();
    Canceled.Raise(AirStrike);
}

}  // namespace kestrova::battle
