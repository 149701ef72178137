#include "shop/chests/chest_cards_sequence.h"

#include "foundation/collections.h"

namespace kestrova::shop {

namespace {

bool AreSameCards(const std::vector<SkillData>& a, const std::vector<SkillData>& b) {
    if (a.empty() || b.empty()) return a.empty() == b.empty();
    return a[0].Name == b[0].Name && a[0].Grade == b[0].Grade && a[0].Value == b[0].Value;
}

/// Whether both rewards look alike on the strip. Soldier experience isn't compared.
bool IsSame(const PlayerReward& a, const PlayerReward& b) {
    return a.Money == b.Money && a.SkillPoints == b.SkillPoints &&
           a.VipSubscriptionId.value_or("") == b.VipSubscriptionId.value_or("") &&
           std::ranges::equal(a.Skills, b.Skills, AreSameCards);
}

/// The highest grade of all skill cards. Empty if there are none.
std::optional<SkillGrade> RarestIn(const std::vector<PlayerReward>& rewards) {
    std::optional<SkillGrade> rarest;
    for (const PlayerReward& reward : rewards)
        for (const auto& group : reward.Skills)
            for (const SkillData& skill : group)
                if (!rarest || skill.Grade > *rarest) rarest = skill.Grade;
    return rarest;
}
auto BeginsWith(SkillGrade grade) {
    return [grade](const PlayerReward& reward) {
        return !reward.Skills.empty() && !reward.Skills[0].empty() && reward.Skills[0][0].Grade == grade;
    };
}

std::uint32_t SeedOf(ChestQuality quality) {
    std::uint32_t seed = 2166136261;  // FNV-1a hash: equal on every device
    for (const char letter : EnumName(quality)) seed = (seed ^ std::uint8_t(letter)) * 16777619;
    return seed;
}

}  // namespace

ChestSequenceData ChestCardsSequenceProvider::GetChestSequenceData(ChestQuality quality,
                                                                   const std::vector<PlayerReward>& drops) {
    if (!cache_.contains(quality)) cache_[quality] = Shuffle(possible_(quality), Random);
    ChestSequenceData data{.PossibleRewards = cache_[quality]};
    kestrova::Random order(SeedOf(quality));  // the same drops always come in the same order
    std::vector<PlayerReward> shown = Shuffle(drops, order);

    const auto rarestDrop = RarestIn(shown), rarestPossible = RarestIn(data.PossibleRewards);
    if (rarestDrop && rarestDrop == rarestPossible) {
        constexpr std::pair<float, int> places[] = {{0.03f, 35}, {0.8f, 30}, {0.97f, 35}};
        const std::vector weighted(std::begin(places), std::end(places));
        data.LastCardPointerValue =
            SelectWeightedRandom(weighted, [](const auto& each) { return each.second; }, Random)->first;
        const auto best = std::ranges::find_if(shown, BeginsWith(*rarestDrop));
        if (best != shown.end()) std::rotate(best, best + 1, shown.end());
    } else if (rarestDrop && rarestPossible && Random.CheckChance(0.5)) {
        PlaceNearRarest(data, shown.back(), *rarestPossible);
    } else if (rarestDrop) data.LastCardPointerValue = Random.Range(0.1f, 0.9f);

    for (const PlayerReward& drop : shown) {
        const int place =
            FindIndex(data.PossibleRewards, [&](const PlayerReward& each) { return IsSame(each, drop); });
        data.DropRewards.push_back(place >= 0 ? place : int(data.PossibleRewards.size()));
        if (place < 0) data.PossibleRewards.push_back(drop);  // this reward is missing in the configuration
    }
    return data;
}

/// Moves the last reward beside a card of the highest grade, and stops the pointer near the edge between the two.
void ChestCardsSequenceProvider::PlaceNearRarest(ChestSequenceData& data, const PlayerReward& last,
                                                 SkillGrade rarest) {
    std::vector<PlayerReward>& strip = data.PossibleRewards;
    const int place = FindIndex(strip, [&](const PlayerReward& each) { return IsSame(each, last); });
    if (place < 0) return;
    const PlayerReward card = strip[std::size_t(place)];
    strip.erase(strip.begin() + place);
    const auto best = std::ranges::find_if(strip.rbegin(), strip.rend(), BeginsWith(rarest));
    const bool isBefore = Random.CheckChance(0.5), isFar = Random.CheckChance(0.5);
    strip.insert(isBefore && best != strip.rend() ? best.base() - 1 : best.base(), card);
    data.LastCardPointerValue = isBefore ? (isFar ? 0.15f : 0.03f) : (isFar ? 0.85f : 0.97f);
}

}  // namespace kestrova::shop
