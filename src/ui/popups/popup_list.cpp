#include "ui/popups/popup_list.h"

#include "engine/templates/register_component.h"
#include "ui/lists/scrolling.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PopupList)

void PopupList::Show() {
    Popup::Show();
    whileShown_.Disconnect();
    Begin();
    Refresh();
    ResetLists(*View);
}

void PopupList::Refresh() {
    const std::vector<ListLine> lines = Lines();
    FillRows<ListRow>(*Rows, Row, lines, [](ListRow& row, const ListLine& line) { row.Show(line); });
    constexpr float rowHeight = 92;
    if (FrameHeight > 0) Window->Height = FrameHeight + rowHeight * float(lines.size());
    if (Empty) Empty->SetActive(lines.empty());
    if (Filled) Filled->SetActive(!lines.empty());
}

}  // namespace kestrova::ui
