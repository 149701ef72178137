#include "records/army_data.h"

#include "foundation/errors.h"
#include "foundation/format.h"

namespace kestrova::model {

int AbstractSoldierData::GetParameterValue(BaseParameter parameter) const {
    switch (parameter) {
        case BaseParameter::Attack: return Attack;
        case BaseParameter::Defense: return Defense;
        case BaseParameter::Accuracy: return Accuracy;
        case BaseParameter::HealthPoints: return HealthPoints;
        case BaseParameter::Speed: return Speed;
    }
    throw ArgumentError(Format("There is no basic soldier's parameter {0}", parameter));
}

WeaponName AbstractSoldierData::EquippedWeapon() const {
    const ActiveSkillSlot* first = nullptr;
    for (const auto& slot : ActiveSkillSlots())
        if (!slot->IsEmpty() && GetSkillWeapon(slot->Skill()->Name()) != noWeapon &&
            (!first || slot->Index < first->Index))
            first = slot.get();
    return first ? GetSkillWeapon(first->Skill()->Name()) : noWeapon;
}

}  // namespace kestrova::model
