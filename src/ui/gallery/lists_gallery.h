#pragma once

#include "ui/controls/game_objects_switcher.h"
#include "ui/layouts/ui_growing_grid.h"
#include "ui/lists/scroll_grids_view.h"

namespace kestrova::ui {

/// Shows lists, grids and hints, for developers: ./play --screen GalleryLists
class ListsGallery : public Component {
    COMPONENT(ListsGallery, Component)
    FIELD(Handle<ScrollGridsView>, Thousand)
    FIELD(Handle<UIAdjustableDoubleFillingDirectionsGrid>, Growing)
    FIELD(Template, GrowingItem)
    FIELD(Handle<StringSwitcher>, Leagues)
    FIELD(Handle<Label>, League)
    FIELD(Handle<Button>, HintButton)

    void FirstFrame() override;

private:
    Routine GrowAndShrink();
};

}  // namespace kestrova::ui
