#include "ui/notifications/notification_plan.h"

#include "configuration/document/social_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/random.h"
#include "model/army/army_news.h"
#include "model/features/feature_state_receiver.h"
#include "model/player/player.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::ui {

REGISTER_RECORD(Notification)

using configuration::NotificationType;
using model::Player;

static std::string GetNotificationMessage(const std::string& key) {
    return Loc::GetTranslation("Notifications", key);
}

static std::string GetNotificationMessage(NotificationType type) {
    static Random random;
    const auto& keys = GameConfigProvider().GetNotificationMessages(type);
    return GetNotificationMessage(keys.at(std::size_t(random.Range(0, int(keys.size())))));
}

/// A reminder to play again, at 7 pm local time, `day` days after today.
static Notification Remind(int day, NotificationType type, ShotPushId id, DateTime now) {
    const DateTime local = now.ToLocal(), evening = local.Date() + TimeSpan::Hours(24 * day + 19);
    TimeSpan wait = evening - local;
    // Corrects the time if daylight saving time begins or ends until then.
    wait += evening - (now + wait).ToLocal();
    return {.Message = GetNotificationMessage(type),
            .TimeFromNow = wait,
            .ScheduledTime = now + wait,
            .Channel = NotificationsChannel::Channel2,
            .PushId = id};
}

// These functions return the time until an event of which the player is notified. Zero: no notification.

static TimeSpan UntilRecruits(const Player& player) {
    const auto& timer = player.RecruitmentField.RookiesGenerationTimer();
    const bool isOpen =
        model::FeatureStateReceiver().GetRecruitSoldiersState() == model::FeatureState::Available;
    return timer && isOpen ? timer->TimeRemaining() : TimeSpan();
}

static TimeSpan UntilFarm(const Player& player) {
    constexpr int few = 2;
    // The countdown also runs before these missions are unlocked.
    const auto& timer = player.Farm.UpcomingMissionCountdown();
    const bool isOpen =
        GameConfigProvider().IsMissionTypeUnlocked(MissionType::Farm, player.Campaign.CurrentMissionIndex());
    return timer && isOpen && player.Farm.ReadyMissionsCount() <= few ? timer->TimeRemaining() : TimeSpan();
}

/// Zero if several bosses are coming, because the text speaks of only one.
static TimeSpan UntilBoss(const Player& player) {
    const auto& upcoming = player.DailyBossProgress.UpcomingDailyBosses();
    return upcoming.size() == 1 ? upcoming[0]->TimeRemaining() : TimeSpan();
}

static TimeSpan UntilFullStrongBox(const Player& player) {
    const model::StrongBox& box = player.StrongBox;
    const double missing = box.Capacity() - box.CurrentCashAmount();
    if (missing <= 0 || box.DayIncomeCash() <= 0) return {};
    return TimeSpan::FromSeconds(missing / box.DayIncomeCash() * TimeSpan::Days(1).TotalSeconds());
}

/// The time until the timers of all soldiers in this state have ended, e.g. until all are healed.
template <class GetTimer>
static TimeSpan UntilAll(const Player& player, SoldierState state, GetTimer timerOf) {
    TimeSpan longest;
    for (const auto& each : player.Army.Soldiers())
        if (each->State() == state) longest = std::max(longest, timerOf(each->Data())->TimeRemaining());
    return longest;
}

static TimeSpan UntilHealed(const Player& player) {
    return UntilAll(player, SoldierState::Healing, [](const auto& soldier) { return soldier.Wound; });
}

static TimeSpan UntilTrained(const Player& player) {
    return UntilAll(player, SoldierState::Training, [](const auto& soldier) { return soldier.Training; });
}

struct Kind {
    ShotPushId Id;
    NotificationsChannel Channel;
    const char* Key;
    TimeSpan (*Wait)(const Player&);
};

