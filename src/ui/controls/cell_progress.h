#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// A row of things of which the first few are won: the stars of a grade.
class UICellProgress : public Component {
    COMPONENT(UICellProgress, Component)
    FIELD(std::string, ActiveCellSpriteName)
    FIELD(std::string, InactiveCellSpriteName)
    FIELD(float, CellsOffset, 21.f)
    FIELD(float, IconScaleFactor, 1.f)
    FIELD(bool, IsActiveReplaceInactiveCells, false)  // otherwise a won one lies on an empty one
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

/// The same as three bars with a pattern of cells: won, within reach, and all there are.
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
