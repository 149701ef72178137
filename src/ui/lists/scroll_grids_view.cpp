#include "ui/lists/scroll_grids_view.h"

#include "engine/templates/register_component.h"
#include "engine/ui/layout.h"
#include "engine/ui/ui.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ScrollGridsView)

void ScrollGridsView::Show(int itemsCount, int indexToFocusOn) {
    while (!pages_.empty()) DestroyPage(pages_.begin()->first);
    itemsCount_ = itemsCount;
    CreatePage(indexToFocusOn / GridItemsCount);
    Ui::Get().Arrange();
    Object().Get<ScrollView>()->ResetPosition();
}

/// Each page has a fixed position, as if all pages existed. So no item moves when a page is created or destroyed.
void ScrollGridsView::CreatePage(int page) {
    const int first = page * GridItemsCount, end = std::min(itemsCount_, first + GridItemsCount);
    if (page < 0 || first >= end || pages_.contains(page)) return;
    SceneObject& made = *CreateObject("Grid " + std::to_string(page), Object());
    const float start = float(page * LinesPerPage());
    made.SetLocalPosition(IsVertical() ? glm::vec3(0, -start * Cell.y, 0) : glm::vec3(start * Cell.x, 0, 0));
    for (int i = first; i < end; ++i) ItemCreated.Raise(*Item.Create(made), i);
    made.Add<Grid>([this](Grid& grid) {
            grid.Cell = Cell;
            grid.PerLine = ItemsPerLine;
            grid.IsVertical = !IsVertical();
            grid.Pivot = IsVertical() ? glm::vec2(0.5f, 1) : glm::vec2(0, 0.5f);
        })
        .RepositionNow();
    pages_[page] = made;
    DestroyPage(page - GridDestroyRange);
    DestroyPage(page + GridDestroyRange);
}

void ScrollGridsView::DestroyPage(int page) {
    if (const auto found = pages_.find(page); found != pages_.end()) {
        found->second->Destroy();
        pages_.erase(found);
    }
}

void ScrollGridsView::LateFrame() {
    const Box window = Object().Get<Panel>()->LocalBox();
    const float begins = IsVertical() ? -window.Max.y : window.Min.x,
                ends = IsVertical() ? -window.Min.y : window.Max.x;
    const float length = float(LinesPerPage()) * (IsVertical() ? Cell.y : Cell.x);
    std::vector<int> wanted;
    for (const auto& [page, object] : pages_) {
        if (length * float(page) > begins - GridCreateThreshold) wanted.push_back(page - 1);
        if (length * float(page + 1) < ends + GridCreateThreshold) wanted.push_back(page + 1);
    }
    for (const int page : wanted) CreatePage(page);
}

}  // namespace kestrova::ui
