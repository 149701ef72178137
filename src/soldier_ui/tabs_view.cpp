#include "soldier_ui/tabs_view.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(TabsView)

void TabsView::Created() {
    for (int i = 0; i < int(Tabs.size()); ++i) {
        ui::UITabButton& tab = *Tabs[std::size_t(i)];
        tab.SetIndex(i);
        tab.SetMiddleBackground();
        tab.Setup(Ui::Get().Translate(Names.at(std::size_t(i))), Icons.at(std::size_t(i)));
        Listen(tab.Clicked, &TabsView::Show);
    }
    if (current_ < 0) Show(0);
}

void TabsView::Show(int tab) {
    if (current_ == tab) return;
    current_ = tab;
    for (int i = 0; i < int(Tabs.size()); ++i) {
        Tabs[std::size_t(i)]->SetActive(i == tab);
        Views.at(std::size_t(i))->SetActive(i == tab);
    }
    Changed.Raise(tab);
}

}  // namespace kestrova::soldier_ui
