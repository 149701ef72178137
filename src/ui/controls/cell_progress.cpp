#include "ui/controls/cell_progress.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UICellProgress)
REGISTER_COMPONENT(UICellProgressBar)

void UICellProgress::Set(int value, int maxValue) {
    Value = value;
    MaxValue = maxValue;
    Rebuild();
}

void UICellProgress::Rebuild() {
    Object().DestroyChildren();
    for (int i = 0; i < MaxValue; ++i) {
        const glm::vec2 place{CellsOffset * float(i), 0};
        const bool isFilled = i < Value;
        if (!isFilled || !IsActiveReplaceInactiveCells) AddCell(InactiveCellSpriteName, place);
        if (isFilled) AddCell(ActiveCellSpriteName, place + FilledCellOffset);
    }
}

void UICellProgress::AddCell(const std::string& sprite, glm::vec2 place) {
    const Handle<SceneObject> cell = CreateObject(sprite, Object());
    cell->SetLocal({{place, 0}, {1, 0, 0, 0}, glm::vec3(IconScaleFactor)});
    cell->Add<Sprite>([&](Sprite& picture) {
        picture.Image = sprite;
        picture.HasNaturalSize = true;
    });
}

void UICellProgressBar::Set(int highlighted, int maximum, int total) {
    if (Bottomground) Bottomground->Width = float(total) * CellsOffset;
    Set(highlighted, std::min(maximum, total));
}

void UICellProgressBar::Set(int highlighted, int maximum) {
    Background->Width = float(maximum) * CellsOffset;
    Foreground->Width = float(std::min(highlighted, maximum)) * CellsOffset;
    Foreground->Height = Background->Height;
}

}  // namespace kestrova::ui
