#pragma once

#include "ui/popups/popup.h"
#include "ui/rewards/reward_view.h"

namespace kestrova::missions {

/// A league is over: the place that the player's army has reached, and what it brings.
class PopupEndLadder : public ui::Popup {
    COMPONENT(PopupEndLadder, Popup)
    FIELD(Handle<SceneObject>, Triumph)      // around the medal of a place that is rewarded
    FIELD(Handle<SceneObject>, Consolation)  // for all others
    FIELD(Handle<Sprite>, ResultIcon)
    FIELD(Handle<Label>, ArmyNameLabel)
    FIELD(Handle<Label>, ResultLabel)
    FIELD(Handle<ui::RewardView>, Reward)
    FIELD(Handle<Button>, CollectButton)

    void Created() override;
    void ShowExample() override;
    /// `onCollect` is called once. It answers whether the reward was still there to be collected.
    void Setup(int position, int awardedGroupIndex, const PlayerReward& reward,
               std::function<bool()> onCollect);

private:
    void Collect();

    PlayerReward reward_;
    std::function<bool()> onCollect_;
};

}  // namespace kestrova::missions