constexpr Kind kinds[] = {
    {ShotPushId::NewRecruits, NotificationsChannel::Channel2, "PushNewRecruitsAvailable", UntilRecruits},
    {ShotPushId::Farm, NotificationsChannel::Channel1, "PushFarmMissionsAvailable", UntilFarm},
    {ShotPushId::Boss, NotificationsChannel::Channel2, "PushNewBossAvailable", UntilBoss},
    {ShotPushId::CashMachineFull, NotificationsChannel::Channel2, "PushCashMachineFull", UntilFullStrongBox},
    {ShotPushId::AllTroopersHealed, NotificationsChannel::Channel1, "PushAllTroopersHealed", UntilHealed},
    {ShotPushId::TrainingsFinished, NotificationsChannel::Channel1, "PushTrainingsFinished", UntilTrained}};

static void AddEvolution(Notifications& all, const Player& player, DateTime now) {
    const auto& evolution = player.Army.Evolution();
    if (!evolution || !evolution->IsActive()) return;
    Notification message{.CanSkip = true,
                         .TimeFromNow = evolution->TimeRemaining(),
                         .ScheduledTime = now + evolution->TimeRemaining(),
                         .Channel = NotificationsChannel::Channel2};
    if (const auto grade = std::dynamic_pointer_cast<const model::SoldierGradeEvolution>(evolution)) {
        const auto soldier = player.Army.GetSoldier(grade->EvolvingSoldierId);
        if (!soldier) return;
        message.PushId = ShotPushId::UpgradeTrooperCompleted;
        message.Message = Loc::GetFormattedTranslation("Notifications", "PushUpgradeTrooperCompleted",
                                                       ToText(soldier->Data().FullName));
    } else if (const auto skill = model::ArmyNews::GetEvolvingSkill(player.Army)) {
        message.PushId = ShotPushId::UpgradeSkillCompleted;
        message.Message = Loc::GetFormattedTranslation("Notifications", "PushUpgradeSkillCompleted",
                                                       GetSkillName(skill->Name()));
    } else return;
    all.push_back(message);
}

Notifications GetStaticNotifications(const Player* player, DateTime now) {
    Notifications all{Remind(1, NotificationType::ComeBack1Day, ShotPushId::Day1, now),
                      Remind(3, NotificationType::ComeBack3Day, ShotPushId::Day3, now),
                      Remind(7, NotificationType::ComeBack7Day, ShotPushId::Day7, now),
                      Remind(14, NotificationType::ComeBack14Day, ShotPushId::Day14, now)};
    if (!player || !player->IsLoggedIn()) return all;
    for (const Kind& each : kinds) {
        const TimeSpan wait = each.Wait(*player);
        all.push_back({.Message = GetNotificationMessage(each.Key),
                       .CanSkip = true,
                       .TimeFromNow = wait,
                       .ScheduledTime = now + wait,
                       .Channel = each.Channel,
                       .PushId = each.Id});
    }
    AddEvolution(all, *player, now);
    std::erase_if(all, [](const Notification& each) { return each.TimeFromNow < TimeSpan::Minutes(1); });
    return all;
}

Notifications AdjustNotificationsQueue(const Notifications& all, DateTime now) {
    const GameConfigProvider rules;
    Notifications kept, skippable;
    for (const Notification& each : all) (each.CanSkip ? skippable : kept).push_back(each);
    std::ranges::stable_sort(skippable, {}, &Notification::TimeFromNow);
    TimeSpan next;  // earliest time for the next notification: the last one and the minimum interval
    for (const Notification& each : skippable) {
        const int hour = (now + each.TimeFromNow).ToLocal().Split().Hour;
        const bool isNight =
            hour >= rules.GetNotificationsSilentStartHour() || hour <= rules.GetNotificationsSilentEndHour();
        if (isNight || each.TimeFromNow < next) continue;
        kept.push_back(each);
        next = each.TimeFromNow + rules.GetMinimalNotificationInterval();
    }
    return kept;
}

}  // namespace kestrova::ui
