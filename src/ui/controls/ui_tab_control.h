#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/layout.h"
#include "ui/controls/ui_tab_button.h"
#include "ui/controls/ui_tab_page.h"

namespace kestrova::ui {

/// Pages of which one is shown at a time, and a row of tabs to choose it. Pages and tabs come from the template or from
/// code. A tab is created for each page that lacks one.
class UITabControl : public Component {
    COMPONENT(UITabControl, Component)
    OPTIONAL(std::vector<Handle<UITabPage>>, Pages)
    OPTIONAL(std::vector<Handle<UITabButton>>, TabButtons)
    FIELD(Template, TabButtonTemplate, "tab_button")
    FIELD(Handle<Table>, TabButtonsContainer)
    FIELD(Handle<SceneObject>, PagesContainer)

    Event<UITabPage&> PageSelected;

    void FirstFrame() override { SetUpPages(selectedPageIndex_); }

    /// Replaces all pages. If `selectedIndex` is too large, the last page is selected.
    void SetPages(std::vector<Handle<UITabPage>> pages, int selectedIndex);
    void Clear();
    Handle<UITabPage> CurrentPage() const;  // null if no page is selected
    void SetSelectedCurrent();              // selects the current page again, which raises PageSelected
    void SetTabSelectedState(int tabIndex, bool isSelected);
    void UpdatePanelDepth();

private:
    bool IsValid(int index) const { return index >= 0 && index < int(Pages.size()); }
    void SetUpPages(int selectedIndex);
    void BindTabButton(int index);
    void Select(int index);
    void Deselect(int index);
    void TabButton_Clicked(int index);

    int selectedPageIndex_ = -1;
    Connection clicks_;
};

}  // namespace kestrova::ui
