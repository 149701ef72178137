#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// As large as everything in some other object together: a frame around contents that grow.
class UIAdaptiveWidget : public Widget {
    COMPONENT(UIAdaptiveWidget, Widget)
    OPTIONAL(Handle<SceneObject>, ContentToTreat)

    void FitSize() override;
};

/// As wide as the widest of some other object's children, and as high as the highest.
class UIAdjustableToMaxSizeWidget : public Widget {
    COMPONENT(UIAdjustableToMaxSizeWidget, Widget)
    OPTIONAL(Handle<SceneObject>, ContentToTreat)

    void FitSize() override;
};

/// Takes the size of another widget once, in the frame after it first appeared.
class UIAdaptWidgetDimensions : public Component {
    COMPONENT(UIAdaptWidgetDimensions, Component)
    FIELD(Handle<Widget>, TargetWidget)
    FIELD(Handle<Widget>, PatternWidget)

    void Enabled() override;

private:
    bool isAdapted_ = false;
};

}  // namespace kestrova::ui
