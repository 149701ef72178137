#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// A row of MaxValue icons, of which the first Value are filled, e.g. the stars of a soldier's grade.
class UICellProgress : public Component {
    COMPONENT(UICellProgress, Component)
    FIELD(std::string, ActiveCellSpriteName)
    FIELD(std::string, InactiveCellSpriteName)
    FIELD(float, CellsOffset, 21.f)
    FIELD(float, IconScaleFactor, 1.f)
    FIELD(bool, IsActiveReplaceInactiveCells, false)  // false: filled icons lie on top of empty ones
    FIELD(glm::vec2, FilledCellOffset, 0.f, 0.f)
    FIELD(int, MaxValue, 5)
    FIELD(int, Value, 1)

    void Created() override { Rebuild(); }
    void Set(int value) { Set(value, MaxValue); }
    void Set(int value, int maxValue);

private:
    void Rebuild();
    void AddCell(const std::string& sprite, glm::vec2 place);
};

/// A progress bar of cells in three layers: the reached value, the highest value that can be reached, and all cells.
class UICellProgressBar : public Component {
    COMPONENT(UICellProgressBar, Component)
    FIELD(Handle<Widget>, Foreground)
    FIELD(Handle<Widget>, Background)
    OPTIONAL(Handle<Widget>, Bottomground)
    FIELD(float, CellsOffset, 20.f)

    void Set(int highlighted, int maximum, int total);
    void Set(int highlighted, int maximum);
};

}  // namespace kestrova::ui
