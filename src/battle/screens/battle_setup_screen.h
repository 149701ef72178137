#pragma once

#include "battle/screens/battle_setup_button.h"
#include "battle/screens/progress_multiwave_view.h"
#include "ui/controls/timer_view.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::battle {

/// The player gives his orders before a wave.
class BattleSetupScreen : public ui::MenuScreen {
    COMPONENT(BattleSetupScreen, MenuScreen)
    FIELD(Handle<Button>, FightButton)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<Button>, FriendsHelpButton)  // they may lend a soldier
    FIELD(Handle<Label>, Tip)
    FIELD(Handle<Label>, OpponentName)  // of a single wave
    FIELD(Handle<ProgressMultiwaveView>, Waves)
    FIELD(Handle<ui::TimerView>, Timer)

    void Created() override;
    void Show() override;
    void Hide() override;
    void Back() override;  // asks whether to give the battle up
    bool TakeBackKey() override { return !IsWayHomeOpen(); }
    static bool IsWayHomeOpen();  // beginners see their first battles to the end

    void BeginPreparation();  // also anew, when the wave has not been fought
    void Fight();

private:
    void ShowState();
    bool CanFriendsHelp() const;
    Supply SupplyFor(BattlePreparationMode mode) const;
    void Choose(BattlePreparationMode mode);
    void OfferRefill(BattlePreparationMode mode);
    void PayRefill(BattlePreparationMode mode);
    void Refill(BattlePreparationMode mode);
    void WatchVideo(BattleConsumableName name);

    std::shared_ptr<Battle> battle_;
    Connection wave_;
    Connection missingGold_;           // a refill that waits until the player has bought it
    std::weak_ptr<const void> video_;  // that the player watches for supplies, until they have come
};

}  // namespace kestrova::battle
