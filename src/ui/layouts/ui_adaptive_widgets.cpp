#include "ui/layouts/ui_adaptive_widgets.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIAdaptiveWidget)
REGISTER_COMPONENT(UIAdjustableToMaxSizeWidget)
REGISTER_COMPONENT(UIAdaptWidgetDimensions)

void UIAdaptiveWidget::FitSize() {
    if (ContentToTreat) Resize(BoundsOf(*ContentToTreat, *ContentToTreat).Size());
}

void UIAdjustableToMaxSizeWidget::FitSize() {
    if (!ContentToTreat) return;
    glm::vec2 largest{0};
    for (const SceneObject* each : ContentToTreat->Children())
        if (const Handle<Widget> widget = each->Get<Widget>(); widget && widget->IsRunning())
            largest = glm::max(largest, glm::vec2(widget->Width, widget->Height));
    Resize(largest);
}

void UIAdaptWidgetDimensions::Enabled() {
    if (std::exchange(isAdapted_, true)) return;
    StartRoutine([this]() -> Routine {
        co_await NextFrame();
        TargetWidget->Resize({PatternWidget->Width, PatternWidget->Height});
    });
}

}  // namespace kestrova::ui
