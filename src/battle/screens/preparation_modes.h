#pragma once

#include "battle/battle.h"
#include "battle/field/soldiers_arrangement.h"

#include <set>

namespace kestrova::battle {

ENUM(BattlePreparationMode, AirStrike = 1, AttackSettings, Reanimation, Healing, FriendHelp, None)

/// The hint that nobody needs what this mode brings; none: somebody does.
const char* HintIfNeedless(BattlePreparationMode mode, const SquadPreparation& preparation);

/// A ring under a soldier. A finger can take it for him.
class BattleMarker : public Component, public PointerEvents {
    COMPONENT(BattleMarker, Component)
    Event<> Tapped;

    void Clicked(Pointer&) override { Tapped.Raise(); }
};

/// What taps on the battlefield mean while the player prepares a wave: whom to attack, whom to heal or to bring back,
/// where rockets shall fall.
class PreparationModes : public Singleton<PreparationModes> {
    COMPONENT(PreparationModes, Component)
    FIELD(Handle<SoldiersArrangement>, Arrangement)
    FIELD(Template, OwnMarker)
    FIELD(Template, FallenMarker)  // where somebody can be brought back
    FIELD(Template, EnemyMarker)
    FIELD(Template, Arrow)         // of the soldier who is chosen
    FIELD(Template, OtherArrow)    // of all others, no more than shadows
    FIELD(Template, CancelButton)  // over an order or a strike

    Event<BattlePreparationMode> ModeSwitched;
    // Raised when all soldiers have orders, a target is chosen or somebody is healed.
    Event<BattlePreparationMode> Completed;
    Event<BattlePreparationMode> Canceled;  // an order was taken back

    void Begin(const std::shared_ptr<Battle>& battle);
    void End();
    bool IsActive() const { return bool(battle_); }

    /// Nothing happens while that mode is forbidden, or nothing is prepared.
    void SwitchTo(BattlePreparationMode mode);
    BattlePreparationMode CurrentMode() const { return mode_; }
    std::string Tip() const;

    /// Lessons forbid some for a while. None is a mode as well: without it the marks stay after the end.
    void SetModeAvailable(BattlePreparationMode mode, bool isAvailable);
    bool IsModeAvailable(BattlePreparationMode mode) const { return !forbidden_.contains(mode); }

    /// Whom a tap can choose now.
    std::vector<SoldierIdentity> Targets() const;

private:
    void Show();
    void ShowOrders();
    void ShowStrike();
    void Mark(const Template& marker, Position cell, std::function<void()> tapped = {});
    void OfferToCancel(glm::vec3 place, std::function<void()> cancel);
    void ShowHealth();
    void SoldierTapped(SoldierIdentity id);
    void GiveOrder(SoldierIdentity id);
    void CancelOrder(SoldierIdentity attacker);
    void Heal(SoldierIdentity id);
    void Reanimate(const std::shared_ptr<BattleSoldier>& soldier);
    void ChooseStrike(SoldierIdentity id);
    void CancelStrike();
    bool SelectNextAttacker();  // false: all have their orders

    std::shared_ptr<Battle> battle_;  // none: nothing is prepared
    BattlePreparationMode mode_ = BattlePreparationMode::None;
    std::set<BattlePreparationMode> forbidden_;
    std::optional<SoldierIdentity> attacker_;
    std::vector<Handle<SceneObject>> marks_;
    Connection taps_;
};

}  // namespace kestrova::battle
