#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/layout.h"
#include "ui/controls/ui_tab_button.h"
#include "ui/controls/ui_tab_page.h"

namespace kestrova::ui {

/// Pages in one place, and a row of tabs to choose between them. Pages and tabs stand in the template or come from code;
/// a page without a tab gets one.
class UITabControl : public Component {
    COMPONENT(UITabControl, Component)
    OPTIONAL(std::vector<Handle<UITabPage>>, Pages)
    OPTIONAL(std::vector<Handle<UITabButton>>, TabButtons)
    FIELD(Template, TabButtonTemplate, "tab_button")
    FIELD(Handle<Table>, TabButtonsContainer)
    FIELD(Handle<SceneObject>, PagesContainer)

    Event<UITabPage&> PageSelected;

    void FirstFrame() override { SetPagesUp(selectedPageIndex_); }

    /// Takes the place of the pages there were. Beyond the last page the last one is selected.
    void SetPages(std::vector<Handle<UITabPage>> pages, int selectedIndex);
    void Clear();
    Handle<UITabPage> CurrentPage() const;  // none: nothing is selected
    void SetSelectedCurrent();              // once more, so that everybody hears of it
    void SetTabSelectedState(int tabIndex, bool isSelected);
    void UpdatePanelDepth();

private:
    bool IsValid(int index) const { return index >= 0 && index < int(Pages.size()); }
    void SetPagesUp(int selectedIndex);
    void BindTabButton(int index);
    void Select(int index);
    void Deselect(int index);
    void TabButton_Clicked(int index);

    int selectedPageIndex_ = -1;
    Connection clicks_;
};

}  // namespace kestrova::ui
