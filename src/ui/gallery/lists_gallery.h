#pragma once

#include "ui/controls/game_objects_switcher.h"
#include "ui/layouts/ui_growing_grid.h"
#include "ui/lists/row_content_slide_controller.h"
#include "ui/lists/scroll_grids_view.h"

namespace kestrova::ui {

/// Columns that follow the bar of a RowContentSlideController.
class GalleryStrip : public RowGridView {
    COMPONENT(GalleryStrip, RowGridView)
    FIELD(Handle<Grid>, Columns)
    FIELD(Handle<Slider>, Bar)
    FIELD(Handle<RowContentSlideController>, Arrows)

    void FirstFrame() override;
    int RowsCount() const override { return Columns->Object().ChildCount(); }
    float CellWidth() const override { return Columns->Cell.x; }
    float ContentWidth() const override { return Object().Get<Panel>()->ClipSize.x; }

private:
    void Follow();
};

/// Lists, grids and hints, for their developers: ./play --screen GalleryLists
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
