#include "foundation/game/soldier_class.h"

#include "foundation/game/soldier_classes.h"

namespace kestrova {

ENUM_TABLE(SoldierClass)

namespace {

bool IsBetween(SoldierClass type, int first, int last) { return int(type) >= first && int(type) <= last; }

template <class Condition>
std::vector<SoldierClass> AllClasses(Condition condition) {
    std::vector<SoldierClass> found;
    for (const SoldierClass each : EnumValues<SoldierClass>())
        if (each != SoldierClass::Doctor && condition(each)) found.push_back(each);
    std::ranges::sort(found);
    return found;
}

}  // namespace

bool IsPlayerSoldier(SoldierClass type) { return IsBetween(type, 1, 99) || IsLegendarySoldier(type); }
bool IsPlayerSoldierGirl(SoldierClass type) { return IsBetween(type, 51, 99) || int(type) > 350; }
bool IsEnemySoldier(SoldierClass type) { return IsBetween(type, 101, 299); }
bool IsEnemyBossSoldier(SoldierClass type) { return IsBetween(type, 201, 299); }
bool IsEnemyDailyBossSoldier(SoldierClass type) { return IsBetween(type, 251, 299); }
bool IsLegendarySoldier(SoldierClass type) { return int(type) > 300; }

std::vector<SoldierClass> GetAllSoldierClasses() {
    return AllClasses([](SoldierClass) { return true; });
}
std::vector<SoldierClass> GetPlayerSoldierClasses() { return AllClasses(IsPlayerSoldier); }
std::vector<SoldierClass> GetPlayerRegularSoldierClasses() {
    return AllClasses([](SoldierClass type) { return IsBetween(type, 1, 99); });
}
std::vector<SoldierClass> GetEnemySoldierClasses() { return AllClasses(IsEnemySoldier); }
std::vector<SoldierClass> GetLegendarySoldierClasses() { return AllClasses(IsLegendarySoldier); }

}  // namespace kestrova
