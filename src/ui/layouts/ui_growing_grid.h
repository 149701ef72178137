#pragma once

#include "engine/ui/layout.h"
#include "foundation/enum.h"

namespace kestrova::ui {

ENUM(GridPivot, Left, Center, Right)
ENUM(CellAlignment, Top, Center, Bottom)

/// Places few children in one row and more in two rows. If two rows are not enough, they fill a block of rows, which
/// then grows to the right. Children are sorted by name.
class UIAdjustableDoubleFillingDirectionsGrid : public Layout {
    COMPONENT(UIAdjustableDoubleFillingDirectionsGrid, Component)
    FIELD(GridPivot, Pivot, GridPivot::Left)
    FIELD(CellAlignment, Alignment, CellAlignment::Center)
    FIELD(glm::vec2, Cell, 100.f, 100.f)
    FIELD(int, MaxRowsCount, 1)                   // when these are full, columns are added; 0: no limit
    FIELD(int, HorizontalFillingColumnsCount, 0)  // columns of the block that are filled row by row
    FIELD(int, MaxItemsForSingleRow, 5)
    FIELD(bool, IsLayoutInactive, false)
    FIELD(bool, IsRepositionAnimated, false)
    FIELD(float, AnimatedRepositionTime, 0.1f)

    int GetColumnsCount(int itemsCount) const;
    int GetActualRowsCount(int itemsCount) const;
    /// The centre of a child's cell, relative to this object.
    glm::vec2 GetPlace(int itemIndex, int itemsCount) const;

protected:
    void Place() override;
    bool ReportsLater() const override { return IsRepositionAnimated; }

private:
    glm::ivec2 ColumnAndRow(int itemIndex, int itemsCount) const;
    void Glide(const std::vector<SceneObject*>& children);
};

/// Places the children in rows of equal length. Each row is centred, even if the last one is shorter.
class UISingleLineGridsColumn : public Layout {
    COMPONENT(UISingleLineGridsColumn, Component)
    FIELD(CellAlignment, Pivot, CellAlignment::Top)
    FIELD(glm::vec2, Cell, 100.f, 100.f)
    FIELD(int, MaxRowLength, 0)  // 0: all in one row
    FIELD(bool, IsLayoutInactive, false)

    int GetRowsCount(int cellsCount) const;
    glm::vec2 GetCellCenter(int cellIndex, int cellsCount) const;

protected:
    void Place() override;
};

}  // namespace kestrova::ui
