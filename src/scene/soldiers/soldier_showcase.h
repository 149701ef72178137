#pragma once

#include "engine/render/camera.h"
#include "engine/templates/fields.h"
#include "engine/ui/widgets.h"
#include "scene/soldiers/soldier_assembler.h"
#include "ui/controls/cell_progress.h"

namespace kestrova::scene {

/// Shows a 3D soldier on a screen or in a popup. He stands at a place of the world that only ShowcaseCamera sees.
class SoldierShowcase : public Component {
    COMPONENT(SoldierShowcase, Component)
    FIELD(Handle<SceneObject>, SoldierPivot)
    FIELD(Handle<Camera>, ShowcaseCamera)
    OPTIONAL(Handle<Picture>, Film)  // a widget with the camera's picture, so that it moves with its popup
    OPTIONAL(Handle<ui::UICellProgress>, Stars)  // the soldier's grade

    void Show(const model::AbstractSoldierData& soldier,
              SoldierAssembler::AvatarState state = SoldierAssembler::AvatarState::Normal);
    void PlayAnimation(std::string_view trigger) const;
    void Hide();

private:
    void ShowCameraPicture();
};

}  // namespace kestrova::scene
