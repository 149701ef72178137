#include "model/shop/ingame_time_tracking.h"

#include "analytics/analytic_events.h"
#include "engine/clock.h"
#include "foundation/errors.h"
#include "foundation/game/reward_utils.h"
#include "foundation/logger.h"
#include "model/ask.h"
#include "model/features/feature_state_receiver.h"
#include "model/player/player.h"
#include "networking/components/shop_component.h"

#include <algorithm>

namespace kestrova::model {

static bool IsAvailable(const Player& player) {
    constexpr int anySession = 0;
    return player.Campaign.IsInitialized() &&
           FeatureStateReceiver(player, anySession).GetIngameTimeRewardsState() == FeatureState::Available;
}

IngameTimeTracking::IngameTimeTracking(Player& player, IMetronome& metronome,
                                       networking::IngameTimeTrackingComponent& component)
    : player_(player), metronome_(metronome), component_(component) {
    links_ = metronome_.Tick.Connect([this, lastTick = GameClock().RealNow]() mutable {
        // Measure real seconds: game time runs faster in fast forward, and slower if frames take long.
        const TimeSpan passed = TimeSpan::FromSeconds(GameClock().RealNow - lastTick);
        lastTick = GameClock().RealNow;
        if (report_ || !isInitialized_ || !IsAvailable(player_)) return;
        // Count at most one interval, because the server doesn't add the whole length of a pause of the device.
        data_.OverallTime = std::min(data_.OverallTime + passed, lastTimeTrack_ + data_.TrackingInterval);
        Metronome_Tick();
    });
    // A new multiplier changes the gold in the rewards, so load them again.
    links_ += player_.RevenueMultiplier.Updated.Connect([this] { Synchronize(); });
}

void IngameTimeTracking::Synchronize() {
    Ask(answers_, component_.SynchronizeIngameTimeProgress(),
        [this](const IngameTimeProgressData& answer) { Initialize(answer); });
}

void IngameTimeTracking::Initialize(const IngameTimeProgressData& data) {
    renewal_ = std::make_shared<CountdownTimer>(data.RenewalTimer);
    // Remove a timer that is over or not started, because it would cause a request at every tick.
    if (!renewal_->IsInProgress()) renewal_ = nullptr;
    completed_ = renewal_ ? renewal_->ProcessCompleted.Connect([this] { Synchronize(); }) : Connection();
    isInitialized_ = true;
    UpdateData(data);
}

/// Applies the server's data. They don't contain the play time since the last report, so it is added to them.
void IngameTimeTracking::UpdateData(const IngameTimeProgressData& data) {
    const TimeSpan unreported = data_.OverallTime - lastTimeTrack_;
    data_ = data;
    pending_.ApplyTo(data_);
    lastTimeTrack_ = data_.OverallTime;
    data_.OverallTime += unreported;
    std::ranges::stable_sort(data_.PossibleRewards, {}, &IngameTimeReward::TimeSpent);
    RewardsUpdated.Raise();
}

void IngameTimeTracking::Metronome_Tick() {
    if (data_.OverallTime - lastTimeTrack_ < data_.TrackingInterval) return;
    const TimeSpan reported = data_.OverallTime - std::exchange(lastTimeTrack_, data_.OverallTime);
    const auto log = [this](std::string_view when) {
        Logger::Log(Format("Track ingame time. Igame overall time {0} : {1}.", when, data_.OverallTime),
                    DebugGroup::CONTROLLERS);
    };
    // Send only one report at a time, because without a connection they would fill the request queue.
    report_ = Ask(answers_, component_.TrackIngameTime(), [this, log](const IngameTimeProgressData& answer) {
        UpdateData(answer);
        log("after handle respons from server");
    });
    pending_.ReapplyUntil(report_,
                          [reported](IngameTimeProgressData& told) { told.OverallTime += reported; });
    log("before request to server");
}

const IngameTimeReward& IngameTimeTracking::GetReward(const std::string& id) const {
    const auto found = std::ranges::find(data_.PossibleRewards, id, &IngameTimeReward::Id);
    if (found == data_.PossibleRewards.end())
        throw ArgumentError("There is no reward for playing with id " + id + ".");
    return *found;
}
bool IngameTimeTracking::IsCollected(const std::string& rewardId) const {
    return std::ranges::find(data_.CollectedRewards, rewardId) != data_.CollectedRewards.end();
}
bool IngameTimeTracking::CanCollect(const std::string& rewardId) const {
    return GetReward(rewardId).TimeSpent <= data_.OverallTime && !IsCollected(rewardId);
}
TimeSpan IngameTimeTracking::NextRewardTimeRemaining() const {
    for (const IngameTimeReward& reward : data_.PossibleRewards)
        if (reward.TimeSpent > data_.OverallTime) return reward.TimeSpent - data_.OverallTime;
    return {};
}

void IngameTimeTracking::Apply(const PlayerReward& reward, const Pending& order) {
    player_.Resources.Add(ResourcesOf(reward), order);
    for (const ChestQuality chest : EnumValues<ChestQuality>())
        if (const auto count = std::ranges::count(reward.Chests, chest))
            player_.Inventory.PutItem(chest, order, int(count));
    if (HasVipSubscription(reward))
        player_.SetAndUpdateVipSubscriptionFromReward(*reward.VipSubscriptionId, order);
}

void IngameTimeTracking::CollectIngameTimeReward(const std::string& rewardId) {
    if (IsCollected(rewardId)) return;
    const IngameTimeReward reward = GetReward(rewardId);
    const Pending order = Ask(component_.CollectIngameTimeReward(rewardId));
    if (!order) return;
    pending_.Apply(data_, order, [rewardId](IngameTimeProgressData& progress) {
        progress.CollectedRewards.push_back(rewardId);
    });
    Apply(reward.Reward, order);
    RewardsUpdated.Raise();
    LogCollected(reward);
}

void IngameTimeTracking::LogCollected(const IngameTimeReward& reward) const {
    using namespace AnalyticLogger;
    const PlayerReward& content = reward.Reward;
    const auto log = [&](IngameTimeRewardName name, int value) {
        LogCollectIngameTimeReward(int(reward.TimeSpent.TotalMinutes()), name, value);
    };
    if (!content.Chests.empty()) return log(IngameTimeRewardName::chest, int(content.Chests.size()));
    if (HasVipSubscription(content)) return log(IngameTimeRewardName::bonus, 1);
    if (content.SoldierXP > 0) return log(IngameTimeRewardName::experience, content.SoldierXP);
    if (content.SkillPoints > 0) {
        LogStarsIncome(StarsIncomeType::IngameTimeReward, content.SkillPoints);
        return log(IngameTimeRewardName::stars, content.SkillPoints);
    }
    if (const int gold = content.Money.Real; gold > 0) {
        LogCoinsIncome(CoinsIncomeType::IngameTimeReward, gold);
        return log(IngameTimeRewardName::hard_currency, gold);
    }
    if (const int cash = content.Money.Virtual; cash > 0) {
        LogCashIncome(CashIncomeType::IngameTimeReward, cash, player_.StrongBox.GetCashInGold(cash));
        return log(IngameTimeRewardName::soft, cash);
    }
    Logger::LogError("Cant log player reward to analytics system. Cant recognize new reward name.");
}

}  // namespace kestrova::model
