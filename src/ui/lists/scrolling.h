#pragma once

#include "engine/ui/scroll_view.h"

namespace kestrova::ui {

/// What a list shows: the children of its first grid, else of its first table, from the start of the list to its end.
std::vector<Handle<SceneObject>> GetItems(const ScrollView& list);
/// Counted from the start of the list; none beyond its end.
Handle<SceneObject> GetItem(const ScrollView& list, int itemIndex);

// Glide until the item stands at the start or in the middle of the list, as far as the list's ends allow. Strength: 10 is
// gentle, 1000 at once. Items that were added just now are placed first.
void ScrollItemToOrigin(ScrollView& list, const SceneObject& item, float strength);
void ScrollItemToOrigin(ScrollView& list, int itemIndex, float strength);  // nothing without such an item
void ScrollItemToCenter(ScrollView& list, const SceneObject& item, float strength);

/// All lists of a window that shows something new begin anew. Whoever comes back finds them where he had slid them.
void ResetLists(const SceneObject& window);

}  // namespace kestrova::ui
