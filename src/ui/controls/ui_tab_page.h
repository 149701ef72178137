#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"

namespace kestrova::ui {

/// A page of a UITabControl. Derive from it for pages with their own behaviour.
class UITabPage : public Component {
    COMPONENT(UITabPage, Component)
    FIELD(std::string, Name)  // the text on its tab; empty: the tab has only an icon
    FIELD(std::string, IconName)
    OPTIONAL(Handle<SceneObject>, Contents)

    Event<> Selected, Deselected;

    virtual void Setup(const std::string& name, const std::string& iconName);
    /// Raises the depth of the page's panels above that of the panel around the page.
    virtual void UpdatePanelsDepth();
    virtual void SetSelected(bool isSelected);
};

}  // namespace kestrova::ui
