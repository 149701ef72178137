#include "records/missions_data.h"

#include "foundation/collections.h"

namespace kestrova::model {

static std::vector<SoldierClass> Select(const std::vector<SoldierClass>& classes,
                                        const std::vector<SoldierClass>& squad, bool isInSquad) {
    std::vector<SoldierClass> selected;
    for (const SoldierClass each : classes)
        if ((std::ranges::find(squad, each) != squad.end()) == isInSquad) selected.push_back(each);
    return selected;
}
std::vector<SoldierClass> InitMissionCondition::GetForbiddenClasses(
    const std::vector<SoldierClass>& squad) const {
    return Select(ForbiddenClasses, squad, true);
}
std::vector<SoldierClass> InitMissionCondition::GetMissingClasses(
    const std::vector<SoldierClass>& squad) const {
    return Select(RequiredClasses, squad, false);
}

int LadderLeaderboardsData::GetAwardedGroupIndex(int position) const {
    return FindIndex(DistributedLadderAwardedGroups,
                     [&](const auto& group) { return group.first >= position; });
}

}  // namespace kestrova::model
