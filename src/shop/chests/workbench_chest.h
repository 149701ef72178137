#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "foundation/game/chest_quality.h"

namespace kestrova::shop {

/// The chest that stands on the workbench, in the colours of its kind.
class WorkbenchChest : public Component {
    COMPONENT(WorkbenchChest, Component)
    FIELD(Handle<SceneObject>, Chest)
    FIELD(Handle<SceneObject>, Lid)
    FIELD(Handle<SceneObject>, Glow)
    FIELD(Template, Dust, "dust")

    void Created() override;
    void ShowClosed(ChestQuality quality);  // at once
    void Drop(ChestQuality quality);        // it falls onto the bench
    void Open();
    void Hide();

private:
    void Dress(ChestQuality quality);

    glm::vec3 place_{0};
};

}  // namespace kestrova::shop
