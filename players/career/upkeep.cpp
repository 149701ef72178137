#include "players/career/upkeep.h"

#include "local_server/soldiers.h"
#include "players/career/cards.h"

namespace kestrova::career {

using namespace networking;

static void CollectFreeChests(Account& me) {
    for (const Ref<ChestProviderDTO>& each : me.Player->ChestProgress->ChestProviders)
        if (const auto free = each.As<LimitedFreeChestProviderDTO>()) {
            const auto daily = each.As<DailyLimitedFreeChestProviderDTO>();
            if (free->LastFreeCollectedAt + me.Rules.GetLimitedFreeChestPaidTimeout(each->Id) <= me.Now &&
                (!daily || daily->FreeCollectedToday < me.Rules.GetDailyLimitForFreeChest(each->Id)))
                me.Try("POST", "/api/chests/supply/" + each->Id);
        }
}

/// Buys expensive chests if there is much gold, then opens all chests.
static void OpenChests(Account& me) {
    if (me.Player->Money->Real >= 300) me.TryAndReload("POST", "/api/chests/supply/WeeklyEliteChest");
    while (me.Player->Money->Real >= 500 && me.TryAndReload("POST", "/api/chests/supply/FiveGoldChests")) {}
    for (const Ref<InventorySlotItemDTO>& each : me.Player->Inventory->SlotItems)
        if (const auto chests = each.As<ChestSlotItemDTO>())
            for (int count = chests->ItemsCount; count > 0; --count)
                me.Try("POST", Format("/api/chests/open/{0}", int(chests->ChestQuality)));
}

void Collect(Account& me) {
    me.Try("PUT", "/api/players/strongbox/clean");
    me.Try("PUT", "/api/notifications/collectAll");
    me.Try("PUT", "/api/battles/campaign/stagereward/collect");
    for (const IngameTimeReward& each : me.Player->IngameTimeProgress->PossibleRewards)
        if (each.TimeSpent <= me.Player->IngameTimeProgress->OverallTime)
            me.Try("GET", "/api/ingameTime/rewards/" + each.Id + "/collect");
    for (const Ref<VipCampaignDTO>& campaign : me.Player->VipCampaignProgress->VipCampaigns)
        for (const Ref<VipCampaignStageDTO>& stage : campaign->Stages)
            if (!stage->Missions.empty() && !stage->IsRewardCollected)
                me.Try("PUT", "/api/battles/vipcampaign/" + campaign->Id + "/collect/" + stage->Id);
    CollectFreeChests(me);
    me.ReloadProfile();
    OpenChests(me);
    me.ReloadProfile();
}

void Heal(Account& me) {
    for (const Ref<SoldierDTO>& each : me.Army()) {
        if (each->Status != SoldierStatus::Healing) continue;
        const TimeSpan left = each->Wound->Timer->RemainingTime(me.Now);
        if (me.Rules.GetTimerPriceToComplete(left).GetMoneyPrice().Real <= me.Player->Money->Real / 30)
            me.TryAndReload("PUT", Format("/api/soldiers/{0}/healing/complete", each->Id));
    }
}

/// Recruits the best recruit who costs no gold, which is saved for promotions. If all beds are taken, he replaces the weakest
/// soldier, but only if he is much better and costs little of the cash, because he comes untrained.
static void Recruit(Account& me) {
    using enum RoomImprovementName;
    const auto experience = [](const Ref<Rookie>& each) {
        return each->InitialProfile.InitialStats.Experience;
    };
    for (int tries = 0; tries < 3; ++tries) {
        auto rookies = me.Player->RecruitingField->Rookies;
        std::erase_if(rookies, [](const Ref<Rookie>& each) {
            return each->InitialProfile.InitialStats.Grade > SoldierGrade::Uncommon;
        });
        if (rookies.empty()) return;
        const Ref<Rookie> best = *std::ranges::max_element(rookies, {}, experience);
        const auto army = me.Army();
        if (int(army.size()) >= me.Improvement(LivingSpace, RoomImprovementParameterName::Capacity)) {
            const Ref<SoldierDTO> worst =
                *std::ranges::min_element(army, {}, [](const auto& each) { return each->Level; });
            const int level = me.Rules.GetLevel(experience(best));
            const int dayIncome = 24 * me.Improvement(StrongBox, RoomImprovementParameterName::SpeedFactor);
            const Money price =
                me.Rules.GetSoldierRecruitPrice(best->InitialProfile.InitialStats.Grade, level, 0, dayIncome);
            if (worst->Level + 3 > level || 4 * price.Virtual > me.Player->Money->Virtual ||
                worst->Status != SoldierStatus::Ready)
                return;
            me.TryAndReload("POST", Format("/api/army/soldiers/{0}/sell", worst->Id));
        }
        if (!me.TryAndReload("POST", Format("/api/army/recruit/{0}", best->Index))) return;
    }
}

void ChooseSquad(Account& me) {
    const auto army = me.Army();
    const std::size_t size = me.Squad().size();
    bool hasChanged = false;
    const auto set = [&](std::size_t from, std::size_t to, bool isFighter) {
        for (std::size_t i = from; i < to; ++i)
            if (army[i]->IsFighter != isFighter) {
                me.SetFighter(army[i]->Id, isFighter);
                hasChanged = true;
            }
    };
    set(size, army.size(), false);  // frees places in the squad
    set(0, size, true);
    if (hasChanged) me.ReloadProfile();
}

/// Buys the cheapest improvement as long as there is enough cash.
static void Improve(Account& me) {
    for (bool isDone = true; isDone;)
        isDone = std::ranges::any_of(me.ImprovementsLeft(), [&](const auto& each) {
            return each.first <= me.Player->Money->Virtual &&
                   me.TryAndReload("PUT", Format("/api/players/improvements/{0}/upgrade", int(each.second)));
        });
}

/// Buys levels for the weakest soldiers of the squad first, and the next grade for soldiers at their grade's last
/// level.
static void Promote(Account& me) {
    const auto path = [](const Ref<SoldierDTO>& each) { return Format("/api/army/soldiers/{0}", each->Id); };
    const auto isAtItsEnd = [&](const Ref<SoldierDTO>& each) {
        return each->Level >= me.Rules.GetMaxLevelForGrade(each->Grade);
    };
    for (bool isDone = true; isDone;) {
        auto squad = me.Squad();
        std::ranges::stable_sort(squad, {}, [](const auto& each) { return each->Level; });
        isDone = std::ranges::any_of(squad, [&](const Ref<SoldierDTO>& each) {
            return !isAtItsEnd(each) &&
                   me.Rules.GetExperience(each->Level + 1) - each->Experience <= me.Player->SoldierXP &&
                   me.TryAndReload("POST", path(each) + "/levelup");
        });
    }
    for (const Ref<SoldierDTO>& each : me.Army())
        if (!isAtItsEnd(each)) continue;
        else if (10 * me.Rules.GetGradeUpPrice(each->Grade).Real > me.Player->Money->Real ||
                 // A cheap promotion is paid with gold instead of waiting.
                 !me.TryAndReload("POST", path(each) + "/gradeup"))
            me.Try("POST", path(each) + "/gradeup/start");
    me.ReloadProfile();
}

void CareForArmy(Account& me, bool improves) {
    Heal(me);
    Recruit(me);
    ChooseSquad(me);
    if (!improves) return;
    Improve(me);
    Promote(me);
    for (const Ref<SoldierDTO>& each : me.Army())
        if (each->IsFighter) CareForCards(me, each->Id);
}

void Train(Account& me, TimeSpan untilNext) {
    for (const Ref<SoldierDTO>& each : me.Army()) {
        const int number = each->Training->Number + 1;
        if (each->Status != SoldierStatus::Ready || number > me.Rules.GetMaxTrainingNumber(each->Level) ||
            me.Rules.GetTrainingTimeBase(number) > untilNext)
            continue;
        const auto raises = local_server::SpreadTraining(me.Rules.GetTrainingPointAvailable(number));
        if (!me.TryAndReload("PUT", Format("/api/soldiers/{0}/training/start", each->Id), ToJson(raises)))
            return;
    }
}

}  // namespace kestrova::career
