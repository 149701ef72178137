#pragma once

#include "engine/ui/scroll_view.h"

namespace kestrova::ui {

/// The items of a list, from its start to its end: the children of its first Grid or, without one, of its first Table.
std::vector<Handle<SceneObject>> GetItems(const ScrollView& list);
/// `itemIndex` counts from the start of the list. Null if there is no such item.
Handle<SceneObject> GetItem(const ScrollView& list, int itemIndex);

// Scroll until the item is at the start or in the centre of the window, as far as the list's ends allow. `strength`: 10
// is gentle, see also ScrollView::AtOnce. They also work for items that were added in this frame.
void ScrollItemToOrigin(ScrollView& list, const SceneObject& item, float strength);
/// Does nothing if there is no such item.
void ScrollItemToOrigin(ScrollView& list, int itemIndex, float strength);
void ScrollItemToCenter(ScrollView& list, const SceneObject& item, float strength);

/// Scrolls all lists of a window to their start. Does nothing while MenuScreensController::Back runs, so that the
/// player finds the lists as he left them.
void ResetLists(const SceneObject& window);

}  // namespace kestrova::ui
