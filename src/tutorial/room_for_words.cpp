#include "tutorial/room_for_words.h"

#include "tutorial/spot.h"
#include "ui/screens/marks.h"

namespace kestrova::tutorial {

static Spot SpotOf(const Rect& rect) {
    const Box box = rect.LocalBox();
    const Affine place(rect.Object().World());
    return {place(box.Center()), glm::abs(place(box.Max) - place(box.Min)) * 0.5f};
}

void RoomForWords::Make(const Rect& words) {
    const Spot room = SpotOf(words);
    for (const Handle<ui::GivesWay>& each : Engine::Get().FindAll<ui::GivesWay>()) {
        const Handle<Rect> rect = RectOf(each->Object());
        if (rect && room.Touches(SpotOf(*rect))) hidden_.push_back({rect, std::exchange(rect->Alpha, 0.f)});
    }
}

void RoomForWords::GiveBack() {
    for (const Hidden& each : std::exchange(hidden_, {}))
        if (each.What) each.What->Alpha = each.Alpha;
}

}  // namespace kestrova::tutorial
