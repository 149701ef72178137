#include "players/career/person.h"

#include "foundation/constants.h"
#include "networking/dto/inbox_dto.h"
#include "players/career/upkeep.h"

namespace kestrova::career {

using namespace networking;

Person::Person(local_server::Server& server, DateTime& now, const Ref<configuration::ClientConfig>& document,
               const Habit& habit, int number)
    : habit_(habit),
      me_(server, now, document, habit.Name + std::to_string(number)),
      diary_(Format("{0} {1}", habit.Name, number), now) {
    for (const auto& lesson : me_.Rules.GetTutorialConfig())
        me_.Try("PUT", "/api/players/tutorial/updateprogress/" + lesson.Name);
}

void Person::Play(int day) {
    const DateTime morning = me_.Now.Date();
    for (const auto& [when, product] : habit_.Purchases)
        if (when == day) Buy(product);
    const bool isAway = (day - 1) % habit_.Every > 0;
    for (std::size_t i = 0; i < habit_.Hours.size() && !isAway; ++i) {
        me_.Now = std::max(me_.Now, morning + TimeSpan::Hours(habit_.Hours[i]));
        const int next =
            i + 1 < habit_.Hours.size() ? habit_.Hours[i + 1] : habit_.Hours[0] + 24 * habit_.Every;
        Visit(TimeSpan::Minutes(habit_.Minutes), TimeSpan::Hours(next - habit_.Hours[i]));
    }
    diary_.WriteDay(me_);
    me_.Now = morning + TimeSpan::Days(1);
}

void Person::Buy(const std::string& product) {
    PurchaseRequestDTO request;
    request.PurchaseProperties.Add(
        Constants::PurchaseRequestKeyReceiptData,
        Format(R"({{"Store":"Emulated","TransactionID":"{0}-{1}","Payload":"com.lumbrook.kestrova.{2}"}})",
               me_.Player->Id, me_.Now.Ticks, product));
    me_.TryAndReload("POST", "/api/shop/purchase", ToJson(request));
}

void Person::Visit(TimeSpan time, TimeSpan untilNext) {
    const DateTime end = me_.Now + time;
    const auto spendMinute = [&] { me_.Now = me_.Now + TimeSpan::Minutes(1); };
    seen_.clear();
    lost_.clear();
    chances_.clear();
    me_.LogIn();
    for (int battles = 0; me_.Now < end; ++battles) {
        constexpr int betweenRounds = 4;  // the player visits the base between battles
        if (battles % betweenRounds == 0) {
            spendMinute();
            Collect(me_);
            CareForArmy(me_, habit_.Improves);
        }
        const auto target = Choose();
        if (!target) {  // no battle is worth trying, or no soldier is healthy
            spendMinute();
            diary_.NoteIdleMinute();
            battles = -1;
            me_.LogIn();
            continue;
        }
        if (target->Kind == "campaign") tried_ = target->Id;
        const double chance = ChanceAgainst(*target);
        const std::optional<Outcome> outcome = Fight(me_, *target);
        if (outcome) diary_.NoteBattle(*target, chance, *outcome, me_.Now);
        if (!outcome || !outcome->IsWon) lost_.insert(target->Id);
        Heal(me_);
        ChooseSquad(me_);
    }
    if (habit_.Improves) Train(me_, untilNext);
}

double Person::ChanceAgainst(const Target& target) {
    std::string key = target.Id;  // with the same squad the chance stays the same
    for (const Ref<SoldierDTO>& each : me_.Fighters()) {
        int strength = each->Attack + each->Defense + each->HealthPoints;
        for (const SkillSlotDTO& slot : each->SkillSlots)
            if (slot.ForActive && slot.Entity) strength += slot.Entity->Value;
        key += Format("/{0}-{1}", each->Id, strength);
    }
    const auto [chance, isNew] = chances_.try_emplace(key);
    if (isNew) chance->second = career::ChanceAgainst(me_, target);
    return chance->second;
}

bool Person::IsWorthATry(const Target& target) {
    constexpr double enough = 0.5;
    if (lost_.contains(target.Id)) return false;
    if (habit_.Rehearses) return ChanceAgainst(target) >= enough;
    const bool isStory = target.Kind == "campaign";  // campaign missions are always tried once
    return (isStory && !(habit_.Waits && tried_ == target.Id)) || target.Threat != Threat::Overwhelming;
}

static double InGold(const PlayerReward& reward, const Account& me) {
    const int dayIncome =
        24 * me.Improvement(RoomImprovementName::StrongBox, RoomImprovementParameterName::SpeedFactor);
    return reward.Money.Real + 60.0 * reward.Money.Virtual / dayIncome + 0.25 * reward.SkillPoints +
           me.Rules.BasicPricesConfig().GetSoldierXPPriceInGold(reward.SoldierXP) +
           5.0 * double(reward.Skills.size()) + 0.2 * reward.GameRating;
}

/// Chooses a campaign mission if possible, otherwise the best reward per wave, with some variety.
std::optional<Target> Person::Choose() {
    if (me_.Fighters().empty()) return {};
    std::vector<Target> targets = FindTargets(me_);
    for (const Target& each : targets)
        if (seen_.insert(each.Id).second) diary_.NoteTarget(each, ChanceAgainst(each), me_.Now);
    std::ranges::stable_sort(targets, std::greater(), [&](const Target& each) {
        const double worth = InGold(each.Reward, me_) / double(each.Waves.size());
        return each.Kind == "campaign" ? 1e9 : worth / (1 + diary_.FoughtToday(each.Kind));
    });
    const auto chosen = std::ranges::find_if(targets, [&](const Target& each) { return IsWorthATry(each); });
    return chosen == targets.end() ? std::nullopt : std::optional(*chosen);
}

}  // namespace kestrova::career
