#pragma once

#include "model/social/social_connections.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// A group of players in a social network: the player joins it for gold, and then finds its page here.
class SettingsSocialGroupItemView : public Component {
    COMPONENT(SettingsSocialGroupItemView, Component)
    FIELD(Handle<Sprite>, NetworkIcon)
    FIELD(Handle<Label>, GroupName)
    FIELD(Handle<SceneObject>, JoinGroup)
    FIELD(Handle<UIEventButton>, JoinButton)
    FIELD(Handle<Label>, JoinRewardLabel)
    FIELD(Handle<UIEventButton>, LinkButton)

    void Created() override;
    void Initialize(const model::SocialNetworkGroup& group);

private:
    model::SocialNetworkGroup group_;
};

}  // namespace kestrova::ui
