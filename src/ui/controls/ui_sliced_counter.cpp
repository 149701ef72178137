#include "ui/controls/ui_sliced_counter.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UISlicedCounter)

void UISlicedCounter::Show(int count) {
    Object().SetActive(count > 0);
    if (count > 0) Number->Text = std::to_string(count);
}

}  // namespace kestrova::ui
