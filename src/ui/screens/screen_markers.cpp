#include "ui/screens/screen_markers.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "ui/popups/open_popups.h"
#include "ui/popups/popup.h"
#include "ui/show/rewards.h"

namespace kestrova::ui {

REGISTER_COMPONENT(KeepsAttention)
REGISTER_COMPONENT(GivesWay)
REGISTER_COMPONENT(Header)
REGISTER_COMPONENT(PlaceForWords)

static std::weak_ptr<const void> attention;  // shared by all callers of KeepAttention

Attention KeepAttention() {
    Attention kept = attention.lock();
    if (!kept) attention = kept = std::make_shared<const bool>(true);
    return kept;
}

bool IsPlayerBusy() { return !attention.expired() || IsRewardFlying(); }

float Header::Bottom() {
    Ui::Get().Arrange();  // a header may have appeared in this frame
    float lowest = Ui::Get().Screen().Max.y;
    const Handle<Popup> window = TopPopup();
    for (const Handle<Header>& each : Engine::Get().FindAll<Header>()) {
        // If a popup is open, only the popup's own headers count. Headers behind the popup are dimmed.
        if (window && each->Object().GetAbove<Popup>() != window) continue;
        const Rect& rect = *RectOf(each->Object());
        lowest = std::min(lowest, Affine(each->Object().World())(rect.LocalBox().Min).y);
    }
    return lowest;
}

}  // namespace kestrova::ui
