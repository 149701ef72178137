#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "foundation/game/chest_quality.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::shop {

/// The chest that stands on the workbench, in the colours of its kind. It cannot wait to be opened, and the room grows dark
/// around it meanwhile. A crowbar helps.
class WorkbenchChest : public Component {
    COMPONENT(WorkbenchChest, Component)
    FIELD(Handle<SceneObject>, Chest)  // all kinds without one of their own, tinted
    FIELD(Handle<SceneObject>, ChristmasChest)
    FIELD(Handle<SceneObject>, SpringFestivalChest)
    FIELD(Handle<SceneObject>, SupplyPackChest)
    FIELD(Handle<SceneObject>, Crowbar)
    FIELD(Handle<SceneObject>, ChristmasCrowbar)
    FIELD(Handle<SceneObject>, SpringFestivalCrowbar)
    FIELD(Handle<SceneObject>, ChestCracks)
    FIELD(Handle<SceneObject>, ChestSplinters)
    FIELD(Handle<SceneObject>, Glow)
    FIELD(Template, Dust, "dust")
    FIELD(Template, Light, "chest_light")  // out of the open chest, until it goes

    void FirstFrame() override { ShowResting(); }
    void ShowResting();               // the first one that the player owns, if any
    void Drop(ChestQuality quality);  // it falls onto the bench
    void Open();
    void Hide();

private:
    struct Pieces {
        Handle<SceneObject> Chest, Crowbar;
        AudioKeys::UISfx Falls = AudioKeys::UISfx::ChestFall, Opens = AudioKeys::UISfx::ChestOpenCardsIn;
    };
    Pieces PiecesOf(ChestQuality quality) const;
    void Dress(ChestQuality quality);
    Routine Fall();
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
