#include "configuration/document/client_config.h"
#include "foundation/game/chest_qualities.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;
using namespace configuration;

namespace {

/// How often the client reports play time. The time since its last report is lost when the game ends.
constexpr TimeSpan trackingInterval = TimeSpan::Seconds(15);
/// Less than a day, so that a player who comes a little earlier than yesterday finds new rewards.
constexpr TimeSpan renewalInterval = TimeSpan::Hours(20);

/// The reward that the client shows for this config.
PlayerReward RewardOf(const Call& call, const Ref<IIngameTimeRewardConfig>& config) {
    PlayerReward reward;
    if (const auto resource = config.As<IngameTimeResourceRewardConfig>()) {
        AddResource(reward, resource->ResourceType, resource->Count);
    } else if (const auto vip = config.As<IngameTimeVipSubscriptionRewardConfig>()) {
        for (const VipSubscriptionConfig& each : call.Rules.GetVipSubscriptionConfigs())
            if (each.Duration == vip->Duration) reward.VipSubscriptionId = each.Id;
    } else if (const auto chests = config.As<IngameTimeRegularCountableRewardConfig>()) {
        reward.Chests.assign(std::size_t(chests->Count), ChestQuality::Basic);
    }
    return reward;
}

/// Whether the player can collect the reward. The client's count of play time may be ahead by one tracking interval.
bool CanCollect(const IngameTimeProgressDTO& progress, const IngameTimeReward& reward) {
    return reward.TimeSpent <= progress.OverallTime + trackingInterval &&
           std::ranges::count(progress.CollectedRewardIds, reward.Id) == 0;
}

std::vector<IngameTimeReward> UncollectedRewards(const IngameTimeProgressDTO& progress) {
    std::vector<IngameTimeReward> rewards = progress.PossibleRewards;
    std::erase_if(rewards, [&](const IngameTimeReward& each) { return !CanCollect(progress, each); });
    return rewards;
}

}  // namespace

void CollectUnclaimedPlayTime(Call& call) {
    IngameTimeProgressDTO& progress = *call.Player.IngameTimeProgress;
    if (!IsDue(progress.RenewalTimer, call.Now)) return;
    const std::vector<IngameTimeReward> rewards = UncollectedRewards(progress);
    for (const IngameTimeReward& each : rewards) {
        call.Reward(each.Reward);
        progress.CollectedRewardIds.push_back(each.Id);
    }
    const auto isWorthALetter = [](const IngameTimeReward& each) {
        return !each.Reward.Chests.empty() || each.Reward.VipSubscriptionId;
    };
    if (std::ranges::any_of(rewards, isWorthALetter)) call.SendLetter("PlayTimeRewardsCollected");
}

void RenewPlayTime(Call& call) {
    IngameTimeProgressDTO& progress = *call.Player.IngameTimeProgress;
    // Don't start a new day while there are rewards to collect. If the player doesn't collect them, he gets them at the
    // next login, since only the answer to a login can tell him about them.
    if (IsDue(progress.RenewalTimer, call.Now) && UncollectedRewards(progress).empty())
        progress = {.RenewalTimer = StartedTimer(renewalInterval, call.Now)};
    progress.TrackingInterval = trackingInterval;  // older servers have stored a minute
    progress.PossibleRewards.clear();  // made again: the player's gold multiplier may have changed
    constexpr std::array minutes = {5, 15, 30, 60, 120};
    std::size_t number = 0;
    for (const auto& each : call.Visit.Realm.Document->IngameTimeRewardsPresentationConfig) {
        const int needed = minutes[std::min(number++, minutes.size() - 1)];
        const PlayerReward reward = RewardOf(call, each);
        if (each.Is(IngameTimeVipSubscriptionRewardConfig::Info()) && !reward.VipSubscriptionId)
            continue;  // the configuration has no kind of VIP subscription with this duration
        progress.PossibleRewards.push_back({.Id = each->IngameTimeRewardId,
                                            .TimeSpent = TimeSpan::Minutes(needed),
                                            .Reward = call.ApplyGoldMultiplier(reward)});
    }
}

namespace {

/// Counts the time since the last report or login, which is longer than the interval if frames or answers take long.
Ref<IngameTimeProgressDTO> Track(Call& call) {
    constexpr TimeSpan longest = TimeSpan::Minutes(1);  // a longer time means that the device was asleep
    call.Player.IngameTimeProgress->OverallTime +=
        std::clamp(call.Now - std::exchange(call.Profile.TrackedAt, call.Now), TimeSpan{}, longest);
    return call.Player.IngameTimeProgress;
}

Ref<IngameTimeProgressDTO> Synchronize(Call& call) { return call.Player.IngameTimeProgress; }

void Collect(Call& call, std::string id) {
    IngameTimeProgressDTO& progress = *call.Player.IngameTimeProgress;
    const auto reward = std::ranges::find(progress.PossibleRewards, id, &IngameTimeReward::Id);
    if (reward == progress.PossibleRewards.end() || !CanCollect(progress, *reward))
        throw Refusal(ApiErrorCode::CannotCollectIngameTimeReward);
    progress.CollectedRewardIds.push_back(id);
    call.Reward(reward->Reward);
}

const EndpointTable table = {
    Row("GET", "/api/ingameTime/track", Track),
    Row("GET", "/api/ingameTime/synchronize", Synchronize),
    Row("GET", "/api/ingameTime/rewards/{id}/collect", Collect),
};

}  // namespace

}  // namespace kestrova::local_server
