#include "battle/shots/shots.h"

#include "foundation/collections.h"

namespace kestrova::battle {

std::vector<Shot> ArrangeShots(const DamageLog& damage, SoldierIdentity firstTarget,
                               SuccessfulShotsOrder order, Random& random) {
    std::vector<Shot> shots;
    std::vector<SoldierIdentity> targets{firstTarget};
    for (const DamageLogItem& item : damage.Items) {
        if (FindIndex(shots, [&](const Shot& shot) { return shot.Index == item.ShotIndex; }) >= 0) continue;
        shots.push_back({item.ShotIndex, item.TargetSoldierId, damage.GetItems(item.ShotIndex)});
        if (!std::ranges::count(targets, item.TargetSoldierId)) targets.push_back(item.TargetSoldierId);
    }
    const int hits = int(shots.size());
    constexpr int mostShots = 1'000;  // for damaged answers
    for (int i = hits; i < std::min(damage.ShotsCount, mostShots); ++i) {
        const int index = order == SuccessfulShotsOrder::First ? hits + 1 : random.Range(0, hits + 1);
        shots.push_back({index, *SelectRandom(targets, random), {}});
    }
    std::ranges::stable_sort(shots, {}, &Shot::Index);
    return shots;
}

}  // namespace kestrova::battle
