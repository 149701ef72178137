#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"

namespace kestrova::ui {

/// What a tab shows. Pages that do more than come and go derive from this.
class UITabPage : public Component {
    COMPONENT(UITabPage, Component)
    FIELD(std::string, Name)  // on its tab; a page without one has only a picture there
    FIELD(std::string, IconName)
    OPTIONAL(Handle<SceneObject>, Contents)

    Event<> Selected, Deselected;

    virtual void Setup(const std::string& name, const std::string& iconName);
    /// Lifts the page's panels above the one in which it lies.
    virtual void UpdatePanelsDepth();
    virtual void SetSelected(bool isSelected);
};

}  // namespace kestrova::ui
