#pragma once

#include "ui/controls/ui_event_button.h"
#include "records/social_data.h"
#include "ui/social/avatar_view.h"

namespace kestrova::social {

/// A friend and the soldier whom he lends.
class FriendSoldierCard : public Component {
    COMPONENT(FriendSoldierCard, Component)
    FIELD(Handle<ui::AvatarView>, Avatar)
    FIELD(Handle<Label>, FriendName)
    FIELD(Handle<Sprite>, Soldier)
    FIELD(Handle<Label>, Level)
    FIELD(Handle<Label>, ClassName)
    Event<const model::FriendSoldierHelpData&> Clicked;

    void Created() override;
    void Setup(const model::FriendSoldierHelpData& offer);

private:
    model::FriendSoldierHelpData offer_;
};

}  // namespace kestrova::social
