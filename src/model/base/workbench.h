#pragma once

#include "foundation/game/chest_quality.h"
#include "model/player/applicable_reward.h"

namespace kestrova::networking {
class ChestComponent;
}

namespace kestrova::model {

/// Opens the player's chests.
class Workbench {
public:
    Workbench(Player& player, networking::ChestComponent& component)
        : player_(player), component_(component) {}

    Event<const ApplicableRewards&> ChestOpened;
    Event<> ChestOpenFailed;  // raised if a new login has dropped the request

    void OpenChest(ChestQuality quality);

private:
    void OpenChest_Succeeded(ChestQuality quality, const CollectRewardOperationEventArgs& answer);

    Player& player_;
    networking::ChestComponent& component_;
    Connection lost_, answers_;
};

}  // namespace kestrova::model
