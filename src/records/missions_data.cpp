#include "records/missions_data.h"

#include "foundation/collections.h"

namespace kestrova::model {

int LadderLeaderboardsData::GetAwardedGroupIndex(int position) const {
    return FindIndex(DistributedLadderAwardedGroups,
                     [&](const auto& group) { return group.first >= position; });
}

}  // namespace kestrova::model
