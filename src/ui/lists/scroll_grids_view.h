#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/scroll_view.h"

#include <map>

namespace kestrova::ui {

/// A list for thousands of items, which creates only the items near its window. The items are grouped into pages, which
/// are created and destroyed while the player scrolls.
class ScrollGridsView : public Component {
    COMPONENT(ScrollGridsView, Component)
    FIELD(Template, Item)
    FIELD(glm::vec2, Cell, 200.f, 200.f)
    FIELD(int, ItemsPerLine, 1)
    FIELD(int, GridItemsCount, 12)  // items per page
    /// Pages are created when they are less than this distance from the window, in units
    FIELD(float, GridCreateThreshold, 100)
    /// A new page destroys the pages at this distance from it, counted in pages
    FIELD(int, GridDestroyRange, 2)

    Event<SceneObject&, int> ItemCreated;  // a new item, to be filled by the handler, and its index

    /// Clears the list, and creates the page with the item `indexToFocusOn` first.
    void Show(int itemsCount, int indexToFocusOn = 0);
    void LateFrame() override;

private:
    void CreatePage(int page);
    void DestroyPage(int page);
    bool IsVertical() const { return Object().Get<ScrollView>()->IsVertical; }
    int LinesPerPage() const { return (GridItemsCount + ItemsPerLine - 1) / ItemsPerLine; }

    int itemsCount_ = 0;
    std::map<int, Handle<SceneObject>> pages_;
};

}  // namespace kestrova::ui
