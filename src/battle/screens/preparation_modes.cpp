#include "battle/screens/preparation_modes.h"

#include "battle/soldiers/battle_marks.h"
#include "engine/templates/register_component.h"
#include "engine/ui/controls.h"
#include "engine/ui/world_mark.h"
#include "ui/show/hints.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleMarker)
REGISTER_COMPONENT(PreparationModes)

using enum BattlePreparationMode;
using ui::AudioKeys::UISfx;

namespace {

glm::vec3 PlaceOf(const BattleSoldier& soldier) {
    return BattleGrid::Instance()->GetCellPosition(soldier.CurrentPosition);
}

}  // namespace

const char* HintIfNeedless(BattlePreparationMode mode, const BattleSquadPreparation& preparation) {
    if (mode == Healing && preparation.WoundedSoldiers().empty()) return "NobodyWounded";
    if (mode == Reanimation && preparation.DeadSoldiers().empty()) return "NobodyFallen";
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
    SwitchTo(AttackSettings);
}

void PreparationModes::ListenTo(BattleSoldierView& soldier) {
    taps_ += soldier.Touched.Connect(this, &PreparationModes::SoldierTouched);
    taps_ += soldier.Tapped.Connect(this, &PreparationModes::SoldierTapped);
}

void PreparationModes::End() {
    taps_ = {};
    SwitchTo(None);
    battle_ = {};
    for (const auto& each : BattleGrid::Instance()->AliveSoldiers()) each->HideHealthBar();
}

/// Shows the health bars of wounded soldiers during the whole preparation.
void PreparationModes::ShowHealth() {
    for (const auto& each : battle_->Preparation()->WoundedSoldiers())
        if (const auto view = BattleGrid::Instance()->GetAliveSoldier(each->Identity))
            view->ShowHealthBar(HealthBar::Time::Unlimited);
}

void PreparationModes::SwitchTo(BattlePreparationMode mode) {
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

std::vector<SoldierIdentity> PreparationModes::Targets() const {
    if (!IsActive()) return {};
    const BattleSquadPreparation& preparation = *battle_->Preparation();
    BattleSquad::Soldiers soldiers;
    if (mode_ == AttackSettings || mode_ == AirStrike) soldiers = battle_->OpponentSquad().AliveSoldiers();
    if (mode_ == Healing && preparation.CanHeal()) soldiers = preparation.WoundedSoldiers();
    if (mode_ == Reanimation && preparation.CanReanimate()) soldiers = preparation.DeadSoldiers();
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

void PreparationModes::Mark(const Template& marker, Position cell, std::function<void()> tapped) {
    const Handle<SceneObject> mark =
        marker.CreateAt({BattleGrid::Instance()->GetCellPosition(cell)}, Object());
    if (tapped) Listen(mark->Get<BattleMarker>()->Tapped, std::move(tapped));
    marks_.push_back(mark);
}

void PreparationModes::OfferToCancel(glm::vec3 place, std::function<void()> cancel) {
    const Handle<BattleMarks> marks = BattleMarks::Instance();
    if (!marks) return;  // the scene has no widgets
    const Handle<SceneObject> button = CancelButton.Create(marks->Object());
    button->Get<WorldMark>()->Place = place;
    Listen(button->Get<Button>()->Click, std::move(cancel));
    marks_.push_back(button);
}

void PreparationModes::Show() {
    for (const Handle<SceneObject>& each : std::exchange(marks_, {}))
        if (each) each->Destroy();
    if (!battle_) return;
    const BattleSquadPreparation& preparation = *battle_->Preparation();
    if (mode_ == AttackSettings) ShowOrders();
    if (mode_ == AirStrike) ShowStrike();
    if (mode_ == Healing && preparation.CanHeal())
        for (const auto& each : preparation.WoundedSoldiers())
            Mark(OwnMarker, each->CurrentPosition, [this, id = each->Identity] { Heal(id); });
    if (mode_ == Reanimation && preparation.CanReanimate())
        for (const auto& each : preparation.DeadSoldiers())
            Mark(FallenMarker, each->InitialPosition, [this, each] { Reanimate(each); });
}

/// Shows an arrow with a cancel button for each order, a larger arrow for the selected soldier. If he has a target,
/// other soldiers' orders against the same target have no cancel button.
void PreparationModes::ShowOrders() {
    constexpr float startGap = 0.3f, endGap = 0.4f, chosenWidth = 1.25f, otherWidth = 0.9f, buttonGap = 0.55f;
    const auto chosen = attacker_ ? battle_->PlayerSquad().FindSoldier(*attacker_) : nullptr;
    for (const auto& [attacker, victim] : battle_->Preparation()->AttackerVictimPairs()) {
        const auto from = battle_->PlayerSquad().FindSoldier(attacker);
        const auto to = battle_->OpponentSquad().FindSoldier(victim);
        if (!to || !from->IsAlive()) continue;
        const bool isChosen = from == chosen;
        const glm::vec3 start = PlaceOf(*from), way = PlaceOf(*to) - start, ahead = glm::normalize(way);
        const glm::vec3 size(isChosen ? chosenWidth : otherWidth, 1, glm::length(way) - startGap - endGap);
        marks_.push_back((isChosen ? Arrow : OtherArrow)
                             .CreateAt({start + ahead * startGap, LookAlong(way), size}, Object()));
        Mark(EnemyMarker, to->CurrentPosition, [this, id = to->Identity] { GiveOrder(attacker_, id); });
        if (isChosen || !chosen || !chosen->TargetVictim || *chosen->TargetVictim != victim)
            OfferToCancel(start + ahead * buttonGap, [this, id = attacker] { CancelOrder(id); });
    }
    if (chosen && chosen->IsAlive()) Mark(OwnMarker, chosen->CurrentPosition);
}

void PreparationModes::ShowStrike() {
    // Offset of the cancel button from the enemy. There it covers neither other soldiers nor the buttons at the bottom.
    constexpr glm::vec3 atHisFeet(-0.12f, 0, -0.24f);
    const std::optional<SoldierIdentity> target = battle_->PlayerSquad().AirStrikeTarget();
    for (const auto& each : battle_->OpponentSquad().AliveSoldiers()) {
        if (target && *target != each->Identity) continue;
        Mark(EnemyMarker, each->CurrentPosition, [this, id = each->Identity] { ChooseStrike(id); });
        if (target) OfferToCancel(PlaceOf(*each) + atHisFeet, [this] { CancelStrike(); });
    }
}

// Orders

/// Selects the soldier without an order who is nearest to the camera; if all have orders, the nearest soldier.
bool PreparationModes::SelectNextAttacker() {
    BattleSquad::Soldiers soldiers = battle_->PlayerSquad().AliveSoldiers();
    std::ranges::stable_sort(soldiers, {}, [](const auto& each) { return each->CurrentPosition.Y; });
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
    if (mode_ == Reanimation && battle_->Preparation()->CanReanimate() &&
        id.Camp == battle_->PlayerSquad().Camp)
        ui::ShowHint("Hint21");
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
    if (mode_ == Healing && !preparation.CanHeal()) SwitchTo(AttackSettings);
}

void PreparationModes::Reanimate(const std::shared_ptr<BattleSoldier>& soldier) {
    BattleSquadPreparation& preparation = *battle_->Preparation();
    if (!preparation.CanReanimate() || soldier->IsAlive()) return;
    if (!preparation.ReanimateSoldier(soldier->Identity)) return;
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

void PreparationModes::CancelStrike() {
    if (!battle_->Preparation()->RemoveAirStrike()) return;
    Show();
    Canceled.Raise(AirStrike);
}

}  // namespace kestrova::battle
