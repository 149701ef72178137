#pragma once

#include "engine/render/camera.h"
#include "engine/templates/fields.h"
#include "engine/ui/widgets.h"
#include "scene/soldiers/soldier_assembler.h"
#include "ui/controls/cell_progress.h"

namespace kestrova::scene {

/// A soldier who stands beside his file. He is in the world, where only this camera looks.
class SoldierShowcase : public Component {
    COMPONENT(SoldierShowcase, Component)
    FIELD(Handle<SceneObject>, SoldierPivot)
    FIELD(Handle<Camera>, ShowcaseCamera)
    OPTIONAL(Handle<Picture>, Film)  // shows what the camera sees inside a window, and moves with it
    OPTIONAL(Handle<ui::UICellProgress>, Stars)  // his grade

    void Show(const model::AbstractSoldierData& soldier,
              SoldierAssembler::AvatarState state = SoldierAssembler::AvatarState::Normal);
    void Perform(std::string_view trigger) const;  // one of his motions
    void Hide();

private:
    void RollFilm();
};

}  // namespace kestrova::scene
