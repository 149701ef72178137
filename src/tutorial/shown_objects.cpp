#include "tutorial/shown_objects.h"

#include "model/player/player.h"
#include "scene/slots/soldier_slot.h"
#include "ui/controls/game_objects_switcher.h"
#include "ui/show/soldiers.h"

namespace kestrova::tutorial {

std::shared_ptr<model::Soldier> FindShownSoldier() {
    if (!ui::IsSoldierScreenOpen()) return nullptr;
    const auto switcher = FindTagged<ui::GameObjectsSwitcher>(scene::SceneObjectTagName::SoldierSwitcher);
    const Handle<SceneObject> current = switcher ? switcher->CurrentObject() : nullptr;
    const Handle<scene::SoldierSlot> slot = current ? current->Get<scene::SoldierSlot>() : nullptr;
    return slot && slot->Soldier() ? model::ThePlayer().Army.GetSoldier(slot->Soldier()->Id) : nullptr;
}

}  // namespace kestrova::tutorial
