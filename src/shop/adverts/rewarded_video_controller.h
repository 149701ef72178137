#pragma once

#include "configuration/document/ad_config.h"
#include "foundation/event.h"
#include "foundation/game/ad_placement.h"
#include "platform/delayed_calls.h"

#include <optional>

namespace kestrova::model {
class Player;
}

namespace kestrova::shop {

configuration::AdRewardName ToAdRewardName(AdPlacement placement);

/// Loads rewarded videos in advance, shows them and claims the rewards from the game server.
class RewardedVideoController {
public:
    RewardedVideoController(model::Player& player, std::function<std::string()> serverName);

    bool CanShowVideoAd(AdPlacement placement) const;
    void ShowRewardVideo(AdPlacement placement, std::vector<int> arguments,
                         std::function<void(bool isRewarded)> onFinished);
    /// Shows a video without claiming a reward: the caller does that.
    void ShowVideo(AdPlacement placement, std::function<void(bool isWatched)> onClosed);

    static constexpr int ProviderType = 0;  // identifies the advertising provider to the server

private:
    void Load();
    void Adverts_NotLoaded();
    void Report(const char* result);
    void Close(bool isWatched);
    void CloseAfter(double seconds);
    void ClaimReward(AdPlacement placement, const std::vector<int>& arguments,
                     std::function<void(bool)> onFinished);
    void FinishClaim(bool isRewarded);

    model::Player& player_;
    std::function<std::string()> serverName_;
    std::string unit_;
    mutable std::optional<bool> loggedReady_;
    AdPlacement placement_{};
    std::string viewer_;                  // the id of the player to whom the last video was shown
    std::function<void(bool)> onClosed_;  // set while a video is shown
    /// Claims the reward of the last video. Empty once the video was reported as watched.
    std::function<void()> claimLate_;
    std::function<void(bool)> onClaimed_;  // set while a reward is being claimed
    int failedLoads_ = 0;
    platform::DelayedCalls later_;
    platform::DelayedCalls end_;  // of the shown video, if its end is not reported
    Connection adverts_, claim_;
};

}  // namespace kestrova::shop
