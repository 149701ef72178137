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
        Listen(tab.Clicked, [this](int chosen) { SetActiveTab(chosen); });
    }
    if (current_ < 0) SetActiveTab(0, true);
}

void TabsView::SetActiveTab(int tab, bool instantly) {
    const int before = std::exchange(current_, tab);
    if (before == tab && !instantly) return;
    for (int i = 0; i < int(Tabs.size()); ++i) {
        Tabs[std::size_t(i)]->SetActive(i == tab);
        ui::TabbedView& view = *Views.at(std::size_t(i));
        if (i == tab) view.Show(instantly);
        else if (i == before || instantly) view.Hide(instantly);  // a closed screen may have stopped a fade
    }
    if (before != tab) Changed.Raise(tab);
}

}  // namespace kestrova::soldier_ui
