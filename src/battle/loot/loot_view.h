#pragma once

#include "engine/core.h"
#include "engine/ui/pointer.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::battle {

/// Loot on the battlefield. The player collects it with a tap; after some seconds it is collected by itself.
class LootView : public Component, public PointerEvents {
    COMPONENT(LootView, Component)
    FIELD(Handle<SceneObject>, View)
    FIELD(Handle<SceneObject>, Burst)
    FIELD(std::string, HintSprite)
    FIELD(ui::AudioKeys::UISfx, Sound)

    void Initialize(std::string hint, double timeBeforeDestroy);
    void SetTimeBeforeDestroy(double seconds);  // counted from Initialize
    void Collect();

    void Frame() override;
    void Clicked(Pointer&) override { Collect(); }

private:
    std::string hint_;
    double start_ = 0, end_ = std::numeric_limits<double>::max();
    bool isCollected_ = false;
};

}  // namespace kestrova::battle
