#include "tutorial/hidden_by_message.h"

#include "tutorial/spot.h"
#include "ui/screens/screen_markers.h"

namespace kestrova::tutorial {

static Spot SpotOf(const Rect& rect) {
    const Box box = rect.LocalBox();
    const Affine place(rect.Object().World());
    return {place(box.Center()), glm::abs(place(box.Max) - place(box.Min)) * 0.5f};
}

void HiddenByMessage::HideOverlapped(const Rect& words) {
    const Spot room = SpotOf(words);
    for (const Handle<ui::GivesWay>& each : Engine::Get().FindAll<ui::GivesWay>()) {
        const Handle<Rect> rect = RectOf(each->Object());
        if (rect && room.Touches(SpotOf(*rect))) hidden_.push_back({rect, std::exchange(rect->Alpha, 0.f)});
    }
}

void HiddenByMessage::ShowAgain() {
    for (const Hidden& each : std::exchange(hidden_, {}))
        if (each.What) each.What->Alpha = each.Alpha;
}

}  // namespace kestrova::tutorial
