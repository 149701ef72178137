#include "ui/controls/ui_alternant_back_item_view.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIAlternantBackItemView)

void UIAlternantBackItemView::SetEven(bool isEven) {
    isEven_ = isEven;
    const Handle<Sprite> background = Background ? Background : Object().Get<Sprite>();
    background->Color = isEven ? EvenColor : OddColor;
}

}  // namespace kestrova::ui
