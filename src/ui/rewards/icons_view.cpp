#include "ui/rewards/icons_view.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(IconsView)

void IconsView::Created() {
    for (std::size_t i = 0; i < Icons.size(); ++i)
        Listen(Icons[i]->Object().Get<UIEventButton>()->Click, [this, i] { shown_.at(i).Explain(); });
}

void IconsView::Show(std::vector<Icon> icons) {
    shown_ = std::move(icons);
    Object().SetActive(!shown_.empty());
    for (std::size_t i = 0; i < Icons.size(); ++i) {
        Icons[i]->Object().SetActive(i < shown_.size());
        if (i < shown_.size()) Icons[i]->Image = shown_[i].Sprite;
    }
}

}  // namespace kestrova::ui
