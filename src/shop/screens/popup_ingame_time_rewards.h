#pragma once

#include "engine/templates/templates.h"
#include "shop/chests/chest_reward_card.h"
#include "ui/controls/timer_view.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// A reward for a certain playing time. A tap collects it.
class IngameTimeRewardView : public Component {
    COMPONENT(IngameTimeRewardView, Component)
    FIELD(Handle<Label>, Header)  // the required playing time
    FIELD(Handle<ChestRewardCard>, Card)
    FIELD(Handle<Sprite>, Way)  // progress since the previous reward
    FIELD(Handle<SceneObject>, CollectableHighlight)
    FIELD(Handle<SceneObject>, CollectSign)
    FIELD(Handle<SceneObject>, CollectedHighlight)

    Event<const IngameTimeRewardView&> Selected;  // raised only while the reward can be collected

    void Created() override;
    void Show(const IngameTimeReward& reward, bool isCollected, bool canCollect);
    /// `passed`: the progress since the previous reward, from 0 to 1.
    void ShowProgress(float passed, bool isNext);

    const IngameTimeReward& Reward() const { return reward_; }

private:
    IngameTimeReward reward_;
    bool canCollect_ = false;
};

/// The rewards for playing time, and the remaining time until the next one. A second page explains them.
class PopupIngameTimeRewards : public ui::Popup {
    COMPONENT(PopupIngameTimeRewards, Popup)
    FIELD(Handle<Button>, InfoButton)
    FIELD(Handle<SceneObject>, RewardsPage)
    FIELD(Handle<SceneObject>, InfoPage)
    FIELD(Handle<SceneObject>, Rewards)
    FIELD(Handle<SceneObject>, Next)
    FIELD(Handle<ui::TimerView>, NextTimer)
    FIELD(Template, Reward, "ingame_time_reward")

    void Created() override;
    void Show() override;

private:
    void Turn(bool isInfo);
    void ShowRewards();
};

}  // namespace kestrova::shop
