#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "foundation/game/chest_quality.h"

namespace kestrova::shop {

/// The chest that stands on the workbench, in the colours of its kind. It cannot wait to be opened, and the room grows dark
/// around it meanwhile.
class WorkbenchChest : public Component {
    COMPONENT(WorkbenchChest, Component)
    FIELD(Handle<SceneObject>, Chest)
    FIELD(Handle<SceneObject>, Lid)
    FIELD(Handle<SceneObject>, Glow)
    FIELD(Template, Dust, "dust")
    FIELD(Template, Light, "chest_light")  // out of the open chest, until it goes

    void Created() override;
    void ShowClosed(ChestQuality quality);  // at once
    void Drop(ChestQuality quality);        // it falls onto the bench
    void Open();
    void Hide();

private:
    void Dress(ChestQuality quality);
    Routine Fall();
    Routine Burst();
    void Darken(bool isDark);

    RoutineHandle show_;
    Handle<SceneObject> light_;
    std::optional<float> daylight_;  // the room's exposure, while it is dark
};

}  // namespace kestrova::shop
