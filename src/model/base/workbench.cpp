#include "model/base/workbench.h"

#include "model/ask.h"
#include "model/player/income_analytics.h"
#include "model/player/player.h"
#include "networking/components/shop_component.h"

namespace kestrova::model {

void Workbench::OpenChest(ChestQuality quality) {
    const bool isSent = Ask(answers_, component_.OpenChest(quality),
                            [this, quality](const CollectRewardOperationEventArgs& answer) {
                                OpenChest_Succeeded(quality, answer);
                            });
    if (!isSent) return ChestOpenFailed.Raise();
    login_ += player_.Authorization.LoginSucceeded.Once([this] { ChestOpenFailed.Raise(); });
    player_.Inventory.TakeItem(quality);
}

void Workbench::OpenChest_Succeeded(ChestQuality quality, const CollectRewardOperationEventArgs& answer) {
    login_.Disconnect();
    ChestOpened.Raise(CreateApplicableRewards(player_, answer));
    PlayerReward sum;
    for (const PlayerReward& reward : answer.Rewards) AddReward(sum, reward);
    IncomeAnalytics::LogChestReward(player_, sum, EnumName(quality));
}

}  // namespace kestrova::model
