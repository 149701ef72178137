#include "base/rooms/room_signs.h"

#include "engine/templates/register_component.h"
#include "engine/ui/world_mark.h"
#include "foundation/format.h"
#include "foundation/game/room.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::base {

using scene::MilitaryBaseCameraAnchorId;

REGISTER_COMPONENT(RoomSigns)

void RoomSigns::Created() {
    View->SetActive(false);
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    if (!cameras) return;
    for (const RoomName room : EnumValues<RoomName>()) {
        const Handle<Button>& sign = Signs.at(std::size_t(room));
        const MilitaryBaseCameraAnchorId anchor = scene::ToAnchorId(room);
        const float x = cameras->GetAnchor(anchor).Object().World().Position.x;
        sign->Object().Get<WorldMark>()->Place = {x, Height, 0};
        sign->Object().GetBelow<Label>(Inactive::Included)->Key =
            Format("Rooms/Room{0}DisplayName", int(room));
        Listen(sign->Click, [cameras, anchor] { cameras->TravelTo(anchor); });
    }
    Listen(BackButton->Click, [cameras] { cameras->TravelTo(cameras->PreviousAnchor()->Id); });
    Listen(cameras->NavigationStarted, [this] { View->SetActive(false); });
    Listen(cameras->CameraAnchored, [this](const scene::CameraAnchor& anchor) {
        const bool isShownSomething = ui::MenuScreensController::IsCurrent<ui::EmptyScreen>();
        View->SetActive(anchor.Id == MilitaryBaseCameraAnchorId::HeadquartersOverview && !isShownSomething);
    });
}

}  // namespace kestrova::base
