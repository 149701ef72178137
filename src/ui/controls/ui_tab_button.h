#pragma once

#include "ui/controls/ui_event_button.h"
#include "ui/controls/ui_widgets_appearance_switcher.h"

namespace kestrova::ui {

/// A tab of a UITabControl. Its object also needs a UIEventButton and a UITabButtonAppearanceSwitcher.
class UITabButton : public Component {
    COMPONENT(UITabButton, Component)
    FIELD(Handle<Label>, NameLabel)
    OPTIONAL(Handle<Sprite>, Icon)

    Event<int> Clicked;  // the index of this tab

    void Created() override;
    void Setup(const std::string& name, const std::string& iconName);
    void SetName(const std::string& name);  // empty: hidden
    void SetIcon(const std::string& iconName);
    void SetIndex(int index) { index_ = index; }
    void SetActive(bool isActive) { Appearance().SetActive(isActive); }

    // The first and the last tab of a row have a larger cut at their outer corner.
    void SetLeftSideBackground() { Appearance().Setup("SideTabPressed", "SideTab", false); }
    void SetRightSideBackground() { Appearance().Setup("SideTabPressed", "SideTab", true); }
    void SetMiddleBackground() { Appearance().Setup("MiddleTabPressed", "MiddleTab", false); }

private:
    UITabButtonAppearanceSwitcher& Appearance() const {
        return *Object().Get<UITabButtonAppearanceSwitcher>();
    }

    int index_ = 0;
};

}  // namespace kestrova::ui
