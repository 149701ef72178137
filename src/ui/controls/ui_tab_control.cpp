#include "ui/controls/ui_tab_control.h"

#include "engine/templates/register_component.h"
#include "foundation/assert_utils.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UITabControl)

void UITabControl::SetPages(std::vector<Handle<UITabPage>> pages, int selectedIndex) {
    AssertUtils::IsValidArg(selectedIndex >= 0, "selectedIndex");
    Clear();
    Pages = std::move(pages);
    SetUpPages(selectedIndex);
}

void UITabControl::SetUpPages(int selectedIndex) {
    selectedIndex = std::max(std::min(selectedIndex, int(Pages.size()) - 1), 0);
    clicks_ = {};
    for (int i = 0; i < int(Pages.size()); ++i) {
        BindTabButton(i);
        UITabPage& page = *Pages[std::size_t(i)];
        if (page.Object().Parent() != PagesContainer) page.Object().SetParent(PagesContainer, Keep::Nothing);
        if (i == selectedIndex) Select(i);
        else Deselect(i);
        page.UpdatePanelsDepth();
    }
}

/// Sets the shape of the tab's background, which depends on its place in the row.
static void SetTabShape(UITabButton& button, int index, int count) {
    if (index == 0) button.SetLeftSideBackground();
    else if (index == count - 1) button.SetRightSideBackground();
    else button.SetMiddleBackground();
}

void UITabControl::BindTabButton(int index) {
    if (index == int(TabButtons.size())) {
        const UITabPage& page = *Pages[std::size_t(index)];
        TabButtons.push_back(TabButtonTemplate.Create<UITabButton>(TabButtonsContainer->Object()));
        TabButtons.back()->Setup(page.Name, page.IconName);
    }
    UITabButton& button = *TabButtons[std::size_t(index)];
    SetTabShape(button, index, int(Pages.size()));
    button.SetIndex(index);
    clicks_ += button.Clicked.Connect(this, &UITabControl::TabButton_Clicked);
}

void UITabControl::Select(int index) {
    selectedPageIndex_ = index;
    const Handle<UITabPage> page = Pages.at(std::size_t(index));
    page->SetSelected(true);
    TabButtons.at(std::size_t(index))->SetActive(true);
    PageSelected.Raise(*page);
}

void UITabControl::Deselect(int index) {
    if (!IsValid(index)) return;
    Pages[std::size_t(index)]->SetSelected(false);
    TabButtons[std::size_t(index)]->SetActive(false);
}

void UITabControl::TabButton_Clicked(int index) {
    if (index == selectedPageIndex_) return;
    Deselect(selectedPageIndex_);
    Select(index);
}

Handle<UITabPage> UITabControl::CurrentPage() const {
    return IsValid(selectedPageIndex_) ? Pages[std::size_t(selectedPageIndex_)] : nullptr;
}

void UITabControl::SetSelectedCurrent() {
    if (IsValid(selectedPageIndex_)) Select(selectedPageIndex_);
}

void UITabControl::SetTabSelectedState(int tabIndex, bool isSelected) {
    if (isSelected) Select(tabIndex);
    else Deselect(tabIndex);
}

void UITabControl::Clear() {
    clicks_ = {};
    Pages.clear();
    TabButtons.clear();
    selectedPageIndex_ = -1;
    PagesContainer->DestroyChildren();
    TabButtonsContainer->Object().DestroyChildren();
}

void UITabControl::UpdatePanelDepth() {
    for (const Handle<UITabPage>& page : Pages) page->UpdatePanelsDepth();
}

}  // namespace kestrova::ui
