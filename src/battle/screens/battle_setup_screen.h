#pragma once

#include "battle/screens/battle_setup_button.h"
#include "battle/screens/progress_multiwave_view.h"
#include "ui/controls/timer_view.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::battle {

/// The screen on which the player prepares a wave.
class BattleSetupScreen : public ui::MenuScreen {
    COMPONENT(BattleSetupScreen, MenuScreen)
    FIELD(Handle<Button>, FightButton)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<Button>, FriendsHelpButton)  // opens the list of soldiers that friends lend
    FIELD(Handle<Label>, Tip)
    FIELD(Handle<Label>, OpponentName)
    FIELD(Handle<ProgressMultiwaveView>, Waves)
    FIELD(Handle<ui::TimerView>, Timer)

    void Created() override;
    void Show() override;
    void Hide() override;
    void Back() override;  // asks the player whether to give the battle up
    bool TakeBackKey() override { return !CanLeaveBattle(); }
    static bool CanLeaveBattle();  // false: a beginner can't leave his first battles

    void BeginPreparation();  // called again if the server has refused to start the wave
    void Fight();

private:
    void ShowState();
    bool CanFriendsHelp() const;
    Supply SupplyFor(BattlePreparationMode mode) const;
    void Choose(BattlePreparationMode mode);
    void OfferRefill(BattlePreparationMode mode);
    void PayRefill(BattlePreparationMode mode);
    void RefillConsumable(BattlePreparationMode mode);
    void WatchVideo(BattleConsumableName name);

    std::shared_ptr<Battle> battle_;
    Connection wave_;
    Connection missingGold_;           // a refill that waits until the player has bought enough gold
    std::weak_ptr<const void> video_;  // not expired while the player watches a video for a consumable
};

}  // namespace kestrova::battle
