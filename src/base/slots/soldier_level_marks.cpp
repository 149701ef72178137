#include "base/slots/soldier_level_marks.h"

#include "engine/templates/register_component.h"
#include "engine/ui/widgets.h"
#include "engine/ui/world_mark.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"

namespace kestrova::base {

REGISTER_COMPONENT(SoldierLevelMarks)

void SoldierLevelMarks::Enabled() {
    const auto soldiers = PlayerSoldierSlotsController::Instance();
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    if (!soldiers || !cameras) return;
    ListenWhileEnabled(cameras->CameraAnchored, &SoldierLevelMarks::Refresh);
    for (const Handle<SoldierSlot>& each : soldiers->Object().GetAllBelow<SoldierSlot>(Inactive::Included)) {
        ListenWhileEnabled(each->SoldierPlaced, &SoldierLevelMarks::Refresh);
        ListenWhileEnabled(each->SoldierRemoved, &SoldierLevelMarks::Refresh);
    }
    Refresh();
}

/// The soldier's current level from the army. The slot has an older copy of his data.
static int LevelOf(const SoldierSlot& slot) {
    const auto* const player = GameContext::Find<model::Player>();
    const auto soldier = player ? player->Army.GetSoldier(slot.Soldier()->Id) : nullptr;
    return soldier ? soldier->Data().Level : slot.Soldier()->Level;
}

void SoldierLevelMarks::Refresh() {
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    const auto isHere = [&](RoomName room) { return cameras->IsAt(scene::ToAnchorId(room)); };
    const auto rooms = EnumValues<RoomName>();
    const auto room = std::ranges::find_if(rooms, isHere);
    PlayerSoldierSlotsController::Slots slots;
    if (room != rooms.end())
        slots = PlayerSoldierSlotsController::Instance()->GetSlotsInRoom(
            *room, [](const SoldierSlot& slot) { return !slot.IsEmpty(); });
    FillRows<WorldMark>(Object(), Mark, slots, [this](WorldMark& mark, const Handle<SoldierSlot>& slot) {
        const float height = slot->Figure.Name == "soldier_in_bed" ? HeightInBed : Height;
        mark.Place = slot->SoldierPivot->World().Position + glm::vec3(0, height, 0);
        mark.Object().GetBelow<Label>()->Text = std::to_string(LevelOf(*slot));
    });
}

}  // namespace kestrova::base
