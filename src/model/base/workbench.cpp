#include "model/base/workbench.h"

#include "model/ask.h"
#include "model/lost_request.h"
#include "model/player/income_analytics.h"
#include "model/player/player.h"
#include "networking/components/shop_component.h"

namespace kestrova::model {

void Workbench::OpenChest(ChestQuality quality) {
    const bool isSent = Ask(
        answers_, component_.OpenChest(quality),
        [this, quality, told = player_.Inventory.Revision()](const CollectRewardOperationEventArgs& answer) {
            // What came meanwhile, a purchase perhaps, is from before: there it is again.
            if (player_.Inventory.Revision() != told) player_.Inventory.TakeItem(quality);
            OpenChest_Succeeded(quality, answer);
        });
    if (!isSent) return ChestOpenFailed.Raise();
    lost_ = WhenLost(player_, [this] { ChestOpenFailed.Raise(); });
    player_.Inventory.TakeItem(quality);
}

void Workbench::OpenChest_Succeeded(ChestQuality quality, const CollectRewardOperationEventArgs& answer) {
    lost_.Disconnect();
    ChestOpened.Raise(CreateApplicableRewards(player_, answer));
    PlayerReward sum;
    for (const PlayerReward& reward : answer.Rewards) AddReward(sum, reward);
    IncomeAnalytics::LogChestReward(player_, sum, EnumName(quality));
}

}  // namespace kestrova::model
