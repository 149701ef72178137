#pragma once

#include "ui/popups/popup.h"
#include "ui/rewards/reward_view.h"

namespace kestrova::missions {

/// Opens when a league has ended. Shows the player's final place and lets him collect his reward.
class PopupEndLadder : public ui::Popup {
    COMPONENT(PopupEndLadder, Popup)
    FIELD(Handle<SceneObject>, Triumph)      // shown around the medal if the player gets a reward
    FIELD(Handle<SceneObject>, Consolation)  // shown if he gets none
    FIELD(Handle<Sprite>, ResultIcon)
    FIELD(Handle<Label>, ArmyNameLabel)
    FIELD(Handle<Label>, ResultLabel)
    FIELD(Handle<ui::RewardView>, Reward)
    FIELD(Handle<Button>, CollectButton)

    void Created() override;
    void ShowExample() override;
    /// `onCollect` is called once, when the player taps the button. It returns false if the reward can't be collected
    /// any more.
    void Setup(int position, int awardedGroupIndex, const PlayerReward& reward,
               std::function<bool()> onCollect);

private:
    void Collect();

    PlayerReward reward_;
    std::function<bool()> onCollect_;
};

}  // namespace kestrova::missions
