#include "ui/layouts/ui_growing_grid.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIAdjustableDoubleFillingDirectionsGrid)
REGISTER_COMPONENT(UISingleLineGridsColumn)

static int DivideUp(int count, int parts) { return (count + parts - 1) / parts; }

static std::vector<SceneObject*> SortedChildren(const SceneObject& object, bool isLayoutInactive) {
    std::vector<SceneObject*> children = object.Children();
    if (!isLayoutInactive)
        std::erase_if(children, [](const SceneObject* each) { return !each->IsActiveSelf(); });
    std::ranges::stable_sort(children, {}, &SceneObject::Name);
    return children;
}

/// How far the centre of the first row is above the object's position. The other rows follow below the first.
static float HeightAbove(CellAlignment alignment, float cell, int rows) {
    if (alignment == CellAlignment::Center) return cell * float(rows - 1) / 2;
    return alignment == CellAlignment::Bottom ? cell * (float(rows) - 0.5f) : 0;
}

int UIAdjustableDoubleFillingDirectionsGrid::GetColumnsCount(int itemsCount) const {
    if (itemsCount <= MaxItemsForSingleRow) return itemsCount;
    const int half = DivideUp(itemsCount, 2);
    if (HorizontalFillingColumnsCount >= half) return half;
    if (MaxRowsCount == 0) return std::max(HorizontalFillingColumnsCount, 1);
    const int rest = std::max(itemsCount - HorizontalFillingColumnsCount * MaxRowsCount, 0);
    return HorizontalFillingColumnsCount + DivideUp(rest, MaxRowsCount);
}

int UIAdjustableDoubleFillingDirectionsGrid::GetActualRowsCount(int itemsCount) const {
    const int columns = GetColumnsCount(itemsCount);
    if (columns == 0) return 0;
    const int rows = DivideUp(itemsCount, columns);
    return MaxRowsCount == 0 ? rows : std::min(rows, MaxRowsCount);
}

glm::ivec2 UIAdjustableDoubleFillingDirectionsGrid::ColumnAndRow(int itemIndex, int itemsCount) const {
    const int columns = GetColumnsCount(itemsCount), block = GetActualRowsCount(itemsCount) * columns;
    if (MaxRowsCount == 0) {
        const int perRow = std::max(HorizontalFillingColumnsCount, 1);
        return {itemIndex % perRow, itemIndex / perRow};
    }
    if (HorizontalFillingColumnsCount == 0) return {itemIndex / MaxRowsCount, itemIndex % MaxRowsCount};
    if (itemIndex < block) return {itemIndex % columns, itemIndex / columns};
    return {HorizontalFillingColumnsCount + (itemIndex - block) / MaxRowsCount,
            (itemIndex - block) % MaxRowsCount};
}

glm::vec2 UIAdjustableDoubleFillingDirectionsGrid::GetPlace(int itemIndex, int itemsCount) const {
    const glm::ivec2 cell = ColumnAndRow(itemIndex, itemsCount);
    const float columns = float(GetColumnsCount(itemsCount));
    const bool isShorterRow =
        cell.y > 0 && itemsCount % 2 == 1 && itemsCount < MaxRowsCount * HorizontalFillingColumnsCount;
    float left = 0.5f;
    if (Pivot == GridPivot::Center) left = -(columns - 1) / 2;
    if (Pivot == GridPivot::Right) left = 0.5f - columns;
    return {Cell.x * (left + float(cell.x) + (isShorterRow ? 0.5f : 0.f)),
            HeightAbove(Alignment, Cell.y, GetActualRowsCount(itemsCount)) - Cell.y * float(cell.y)};
}

void UIAdjustableDoubleFillingDirectionsGrid::Place() {
    const std::vector<SceneObject*> children = SortedChildren(Object(), IsLayoutInactive);
    if (IsRepositionAnimated) return Glide(children);
    for (int i = 0; i < int(children.size()); ++i)
        children[std::size_t(i)]->SetLocalPosition(
            {GetPlace(i, int(children.size())), children[std::size_t(i)]->Local().Position.z});
}

void UIAdjustableDoubleFillingDirectionsGrid::Glide(const std::vector<SceneObject*>& children) {
    for (int i = 0; i < int(children.size()); ++i)
        SlideTo(*children[std::size_t(i)], GetPlace(i, int(children.size())),
                {.Time = AnimatedRepositionTime});
    const auto arrive = [this] { Repositioned.Raise(); };
    Tweens::Vary(Object(), 0, 1, [](float) {},
                 {.Name = "Ui.Reposition", .Time = AnimatedRepositionTime, .Done = arrive});
}

int UISingleLineGridsColumn::GetRowsCount(int cellsCount) const {
    return MaxRowLength == 0 ? 1 : DivideUp(cellsCount, MaxRowLength);
}

glm::vec2 UISingleLineGridsColumn::GetCellCenter(int cellIndex, int cellsCount) const {
    const int perRow = MaxRowLength == 0 ? std::max(cellsCount, 1) : MaxRowLength;
    const int row = cellIndex / perRow, rows = GetRowsCount(cellsCount);
    const int length = std::min(perRow, cellsCount - row * perRow);
    const float above = Pivot == CellAlignment::Top ? -Cell.y / 2 : HeightAbove(Pivot, Cell.y, rows);
    return {Cell.x * (float(cellIndex % perRow) - float(length - 1) / 2), above - Cell.y * float(row)};
}

void UISingleLineGridsColumn::Place() {
    const std::vector<SceneObject*> children = SortedChildren(Object(), IsLayoutInactive);
    for (int i = 0; i < int(children.size()); ++i)
        children[std::size_t(i)]->SetLocalPosition(
            {GetCellCenter(i, int(children.size())), children[std::size_t(i)]->Local().Position.z});
}

}  // namespace kestrova::ui
