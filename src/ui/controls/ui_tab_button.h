#pragma once

#include "ui/controls/ui_event_button.h"
#include "ui/controls/ui_widgets_appearance_switcher.h"

namespace kestrova::ui {

/// One tab of a row of them. The object carries its button and its appearance as well.
class UITabButton : public Component {
    COMPONENT(UITabButton, Component)
    FIELD(Handle<Label>, NameLabel)
    OPTIONAL(Handle<Sprite>, Icon)

    Event<int> Clicked;  // its index

    void Created() override;
    void Setup(const std::string& name, const std::string& iconName);
    void SetName(const std::string& name);  // empty: hidden
    void SetIcon(const std::string& iconName);
    void SetIndex(int index) { index_ = index; }
    void SetActive(bool isActive) { Appearance().SetActive(isActive); }

    // The outer corner of the first and of the last tab is cut off more.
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
