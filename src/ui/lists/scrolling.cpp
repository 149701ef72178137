#include "ui/lists/scrolling.h"

#include "engine/ui/layout.h"
#include "engine/ui/ui.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::ui {

template <class T>
static Handle<SceneObject> ChildWith(const SceneObject& object) {
    for (SceneObject* each : object.Children())
        if (each->Get<T>()) return *each;
    return {};
}

std::vector<Handle<SceneObject>> GetItems(const ScrollView& list) {
    Handle<SceneObject> container = ChildWith<Grid>(list.Object());
    if (!container) container = ChildWith<Table>(list.Object());
    if (!container) return {};
    std::vector<Handle<SceneObject>> items;
    for (SceneObject* each : container->Children()) items.emplace_back(*each);
    std::ranges::stable_sort(items, {}, [&](const Handle<SceneObject>& each) {
        const glm::vec3 place = each->World().Position;
        return list.IsVertical ? -place.y : place.x;
    });
    return items;
}

Handle<SceneObject> GetItem(const ScrollView& list, int itemIndex) {
    const std::vector<Handle<SceneObject>> items = GetItems(list);
    return itemIndex >= 0 && itemIndex < int(items.size()) ? items[std::size_t(itemIndex)]
                                                           : Handle<SceneObject>();
}

/// Scrolls the item to the start of the window if `share` is 0, or to the window's centre if `share` is 0.5.
static void ScrollTo(ScrollView& list, const SceneObject& item, float share, float strength) {
    Ui::Get().Arrange();
    const SceneObject& object = list.Object();
    const Box all = BoundsOf(object, object), one = BoundsOf(item, object);
    const float before = list.IsVertical ? all.Max.y - one.Max.y : one.Min.x - all.Min.x;
    const glm::vec2 spare = list.Room().Size() - one.Size();
    list.GlideTo(before - spare[list.IsVertical] * share, strength);
}

void ScrollItemToOrigin(ScrollView& list, const SceneObject& item, float strength) {
    ScrollTo(list, item, 0, strength);
}

void ScrollItemToOrigin(ScrollView& list, int itemIndex, float strength) {
    Ui::Get().Arrange();
    if (const Handle<SceneObject> item = GetItem(list, itemIndex)) ScrollItemToOrigin(list, *item, strength);
}

void ScrollItemToCenter(ScrollView& list, const SceneObject& item, float strength) {
    ScrollTo(list, item, 0.5f, strength);
}

void ResetLists(const SceneObject& window) {
    Ui::Get().Arrange();  // places new rows first
    if (MenuScreensController::IsGoingBack()) return;
    for (const Handle<ScrollView>& list : window.GetAllBelow<ScrollView>()) list->ResetPosition();
}

}  // namespace kestrova::ui
