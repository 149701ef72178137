#include "shop/adverts/video_rewards.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "model/player/player.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::shop {

using namespace AnalyticLogger;
using configuration::AdRewardName;
using ui::Loc::GetFormattedTranslation;

static void Claim(model::AdRewards& rewards, AdRewardName reward, const std::vector<int>& arguments,
                  int provider) {
    switch (reward) {
        case AdRewardName::Resource:
            return rewards.RequestResourceReward(ResourceType(arguments.at(0)), arguments.at(1), provider);
        case AdRewardName::TrainSoldier: return rewards.RequestTrainSoldierReward(arguments.at(0), provider);
        case AdRewardName::HealSoldier: return rewards.RequestHealSoldierReward(arguments.at(0), provider);
        case AdRewardName::GenerateRookies: return rewards.RequestGenerateRookiesReward(provider);
        case AdRewardName::VipSubscription: return rewards.RequestVipSubscriptionReward(provider);
        case AdRewardName::BattleConsumable:
            return rewards.RequestBattleConsumableReward(BattleConsumableName(arguments.at(0)), provider);
        case AdRewardName::BattleBonus: return rewards.RequestBattleBonusReward(provider);
        case AdRewardName::GradeUpSoldier: return rewards.RequestGradeUpSoldierReward(provider);
        case AdRewardName::GradeUpSkill: return rewards.RequestGradeUpSkillReward(provider);
    }
}

static void ShowResource(const model::Player& player, ResourceType resource, int amount) {
    constexpr auto category = CurrencySourceCategory::Video;
    const char* hint = nullptr;
    switch (resource) {
        case ResourceType::Gold:
            amount = player.RevenueMultiplier.MultiplyGold(amount);
            hint = "GoldForAdHint";
            LogHardCurrency("AdRewardGold", amount, category, Screen::Unknown);
            break;
        case ResourceType::Cash:
            hint = "CashForAdHint";
            LogSoftCurrency("AdRewardCash", amount, category, Screen::Unknown);
            break;
        case ResourceType::SkillPoints:
            hint = "StarsForAdHint";
            LogStarCurrency("AdRewardStars", amount, category, Screen::Unknown);
            break;
        case ResourceType::SoldierXP:
            hint = "ExperienceForAdHint";
            LogExperienceCurrency("AdRewardSoldierExperience", amount, category, Screen::Unknown);
            break;
    }
    ui::UIHintController::ShowHint(GetFormattedTranslation("Hints", hint, amount));
    AudioController::PlayUISfx(AudioKeys::GetCollectResourceSFXKey(resource));
}

/// `soldier`: his data before the video has shortened the healing or the training.
static void LogSpeedUp(const model::SoldierData& soldier, AdRewardName reward) {
    const GameConfigProvider rules;
    if (reward == AdRewardName::TrainSoldier) {
        const model::Training& training = *soldier.Training;
        const TimeSpan whole = rules.GetTrainingTimeBase(training.CurrentTrainingLevel);
        LogTrooperTraining(training.NextTrainingLevel(), soldier.Class, training.ParametersDistribution,
                           TrooperTrainingEndType::speedup_ads,
                           int((whole - training.TimeRemaining()).TotalSeconds()), 0);
    } else {
        const model::Wound& wound = *soldier.Wound;
        LogTrooperHealing(soldier.Class, int(wound.Duration().TotalSeconds()),
                          int((wound.Duration() - wound.TimeRemaining()).TotalSeconds()), 0,
                          TrooperTrainingEndType::speedup_ads);
    }
}

static void ShowVip() {
    const std::string time = ToFormattedString(GameConfigProvider().GetVipSubscriptionRewardTime(),
                                               ui::TimeSpanStringFormat::ShortSingleTimeComponent);
    ui::UIHintController::ShowHint(GetFormattedTranslation("Hints", "VipForAdHint", time));
}

std::function<void()> ClaimVideoReward(model::Player& player, AdRewardName reward,
                                       const std::vector<int>& arguments, int provider) {
    Claim(player.AdRewards, reward, arguments, provider);
    switch (reward) {
        case AdRewardName::Resource:
            return [&player, arguments] {
                ShowResource(player, ResourceType(arguments.at(0)), arguments.at(1));
            };
        case AdRewardName::TrainSoldier:
        case AdRewardName::HealSoldier:
            if (const auto soldier = player.Army.GetSoldier(arguments.at(0)))
                return [before = soldier->Data(), reward] { LogSpeedUp(before, reward); };
            return [] {};
        case AdRewardName::VipSubscription: return ShowVip;
        default: return [] {};
    }
}

}  // namespace kestrova::shop
