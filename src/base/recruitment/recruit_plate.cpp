#include "base/recruitment/recruit_plate.h"

#include "base/recruitment/soldier_creation_slot_view.h"
#include "engine/templates/register_component.h"
#include "engine/ui/world_mark.h"
#include "ui/text/names.h"

namespace kestrova::base {

REGISTER_COMPONENT(RecruitPlate)

void RecruitPlate::Initialize(const SoldierCreationSlotView& slot) {
    Object().Get<WorldMark>()->Place = slot.Object().World().Position + glm::vec3(0, Height, 0);
    ClassName->Text = ui::GetSoldierClassName(slot.Data()->Rookie.Class);
    Price->Show(slot.Data()->RecruitPrice);
}

}  // namespace kestrova::base
