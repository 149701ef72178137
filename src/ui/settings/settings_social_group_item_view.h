#pragma once

#include "model/social/social_connections.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// A row for a group of players in a social network. The player gets gold for joining it. Afterwards the row links to
/// the group's page.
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
