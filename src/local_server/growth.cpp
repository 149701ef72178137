#include "local_server/growth.h"

#include "configuration/document/client_config.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/json/json.h"
#include "local_server/army.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

/// The class values for old profiles, which don't store any: those that applied when these profiles were made.
const Growth& FirstGrowth() {
    using enum SoldierClass;
    static const Growth first = {
        {Rocketeer, {2, 1, 1, 2, 3}}, {Commando, {2, 2, 1, 1, 3}},     {Sniper, {2, 1, 2, 1, 4}},
        {Spy, {2, 1, 1, 1, 6}},       {Trooper, {2, 1, 1, 1, 5}},      {Scout, {2, 1, 1, 1, 7}},
        {ScoutGirl, {2, 1, 1, 1, 7}}, {Ravolt, {3, 2, 1, 2, 6}},       {Brumhal, {2, 3, 1, 3, 3}},
        {Kettow, {3, 1, 2, 1, 7}},    {Dovran, {2, 2, 2, 2, 5}},       {Lurcet, {2, 1, 4, 1, 5}},
        {Fenwild, {2, 2, 2, 2, 6}},   {Tormagen, {2, 4, 1, 2, 3}},     {Quarrin, {3, 1, 2, 1, 7}},
        {Wendro, {2, 2, 3, 1, 5}},    {Skarn, {3, 2, 2, 1, 6}},        {Vaylo, {3, 2, 2, 2, 5}},
        {Orrick, {2, 3, 1, 3, 3}},    {Pellock, {3, 1, 3, 1, 5}},      {Haldur, {3, 3, 1, 2, 3}},
        {Ironvell, {2, 4, 1, 3, 3}},  {PlagueDoctor, {3, 2, 2, 2, 5}}, {Miravel, {3, 1, 3, 1, 6}},
        {Selvane, {3, 2, 2, 1, 7}},   {Aquenne, {2, 2, 2, 3, 6}}};
    return first;
}

/// Name of the stored list with a copy of ServerProfile::Growth. An older server that opens the same file drops this
/// field. Without the copy, the soldiers would then be adapted a second time.
constexpr const char* copyName = "Growth";

Growth FindStoredGrowth(const Call& call) {
    if (!call.Profile.Growth.empty()) return call.Profile.Growth;
    const std::string copy = call.Visit.Realm.Storage.ReadList(call.Player.Id, copyName);
    return copy.empty() ? Growth{} : FromJson<Growth>(copy);
}

}  // namespace

Growth GrowthOf(const configuration::ClientConfig& document, const GameConfigProvider& rules) {
    Growth growth;
    for (const auto& each : document.SoldierClassesConfig) {
        if (!IsPlayerSoldier(each.SoldierClass)) continue;
        const auto first = rules.GetBaseParameters(each.SoldierClass, SoldierGrade::Common, 1);
        std::vector<int>& gained = growth.Add(each.SoldierClass);
        for (const BaseParameter parameter : EnumValues<BaseParameter>())
            gained.push_back(first.At(parameter));
    }
    return growth;
}

void StoreClassGrowth(Call& call) {
    call.Profile.Growth = call.Visit.Realm.Growth;
    call.Visit.Realm.Storage.WriteList(call.Player.Id, copyName, ToJson(call.Profile.Growth));
}

void AdaptToClassChanges(Call& call) {
    const Growth& now = call.Visit.Realm.Growth;
    if (std::ranges::equal(call.Profile.Growth, now)) return;
    const Growth known = FindStoredGrowth(call);
    StoreClassGrowth(call);
    if (std::ranges::equal(known, now)) return;
    const Growth& before = known.empty() ? FirstGrowth() : known;
    const auto follow = [&](auto& soldier, SoldierClass soldierClass, int level) {
        const auto* const from = before.Find(soldierClass);
        const auto& to = now.At(soldierClass);
        if (!from || from->size() != to.size()) return;  // no exception: it would prevent every login
        for (std::size_t place = 0; const BaseParameter each : EnumValues<BaseParameter>()) {
            const int more = to.at(place) - from->at(place);
            ParameterOf(soldier, each) += each == BaseParameter::Speed ? more : more * level;
            ++place;
        }
    };
    for (const Ref<SoldierDTO>& each : call.Player.Army->Soldiers) {
        follow(*each, each->Class, each->Level);
        if (!known.empty() || !IsLegendarySoldier(each->Class)) continue;
        // Legendary soldiers used to join untrained. The trainings that they lack, compared with new legendary
        // soldiers, become free trainings.
        const int today = MakeLegendaryProfile(call, each->Class).InitialStats.TrainingsCount;
        each->FreeTrainingsCount = std::max(each->FreeTrainingsCount, today - each->Training->Number);
    }
    for (const Ref<Rookie>& each : call.Player.RecruitingField->Rookies) {
        auto& profile = each->InitialProfile;
        if (IsLegendarySoldier(profile.Class)) profile = MakeLegendaryProfile(call, profile.Class);
        else
            follow(profile.InitialStats, profile.Class, call.Rules.GetLevel(profile.InitialStats.Experience));
    }
    if (!call.Player.BattlePreparingState) return;
    for (const Ref<SoldierInfo>& each :
         call.Player.BattlePreparingState->BattleInfo->AttackerSquad().AllSoldiers) {
        follow(*each, each->Class, each->StartLevel);
        const int most = call.Rules.GetMaxHealth(each->HealthPoints);
        const int more = most - std::exchange(each->MaxHealth, most);
        if (!each->IsDead) each->Health = std::max(1, each->Health + more);
    }
}

}  // namespace kestrova::local_server
