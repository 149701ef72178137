#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "ui/rewards/chest.h"

namespace kestrova::shop {

/// The chest that stands on the workbench, in the colours of its kind. It cannot wait to be opened, and the room grows dark
/// around it meanwhile. A crowbar helps.
class WorkbenchChest : public Component {
    COMPONENT(WorkbenchChest, Component)
    FIELD(Handle<SceneObject>, ChestCracks)
    FIELD(Handle<SceneObject>, ChestSplinters)
    FIELD(Handle<SceneObject>, Glow)
    FIELD(Template, Dust, "dust")
    FIELD(Template, Light, "chest_light")  // out of the open chest, until it goes

    void FirstFrame() override;
    void ShowResting();               // the first one that the player owns, if any
    void Drop(ChestQuality quality);  // it falls onto the bench
    void Open();
    void MakeRoom();  // whatever stands there shrinks away, as it does for another one

private:
    const ui::Chest& Kind() const { return ui::Chest::Of(quality_); }
    Handle<SceneObject> Model() const { return Object().FindChild(Kind().Model); }
    void Clear(const SceneObject* butFor = nullptr);
    void Dress(ChestQuality quality);
    Routine Rest();
    Routine Fall(ChestQuality quality);
    Routine Burst();
    Routine Leave();
    void Darken(bool isDark);

    ChestQuality quality_{};
    bool isOpened_ = false;
    RoutineHandle show_;
    Handle<SceneObject> light_;
    std::optional<float> daylight_;  // the room's exposure, while it is dark
};

}  // namespace kestrova::shop
