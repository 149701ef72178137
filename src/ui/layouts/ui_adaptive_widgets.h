#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// A widget that is always as large as everything in ContentToTreat together, e.g. a frame around growing contents.
class UIAdaptiveWidget : public Widget {
    COMPONENT(UIAdaptiveWidget, Widget)
    OPTIONAL(Handle<SceneObject>, ContentToTreat)

    void FitSize() override;
};

/// Takes the largest width and the largest height among the children of ContentToTreat.
class UIAdjustableToMaxSizeWidget : public Widget {
    COMPONENT(UIAdjustableToMaxSizeWidget, Widget)
    OPTIONAL(Handle<SceneObject>, ContentToTreat)

    void FitSize() override;
};

/// Gives TargetWidget the size of PatternWidget once, in the frame after this component was first enabled.
class UIAdaptWidgetDimensions : public Component {
    COMPONENT(UIAdaptWidgetDimensions, Component)
    FIELD(Handle<Widget>, TargetWidget)
    FIELD(Handle<Widget>, PatternWidget)

    void Enabled() override;

private:
    bool isAdapted_ = false;
};

}  // namespace kestrova::ui
