#include "base/decorations/watch_view.h"

#include "base/room_screen.h"
#include "base/slots/player_soldier_slots_controller.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "engine/ui/world_mark.h"
#include "foundation/format.h"
#include "foundation/server_time.h"
#include "ui/text/loc.h"

namespace kestrova::base {

REGISTER_COMPONENT(WatchView)
REGISTER_COMPONENT(CalendarView)

static void TurnTo(SceneObject& hand, float share) { hand.SetLocalRotation(FromEuler({0, -360 * share, 0})); }

void WatchView::FirstFrame() {
    ShowTime();
    CallEvery(1, [this] { ShowTime(); });
}

void WatchView::ShowTime() const {
    const DateTime::Parts now = ServerTime::UtcNow().Split();
    const float minutes = float(now.Minute) / 60;
    TurnTo(*SecondHand, float(now.Second) / 60);
    TurnTo(*MinuteHand, minutes);
    TurnTo(*HourHand, (float(now.Hour) + minutes) / 12);
}

/// Whether a soldier of the squad covers what the ray points at.
static bool IsCovered(const Ray& ray) {
    constexpr float halfSoldier = 0.14f, soldierHeight = 0.95f;
    const auto soldiers = PlayerSoldierSlotsController::Instance();
    return soldiers && !soldiers
                            ->GetSlotsInRoom(RoomName::Headquarters,
                                             [&](const SoldierSlot& slot) {
                                                 const glm::vec3 feet = slot.SoldierPivot->World().Position;
                                                 const float way = (feet.z - ray.Origin.z) / ray.Direction.z;
                                                 const glm::vec3 met = ray.Origin + ray.Direction * way;
                                                 return !slot.IsEmpty() && met.y < soldierHeight &&
                                                        std::abs(met.x - feet.x) < halfSoldier;
                                             })
                            .empty();
}

void CalendarView::FirstFrame() {
    const auto screen = Engine::Get().Find<RoomScreen>(Inactive::Included);
    if (!screen) return;
    day_ = Day.Create(screen->Object());  // not in Root, which is hidden while the base presents something
    day_->Get<WorldMark>()->Place = Date->World().Position;
    sheet_ = day_->FindChild("Sheet")->Get<Widget>();
    ShowDate();
    CallEvery(1, [this] { ShowDate(); });
}

void CalendarView::ShowDate() const {
    const DateTime::Parts today = ServerTime::UtcNow().Split();
    sheet_->Object().FindChild("Day")->Get<Label>()->Text = Format("{0:00}", today.Day);
    sheet_->Object().FindChild("Month")->Get<Label>()->Text =
        ui::Loc::GetTranslation("Time", Format("Month{0}", today.Month));
}

void CalendarView::LateFrame() {
    const Handle<Camera> eye = Camera::Main();
    if (!day_ || !eye) return;
    const glm::vec3 place = Date->World().Position, seen = eye->WorldToScreen(place);
    const bool isVisible = seen.z > 0 && !IsCovered(eye->RayThrough(seen));
    day_->SetActive(isVisible);
    if (isVisible) {
        const glm::vec2 above = eye->WorldToScreen(place + eye->Object().World().Up());
        day_->SetLocalScale(glm::vec3(TextScale * (Ui::Get().ToUnits(above).y - Ui::Get().ToUnits(seen).y)));
    }
    // A tutorial message has hidden the texts. A strip of the empty calendar would stick out below it.
    Object().Get<MeshRenderer>()->SetEnabled(sheet_->Alpha > 0);
}

}  // namespace kestrova::base
