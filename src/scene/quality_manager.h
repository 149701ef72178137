#pragma once

#include "engine/core.h"
#include "engine/render/rendering.h"
#include "platform/device.h"

namespace kestrova::scene {

/// How much of the picture this device can afford.
class QualityManager {
public:
    static Quality Choose(const platform::Device& device);
    static void SetQualityLevel(Quality level);  // for the whole run
    static Quality QualityLevel() { return Rendering::Get().Level; }
};

/// Leaves out of its scene what the device cannot afford.
class QualitySetupController : public Component {
    COMPONENT(QualitySetupController, Component)
    OPTIONAL(std::vector<Handle<SceneObject>>, HighQualityObjects)  // only there
    OPTIONAL(std::vector<Handle<SceneObject>>, MidQualityObjects)   // and with medium quality

    void FirstFrame() override;
};

}  // namespace kestrova::scene
