#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "foundation/game/soldier.h"
#include "ui/controls/cell_progress.h"

namespace kestrova::scene {

/// The face of one of the player's soldiers on the colour of his grade.
class SoldierAvatarWithStars : public Component {
    COMPONENT(SoldierAvatarWithStars, Component)
    FIELD(Handle<Sprite>, AvatarBackground)
    FIELD(Handle<Picture>, Avatar)
    OPTIONAL(Handle<ui::UICellProgress>, Stars)

    void Setup(int soldierId, SoldierGrade grade);
};

}  // namespace kestrova::scene
