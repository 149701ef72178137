#include "model/base/workbench.h"

#include "analytics/analytic_events.h"
#include "model/ask.h"
#include "model/lost_request.h"
#include "model/player/income_analytics.h"
#include "model/player/player.h"
#include "networking/components/shop_component.h"

namespace kestrova::model {

void Workbench::OpenChest(ChestQuality quality) {
    const Pending order = Ask(answers_, component_.OpenChest(quality),
                              [this, quality](const CollectRewardOperationEventArgs& answer) {
                                  OpenChest_Succeeded(quality, answer);
                              });
    if (!order) return ChestOpenFailed.Raise();
    lost_ = WhenRequestLost(player_, [this] { ChestOpenFailed.Raise(); });
    player_.Inventory.TakeItem(quality, order);
}

void Workbench::OpenChest_Succeeded(ChestQuality quality, const CollectRewardOperationEventArgs& answer) {
    lost_.Disconnect();
    const ApplicableRewards contents = CreateApplicableRewards(player_, answer);
    player_.Resources.SetResources(answer);
    std::vector<PlayerReward> rewards;
    for (const auto& each : contents) rewards.push_back(each->Value);
    AnalyticLogger::LogChestOpened(quality, rewards);
    ChestOpened.Raise(contents);
    for (const auto& each : contents)
        // Apply it now, because no listener has kept it for an animation
        if (each.use_count() == 1) each->Apply();
    PlayerReward sum;
    for (const PlayerReward& reward : answer.Rewards) AddReward(sum, reward);
    IncomeAnalytics::LogChestReward(player_, sum, EnumName(quality));
}

}  // namespace kestrova::model
