#pragma once

#include "ui/controls/ui_event_button.h"
#include "records/social_data.h"
#include "scene/soldiers/soldier_showcase.h"
#include "ui/social/avatar_view.h"

namespace kestrova::social {

/// A friend and the soldier whom he lends. The soldier's model exists only while the card is visible, since the list
/// may be long.
class FriendSoldierItemView : public Component {
    COMPONENT(FriendSoldierItemView, Component)
    FIELD(Handle<ui::AvatarView>, Avatar)
    FIELD(Handle<Label>, FriendName)
    FIELD(Handle<scene::SoldierShowcase>, Soldier)
    FIELD(Handle<Label>, Level)
    FIELD(Handle<Label>, ClassName)
    Event<const model::FriendSoldierHelpData&> Clicked;

    void Created() override;
    void Disabled() override { Soldier->Hide(); }
    void Setup(const model::FriendSoldierHelpData& offer);

private:
    model::FriendSoldierHelpData offer_;
};

}  // namespace kestrova::social
