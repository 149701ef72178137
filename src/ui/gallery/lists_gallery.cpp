#include "ui/gallery/lists_gallery.h"

#include "engine/templates/register_component.h"
#include "foundation/format.h"
#include "ui/controls/ui_alternant_back_item_view.h"
#include "ui/hints/ui_hint_controller.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ListsGallery)

void ListsGallery::FirstFrame() {
    Listen(Thousand->ItemCreated, [](SceneObject& row, int index) {
        row.GetBelow<Label>()->Text = Format("Row {0} of 1000", index + 1);
        row.Get<UIAlternantBackItemView>()->SetEven(index % 2 == 0);
    });
    Thousand->Show(1000);
    Leagues->Initialize({"Bronze", "Silver", "Gold"});
    Leagues->SetCurrentObject("Silver");
    Listen(Leagues->Moved, [this](const std::string& league) { League->Text = league; });
    const auto hint = [] {
        UIHintController::ShowHint("Not enough gold", Color::Named("red"));
        UIHintController::ShowHint("The hospital is full");
        UIHintController::ShowHint("+ 250 experience", Color::Named("green"));
    };
    Listen(HintButton->Click, hint);
    hint();
    StartRoutine(GrowAndShrink());
}

Routine ListsGallery::GrowAndShrink() {
    while (true) {
        for (int count = 1; count <= 8; ++count) {
            GrowingItem.Create(Growing->Object());
            Growing->Reposition();
            co_await Seconds(0.5);
        }
        Growing->Object().DestroyChildren();
    }
}

}  // namespace kestrova::ui
