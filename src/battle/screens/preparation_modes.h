#pragma once

#include "battle/battle.h"
#include "battle/field/soldiers_arrangement.h"
#include "engine/ui/world_mark.h"

#include <set>

namespace kestrova::battle {

ENUM(BattlePreparationMode, AirStrike = 1, AttackSettings, Reanimation, Healing, FriendHelp, None)

/// The key of the hint that no soldier needs healing or, in the mode Reanimation, that none has fallen. Null if a
/// soldier needs it, and in other modes.
const char* HintIfNeedless(BattlePreparationMode mode, const BattleSquadPreparation& preparation);

/// A ring under a soldier. A tap on the ring has the same effect as one on the soldier.
class SoldierHighlight : public Component, public TouchableSoldier {
    COMPONENT(SoldierHighlight, Component)
    Event<> Touched, Tapped;
    /// Whether the ring shows who can be reanimated. It is then touched through the soldiers in front of it.
    bool IsOfFallen = false;

private:
    Kind TouchedKind() const override { return IsOfFallen ? Kind::FallenRing : Kind::OtherRing; }
    void OnTouched() override { Touched.Raise(); }
    void OnTapped() override { Tapped.Raise(); }
};

/// Handles taps on the battlefield during the preparation. Depending on the mode, a tap chooses a target to attack, a
/// soldier to heal or reanimate, or the target of an air strike.
class PreparationModes : public Singleton<PreparationModes> {
    COMPONENT(PreparationModes, Component)
    FIELD(Handle<SoldiersArrangement>, Arrangement)
    FIELD(Template, OwnMarker)
    FIELD(Template, FallenMarker)  // on the cell of a fallen soldier who can be reanimated
    FIELD(Template, EnemyMarker)
    FIELD(Template, Arrow)         // from the selected soldier to his target
    FIELD(Template, OtherArrow)    // for the other soldiers' targets, less visible
    FIELD(Template, CancelButton)  // shown beside an order or an air strike

    Event<BattlePreparationMode> ModeSwitched;
    // Raised when all soldiers have targets, an air strike is placed, or a soldier is healed or reanimated.
    Event<BattlePreparationMode> Completed;
    Event<BattlePreparationMode> Canceled;  // an order or an air strike was cancelled

    void Begin(const std::shared_ptr<Battle>& battle);
    void End();
    bool IsActive() const { return bool(battle_); }

    /// Does nothing if the mode is forbidden or no wave is being prepared.
    void SwitchToMode(BattlePreparationMode mode);
    BattlePreparationMode CurrentMode() const { return mode_; }
    std::string Tip() const;

    /// Tutorials forbid modes for a while. If None is forbidden, End can't switch to it and leaves the marks visible.
    void SetModeAvailable(BattlePreparationMode mode, bool isAvailable);
    bool IsModeAvailable(BattlePreparationMode mode) const { return !forbidden_.contains(mode); }

    /// The soldiers that a tap can choose in the current mode.
    std::vector<SoldierIdentity> AvailableTargets() const;

private:
    /// An object on the battlefield that belongs to a soldier, such as the ring under him.
    struct Mark {
        std::string Look;  // the template's name
        SoldierIdentity Soldier;
        Handle<SceneObject> Object;
        bool IsNeeded = true;  // false: Show destroys it unless Keep finds it again
    };
    void Show();
    void ShowMarks();
    void ShowOrders();
    void ShowStrike();
    void Place(const Template& look, SoldierIdentity soldier, const Transform& pose);
    void HighlightSoldier(const Template& look, SoldierIdentity soldier, Position cell);
    Handle<WorldMark> FindOrCreateCancelButton(SoldierIdentity soldier);
    Handle<SceneObject> Keep(const Template& look, SoldierIdentity soldier);
    void ShowHealth();
    void ListenTo(BattleSoldierView& soldier);
    void SoldierTouched(SoldierIdentity id);
    void SoldierTapped(SoldierIdentity id);
    void GiveOrder(std::optional<SoldierIdentity> attacker, SoldierIdentity victim);
    void CancelOrder(SoldierIdentity attacker);
    void Heal(SoldierIdentity id);
    void Reanimate(SoldierIdentity id);
    void ChooseStrike(SoldierIdentity id);
    void CancelAirStrike();
    bool SelectNextAttacker();  // false if all soldiers have orders

    std::shared_ptr<Battle> battle_;  // null if no wave is being prepared
    BattlePreparationMode mode_ = BattlePreparationMode::None;
    std::set<BattlePreparationMode> forbidden_;
    std::optional<SoldierIdentity> attacker_;  // the selected soldier
    /// The soldier who was selected when a finger came down on an enemy. He gets the order even if another finger
    /// selects the next soldier before the first one is lifted.
    std::optional<SoldierIdentity> aiming_;
    std::vector<Mark> marks_;
    Connection taps_;
};

}  // namespace kestrova::battle
