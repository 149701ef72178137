#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/scroll_view.h"

#include <map>

namespace kestrova::ui {

/// A list of thousands that makes only the items around its window: it consists of pages, which come and go.
class ScrollGridsView : public Component {
    COMPONENT(ScrollGridsView, Component)
    FIELD(Template, Item)
    FIELD(glm::vec2, Cell, 200.f, 200.f)
    FIELD(int, ItemsPerLine, 1)
    FIELD(int, GridItemsCount, 12)          // on a page
    FIELD(float, GridCreateThreshold, 100)  // units from the window
    FIELD(int, GridDestroyRange, 2)         // pages

    Event<SceneObject&, int> ItemCreated;  // fill it; its index

    /// Begins anew with the page that holds this item.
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
