#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "ui/rewards/chest.h"

namespace kestrova::shop {

/// The chest on the workbench. A chest that the player opens falls onto the bench, shakes and is broken open with a
/// crowbar, while the room is darkened.
class WorkbenchChest : public Component {
    COMPONENT(WorkbenchChest, Component)
    FIELD(Handle<SceneObject>, ChestCracks)
    FIELD(Handle<SceneObject>, ChestSplinters)
    FIELD(Handle<SceneObject>, Glow)
    FIELD(Template, Dust, "dust")
    FIELD(Template, Light, "chest_light")  // shines out of the open chest

    void FirstFrame() override;
    void LateFrame() override;
    /// Shows the first chest that the player owns, or an empty bench.
    void ShowFirstChest();
    void Drop(ChestQuality quality);  // lets a chest fall onto the bench
    void Open();
    /// The chest on the bench disappears, so that another chest can fall onto it.
    void RemoveChest();

private:
    const ui::Chest& Kind() const { return ui::Chest::Of(quality_); }
    Handle<SceneObject> Model() const { return Object().FindChild(Kind().Model); }
    void Clear(const SceneObject* butFor = nullptr);
    void ShowModel(ChestQuality quality);
    Routine ReplaceByFirstChest();
    Routine Fall(ChestQuality quality);
    Routine PlayOpening();
    Routine PlayDisappearing();
    void Darken(bool isDark);

    ChestQuality quality_{};
    bool isOpened_ = false;
    RoutineHandle show_;
    Handle<SceneObject> light_;
    std::optional<float> daylight_;  // the room's normal exposure; set while it is darkened
};

}  // namespace kestrova::shop
