#pragma once

#include "ui/controls/tabbed_view.h"
#include "ui/controls/ui_tab_button.h"

namespace kestrova::soldier_ui {

/// A row of tabs, each of which shows one of several views.
class TabsView : public Component {
    COMPONENT(TabsView, Component)
    FIELD(std::vector<Handle<ui::UITabButton>>, Tabs)
    FIELD(std::vector<Handle<ui::TabbedView>>, Views)
    FIELD(std::vector<std::string>, Names)  // "Group/Term", one for each tab
    FIELD(std::vector<std::string>, Icons)

    /// Raised with the index of the new tab, whether the player or SetActiveTab has opened it.
    Event<int> Changed;

    void Created() override;
    void SetActiveTab(int tab, bool instantly = false);
    int CurrentTab() const { return current_; }

private:
    int current_ = -1;
};

}  // namespace kestrova::soldier_ui
