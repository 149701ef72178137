#include "shop/adverts/rewarded_video_controller.h"

#include "analytics/analytic_events.h"
#include "configuration/app_configuration.h"
#include "foundation/logger.h"
#include "model/game_context.h"
#include "model/lost_request.h"
#include "model/player/player.h"
#include "platform/adverts.h"
#include "platform/platform.h"
#include "shop/adverts/video_rewards.h"
#include "ui/show/hints.h"
#include "ui/show/progress.h"
#include "ui/show/videos.h"
#include "ui/text/loc.h"

#include <cmath>

namespace kestrova::shop {

using configuration::AdRewardName;

static void Log(std::string_view line) { Logger::Log(line, DebugGroup::ADVERTISEMENT); }

AdRewardName ToAdRewardName(AdPlacement placement) {
    switch (placement) {
        case AdPlacement::TrainingSpeedUp: return AdRewardName::TrainSoldier;
        case AdPlacement::HealingSpeedUp: return AdRewardName::HealSoldier;
        case AdPlacement::RecruitsRefresh: return AdRewardName::GenerateRookies;
        case AdPlacement::VIPInShop: return AdRewardName::VipSubscription;
        case AdPlacement::InBattleConsumable: return AdRewardName::BattleConsumable;
        case AdPlacement::BattleRewardBonus: return AdRewardName::BattleBonus;
        case AdPlacement::GradeUpSoldier: return AdRewardName::GradeUpSoldier;
        case AdPlacement::GradeUpSkill: return AdRewardName::GradeUpSkill;
        default: return AdRewardName::Resource;
    }
}

RewardedVideoController::RewardedVideoController(model::Player& player,
                                                 std::function<std::string()> serverName)
    : player_(player), serverName_(std::move(serverName)) {
    const auto& settings = AppConfiguration::Get().Credentials.MaxSdkSettings;
    unit_ = settings.RewardAdUnitId;
    platform::IAdverts* const adverts = Platform::Get().Adverts.get();
    if (!adverts) return;  // there are no adverts in tests and on some platforms
    adverts_ = adverts->Initialized.Connect(this, &RewardedVideoController::Load);
    adverts_ += adverts->Loaded.Connect([this] { failedLoads_ = 0; });
    adverts_ += adverts->NotLoaded.Connect(this, &RewardedVideoController::Adverts_NotLoaded);
    adverts_ += adverts->NotShown.Connect([this](const std::string& why) {
        Log(Format("The video of {0} was not shown: {1}", unit_, why));
        Report("Failed");
        Load();
        Close(false);
        // After a battle, the player hasn't asked for a video.
        if (placement_ != AdPlacement::ForcedAdAfterBattle) ui::ShowHint("RewardedVideoNotAvailable");
    });
    adverts_ += adverts->Displayed.Connect(
        [this] { Log("Creating MaxSdk ads. OnRewardedAdDisplayedEvent obj = " + unit_); });
    adverts_ += adverts->Clicked.Connect(
        [this] { Log("Creating MaxSdk ads. OnRewardedAdClickedEvent obj = " + unit_); });
    adverts_ += adverts->Watched.Connect([this] {
        Log(Format("The video of {0} was watched and brings {1}.", unit_, ToAdRewardName(placement_)));
        Report("Finished");
        const auto claimLate = std::exchange(claimLate_, {});
        const bool isSamePlayer = viewer_ == player_.Id();  // false after a login to another account
        if (onClosed_) Close(isSamePlayer);
        else if (claimLate && isSamePlayer) claimLate();
    });
    adverts_ += adverts->Closed.Connect([this] {
        constexpr double patience = 2;  // seconds until Watched may follow
        Load();
        Log("Creating MaxSdk ads. OnRewardedAdDismissedEvent obj = " + unit_);
        Report("Skipped");  // also sent after "Finished", because the analytics have always counted it so
        CloseAfter(patience);
    });
    adverts_ += player.Authorization.LoginSucceeded.Connect(
        [this] { Log(Format("MaxSDK: SetUserId = {0}", player_.Id())); });
    Log("Creating MaxSdk ads.");
    adverts->Initialize({.Key = settings.SdkKey,
                         .HasConsent = settings.HasUserConsent,
                         .MayNotSell = settings.DoNotSell,
                         .IsForChildren = settings.IsAgeRestrictedUser});
}

void RewardedVideoController::Load() { Platform::Get().Adverts->Load(unit_); }

/// Loads the video again after 2, 4, 8 … seconds.
void RewardedVideoController::Adverts_NotLoaded() {
    later_.Call(std::exp2(++failedLoads_), [this] { Load(); });
}

void RewardedVideoController::Report(const char* result) {
    AnalyticLogger::LogVideoAdsWatch(EnumName(placement_), result);
}
void RewardedVideoController::Close(bool isWatched) {
    if (const auto onClosed = std::exchange(onClosed_, {})) onClosed(isWatched);
}

/// Ends the present video as not watched, unless its end is reported earlier. If the service reports afterwards that it
/// was watched, the player still gets the reward.
void RewardedVideoController::CloseAfter(double seconds) {
    end_.Call(seconds, [this] { Close(false); });
}

bool RewardedVideoController::CanShowVideoAd(AdPlacement placement) const {
    const auto& adverts = Platform::Get().Adverts;
    const bool isReady = adverts && adverts->IsReady(unit_);
    if (std::exchange(loggedReady_, isReady) != isReady)  // logs changes only: screens ask in every frame
        Log(Format("Is any video available: {0}, sorted video ads providers count : {1}.", isReady,
                   adverts ? 1 : 0));
    return isReady && player_.AdRewards.CanReceiveAdReward(ToAdRewardName(placement));
}

void RewardedVideoController::ShowVideo(AdPlacement placement, std::function<void(bool)> onClosed) {
    Log("MaxSDK: Show video");
    const auto& adverts = Platform::Get().Adverts;
    if (onClosed_ || !adverts || !adverts->IsReady(unit_)) {
        Logger::LogError("Try to show video before it has been loaded", DebugGroup::ADVERTISEMENT);
        return onClosed(false);
    }
    constexpr double patience = 90;  // seconds, longer than most videos. Some services report nothing.
    Log("Shows the video ad.");
    placement_ = placement;
    end_.Clear();
    viewer_ = player_.Id();
    // Blocks input while the video is shown. Otherwise the player could send another request meanwhile, and its answer
    // could be mistaken for the video's reward.
    onClosed_ = [covered = ui::BlockInput(), onClosed = std::move(onClosed)](bool isWatched) {
        onClosed(isWatched);
    };
    claimLate_ = {};
    CloseAfter(patience);
    adverts->Show(unit_, EnumName(placement),
                  Format("{0};{1};{2}", viewer_, int(ToAdRewardName(placement)), serverName_()));
}

void RewardedVideoController::ShowRewardVideo(AdPlacement placement, std::vector<int> arguments,
                                              std::function<void(bool)> onFinished) {
    ShowVideo(placement, [this, placement, arguments, onFinished = std::move(onFinished)](bool isWatched) {
        if (isWatched) ClaimReward(placement, arguments, onFinished);
        else if (onFinished) onFinished(false);
    });
    if (onClosed_) claimLate_ = [this, placement, arguments] { ClaimReward(placement, arguments, {}); };
}

void RewardedVideoController::ClaimReward(AdPlacement placement, const std::vector<int>& arguments,
                                          std::function<void(bool)> onFinished) {
    Log("Execute video ad watching flow.");
    onClaimed_ = std::move(onFinished);
    const auto show = ClaimVideoReward(player_, ToAdRewardName(placement), arguments, ProviderType);
    claim_ = player_.AdRewards.AdWatchingRewardReceived.Connect([this, show] {
        Log("Video ad watching reward received.");
        show();
        FinishClaim(true);
    });
    claim_ += model::WhenRequestLost(player_, [this] {
        Log("Video ad watching flow reward receiving is failed.");
        FinishClaim(false);
    });
    ui::BlockInputUntilAnswer();
}

void RewardedVideoController::FinishClaim(bool isRewarded) {
    claim_.Disconnect();
    Log(isRewarded ? "Video ad watching flow execution succeeded."
                   : "Video ad watching flow execution failed.");
    if (const auto onClaimed = std::exchange(onClaimed_, {})) onClaimed(isRewarded);
}

}  // namespace kestrova::shop

namespace kestrova::ui {

using shop::RewardedVideoController;

bool CanShowVideoAd(AdPlacement placement) {
    const auto* const videos = GameContext::Find<RewardedVideoController>();
    return videos && videos->CanShowVideoAd(placement);
}

void ShowRewardVideo(AdPlacement placement, std::vector<int> arguments,
                     std::function<void(bool)> onFinished) {
    const bool hasTickets = model::ThePlayer().AdRewards.HasAvailableAdRewardTickets();
    if (!hasTickets || !CanShowVideoAd(placement)) {
        ShowHint(hasTickets ? "RewardedVideoNotAvailable" : "BattlesRequiredAdHint");
        if (onFinished) onFinished(false);
        return;
    }
    GameContext::Get<RewardedVideoController>().ShowRewardVideo(placement, std::move(arguments),
                                                                std::move(onFinished));
}

}  // namespace kestrova::ui
