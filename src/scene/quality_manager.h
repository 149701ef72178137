#pragma once

#include "engine/core.h"
#include "engine/render/rendering.h"
#include "platform/device.h"

namespace kestrova::scene {

/// Chooses the graphics quality for a device.
class QualityManager {
public:
    static Quality Choose(const platform::Device& device, bool hasGraphicsCard = true);
    static void SetQualityLevel(Quality level);  // sets the quality until the game is closed
    static Quality QualityLevel() { return Rendering::Get().Level; }
};

/// Hides objects and particle effects of its scene that need a higher graphics quality than the current one.
class QualitySetupController : public Component {
    COMPONENT(QualitySetupController, Component)
    OPTIONAL(std::vector<Handle<SceneObject>>, HighQualityObjects)  // shown with high quality only
    OPTIONAL(std::vector<Handle<SceneObject>>, MidQualityObjects)   // shown with high and medium quality

    void FirstFrame() override;
};

}  // namespace kestrova::scene
