#include "local_server/battle/fighter.h"

namespace kestrova::local_server {

Fighter::Fighter(Ref<SoldierInfo> info)
    : Info(info),
      Id(info->Identity),
      Cell(info->StartPosition.value()),
      Weapon(info->StartWeapon),
      Health(info->Health),
      MaxHealth(info->MaxHealth),
      Attack(info->Attack),
      Defense(info->Defense),
      Accuracy(info->Accuracy),
      Speed(info->Speed) {}

}  // namespace kestrova::local_server
