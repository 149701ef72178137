#include "engine/ui/layout.h"

#include "engine/templates/register_component.h"

#include <numeric>

namespace kestrova {

REGISTER_COMPONENT(Grid)
REGISTER_COMPONENT(Table)

namespace {

std::vector<SceneObject*> ActiveChildrenOf(const SceneObject& object) {
    std::vector<SceneObject*> children = object.Children();
    std::erase_if(children, [](const SceneObject* each) { return !each->IsActiveSelf(); });
    return children;
}

void MoveTo(SceneObject& object, glm::vec2 place) {
    object.SetLocalPosition({place, object.Local().Position.z});
}

}  // namespace

void Layout::RepositionNow() {
    isRequested_ = false;
    DetectChange();  // stores the present state, so that it returns false until the next change
    Place();
    if (!ReportsLater()) Repositioned.Raise();
}

bool Grid::DetectChange() {
    const std::vector<SceneObject*> shown = ActiveChildrenOf(Object());
    if (std::ranges::equal(shown, placed_)) return false;
    placed_.assign(shown.begin(), shown.end());
    return true;
}

void Grid::Place() {
    const std::vector<SceneObject*> children = ActiveChildrenOf(Object());
    const int count = int(children.size());
    const int perLine = PerLine > 0 ? PerLine : std::max(1, count);
    const int lines = (count + perLine - 1) / perLine, longest = std::min(count, perLine);
    const glm::vec2 total = Cell * (IsVertical ? glm::vec2(lines, longest) : glm::vec2(longest, lines));
    const glm::vec2 topLeft{-total.x * Pivot.x, total.y * (1 - Pivot.y)};
    for (int i = 0; i < count; ++i) {
        const glm::vec2 cell =
            IsVertical ? glm::vec2(i / perLine, i % perLine) : glm::vec2(i % perLine, i / perLine);
        MoveTo(*children[std::size_t(i)], topLeft + glm::vec2(Cell.x, -Cell.y) * (cell + 0.5f));
    }
}

bool Table::DetectChange() {
    std::size_t now = 17;
    for (int i = 0; i < Object().ChildCount(); ++i) {
        const SceneObject& child = Object().Child(i);
        std::size_t size = child.IsActiveSelf();
        if (Widget* widget = size ? child.Get<Widget>().Get() : nullptr) {
            widget->FitSize();
            size = std::size_t(widget->Width * 16) + std::size_t(widget->Height * 4096);
        } else if (const auto table = size ? child.Get<Table>() : nullptr) {
            size = table->fingerprint_;  // the inner table has placed its children already
        }
        now = now * 31 + size;
    }
    return std::exchange(fingerprint_, now) != now;
}

void Table::Place() {
    const std::vector<SceneObject*> children = ActiveChildrenOf(Object());
    const std::size_t columns =
        Columns > 0 ? std::size_t(Columns) : std::max<std::size_t>(1, children.size());
    std::vector<Box> boxes;  // bounds of the children, relative to their own origins
    std::vector<float> widths(columns), heights((children.size() + columns - 1) / columns);
    for (std::size_t i = 0; i < children.size(); ++i) {
        const glm::vec2 scale{children[i]->Local().Scale};
        const Box bounds = BoundsOf(*children[i], *children[i]);
        boxes.push_back({bounds.Min * scale, bounds.Max * scale});
        const glm::vec2 size = boxes.back().Size() + 2.f * Padding;
        widths[i % columns] = std::max(widths[i % columns], size.x);
        heights[i / columns] = std::max(heights[i / columns], size.y);
    }
    const glm::vec2 total{std::accumulate(widths.begin(), widths.end(), 0.f),
                          std::accumulate(heights.begin(), heights.end(), 0.f)};
    const float down = GrowsUp ? 1.f : -1.f;
    glm::vec2 place{-total.x * Pivot.x, GrowsUp ? -total.y * Pivot.y : total.y * (1 - Pivot.y)};
    for (std::size_t i = 0; i < children.size(); ++i) {
        const float height = heights[i / columns];
        MoveTo(*children[i],
               {place.x + Padding.x - boxes[i].Min.x, place.y + down * height / 2 - boxes[i].Center().y});
        place.x += widths[i % columns];
        if ((i + 1) % columns == 0) place = {-total.x * Pivot.x, place.y + down * height};
    }
    // Gives the widget the real size, so that others can be anchored to it.
    if (const Handle<Widget> widget = Object().Get<Widget>()) {
        widget->Pivot = Pivot;
        widget->Resize(total);
    }
}

}  // namespace kestrova
