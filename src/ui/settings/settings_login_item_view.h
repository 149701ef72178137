#pragma once

#include "foundation/game/social_network_name.h"
#include "ui/controls/ui_event_button.h"
#include "ui/show/progress.h"
#include "ui/social/avatar_view.h"

namespace kestrova::ui {

/// A row for one social network, with buttons to log in and out.
class SettingsLoginItemView : public Component {
    COMPONENT(SettingsLoginItemView, Component)
    FIELD(Handle<Sprite>, NetworkIcon)
    FIELD(Handle<Label>, NetworkName)
    FIELD(Handle<SceneObject>, LoginGroup)
    FIELD(Handle<UIEventButton>, LoginButton)
    FIELD(Handle<SceneObject>, LoginRewardRoot)  // the reward for the first login
    FIELD(Handle<Label>, LoginRewardLabel)
    FIELD(Handle<SceneObject>, LogoutGroup)
    FIELD(Handle<UIEventButton>, LogoutButton)
    FIELD(Handle<AvatarView>, Avatar)
    FIELD(Handle<Label>, UserName)

    void Created() override;
    void Initialize(SocialNetworkName network);

private:
    void Refresh();
    void ShowReward();
    void AskForUser();
    void Connect();
    void AskToLogOut() const;
    void EndConnecting();

    SocialNetworkName network_{};
    Waiting connecting_;
};

}  // namespace kestrova::ui
