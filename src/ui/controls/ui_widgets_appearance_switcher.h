#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// Changes the colours of the widgets on a control, depending on whether the control is active.
class UIWidgetsAppearanceSwitcher : public Component {
    COMPONENT(UIWidgetsAppearanceSwitcher, Component)
    OPTIONAL(std::vector<Handle<Widget>>, InnerWidgets)
    FIELD(Color, EnabledWidgetColor, 1.f, 1.f, 1.f, 1.f)
    FIELD(Color, DisabledWidgetColor, 0.5f, 0.5f, 0.5f, 1.f)
    FIELD(TextEffect, EnabledLabelEffect, TextEffect::Outline)
    FIELD(TextEffect, DisabledLabelEffect, TextEffect::None)

    bool IsActive() const { return isActive_; }
    virtual void SetActive(bool isActive);

private:
    bool isActive_ = true;
};

/// Changes the colours of a tab's widgets, and switches between two backgrounds.
class UITabButtonAppearanceSwitcher : public UIWidgetsAppearanceSwitcher {
    COMPONENT(UITabButtonAppearanceSwitcher, UIWidgetsAppearanceSwitcher)
    FIELD(Handle<Sprite>, InactiveBackground)
    FIELD(Handle<Sprite>, ActiveBackground)

    void Setup(const std::string& active, const std::string& inactive, bool isFlipped);
    void SetActive(bool isActive) override;
};

}  // namespace kestrova::ui
