#include "tutorial/tutorial_condition.h"

#include "battle/battle_location.h"
#include "configuration/game_config_provider.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "model/army/soldier_utils.h"
#include "model/features/next_step.h"
#include "model/player/player.h"
#include "tutorial/shown_objects.h"
#include "tutorial/skill_pairs.h"
#include "tutorial/tutorial_location.h"

#include <set>

namespace kestrova::tutorial {

namespace {

using configuration::TutorialConditionName;
using configuration::TutorialParameter;
using configuration::TutorialParameterName;
using enum configuration::TutorialParameterName;
using model::Soldier;

/// Checks one parameter of a condition. `wanted` is this parameter. Some tests also read other parameters of the
/// condition.
struct Test {
    TutorialParameterName Name;
    bool (*Passes)(const TutorialParameter& wanted, const TutorialActionCondition& condition);
};
struct Kind {
    TutorialConditionName Id;
    const char* Name;
    std::vector<Test> Tests;
    // If this returns false, the condition doesn't hold, whatever its parameters are.
    bool (*CanHold)() = [] { return true; };
};

using model::ThePlayer, model::GetNextStep, model::NextStep;

// ---- the army ------------------------------------------------------------------------------------------------------

bool HasSoldier(const std::function<bool(const Soldier&)>& condition) {
    return std::ranges::any_of(ThePlayer().Army.Soldiers(),
                               [&](const auto& soldier) { return condition(*soldier); });
}
bool HasSoldier(SoldierState state) {
    return HasSoldier([state](const Soldier& each) { return each.State() == state; });
}
/// True if the soldier has an upgraded card, but no other card with the same skill. If he still has another one, the
/// player has paid for the upgrade instead of merging the two cards.
bool CarriesMergedSkill(const Soldier& soldier) {
    const auto skills = soldier.SkillsCollection.Skills();
    return std::ranges::any_of(skills, [&skills](const auto& skill) {
        const auto isSame = [&skill](const auto& each) { return each->Name() == skill->Name(); };
        return skill->Weight() >= 2 && std::ranges::count_if(skills, isSame) == 1;
    });
}
/// Checks the soldier whose screen is open. If none is open, any soldier of the squad counts.
bool HasEqualCards() {
    if (const auto soldier = FindShownSoldier()) return FindCardsToMerge(*soldier).has_value();
    return HasSoldier(
        [](const Soldier& each) { return each.State() == SoldierState::InSquad && FindCardsToMerge(each); });
}
bool CarriesCards() {
    const auto soldier = FindShownSoldier();
    return soldier && FindSkillToTap(*soldier);
}
enum class SlotKind : std::uint8_t { Passive, Active };
bool HasEmptySlots(SlotKind kind, int atLeast) {
    const auto soldier = FindShownSoldier();
    if (!soldier) return false;
    return std::ranges::count_if(soldier->SkillsCollection.SkillSlots(), [&](const auto& slot) {
               const bool isActive = dynamic_cast<const model::ActiveSkillSlot*>(slot.get()) != nullptr;
               return slot->IsEmpty() && isActive == (kind == SlotKind::Active);
           }) >= atLeast;
}
bool IsSkillAtArsenal(const TutorialParameter& wanted, const TutorialActionCondition& condition) {
    if (!condition.HasParameter(TutorialParameterName::SkillName)) return false;
    const auto name = kestrova::SkillName(condition.GetIntegerParameter(TutorialParameterName::SkillName));
    const auto skills = ThePlayer().Army.Arsenal.SkillsCollection.Skills();
    return wanted.ValueBoolean ==
           std::ranges::any_of(skills, [name](const auto& skill) { return skill->Name() == name; });
}

bool CanPayNextLevelOf(RoomImprovementName name) {
    const auto* const improvement = ThePlayer().MilitaryBase.GetImprovement(name);
    return improvement && ThePlayer().Resources.CanCoverPrice(Price::FromMoney(improvement->UpgradeCost));
}
bool IsBaseUpgraded() {
    return std::ranges::any_of(ThePlayer().MilitaryBase.Rooms(), &model::Room::IsUpgraded);
}

// ---- the battle ----------------------------------------------------------------------------------------------------

battle::Battle* CurrentBattle() {
    const auto* const location = GameContext::Find<battle::BattleLocation>();
    return location ? &location->CurrentBattle() : nullptr;
}
bool HasHealthBelow(int percent) {
    return std::ranges::any_of(CurrentBattle()->PlayerSquad().AliveSoldiers(), [percent](const auto& each) {
        return float(each->Health()) * 100 / float(each->MaxHealth()) < float(percent);
    });
}
bool HasDead() {
    const battle::BattleSquad& squad = CurrentBattle()->PlayerSquad();
    return squad.AliveSoldiers().size() < squad.AllSoldiers().size();
}

// ---- the soldier whose screen is open ------------------------------------------------------------------------------

bool IsIdle(const Soldier& soldier) {
    return soldier.State() == SoldierState::InSquad || soldier.State() == SoldierState::NotBusy;
}
const model::SoldierGradeEvolution* RunningGradeEvolution() {
    const auto* const evolution =
        dynamic_cast<const model::SoldierGradeEvolution*>(ThePlayer().Army.Evolution().get());
    return evolution && evolution->IsActive() ? evolution : nullptr;
}
bool CanGradeUp(const Soldier& soldier) {
    return GameConfigProvider().IsGradeUpAvailable(soldier.Data().Grade) && !RunningGradeEvolution() &&
           IsIdle(soldier);
}
bool CanLevelUp(const Soldier& soldier) {
    const auto* const evolution = RunningGradeEvolution();
    return model::SoldierUtils::HasNextLevel(soldier.Data()) &&
           !(evolution && evolution->EvolvingSoldierId == soldier.Id()) && IsIdle(soldier);
}
/// True if the player has enough experience to level the soldier up now. If a soldier's screen is open, only this
/// soldier counts. Otherwise only the squad counts, because other soldiers are far down the list.
bool CanLevelUpNow(const Soldier& soldier) {
    const auto shown = FindShownSoldier();
    return (shown ? shown->Id() == soldier.Id() : soldier.State() == SoldierState::InSquad) &&
           CanLevelUp(soldier) && model::SoldierUtils::CanBuyNextLevel(soldier.Data());
}
bool CanTrain(const Soldier& soldier) { return IsIdle(soldier) && !soldier.IsTrainingMaxLevel(); }
/// True if the soldier is in the squad and the player can pay for his next training.
bool CanTrainNow(const Soldier& soldier) {
    return soldier.State() == SoldierState::InSquad && CanTrain(soldier) &&
           (soldier.HasFreeTrainings() ||
            ThePlayer().Resources.CanCoverPrice(
                GameConfigProvider().GetTrainingPrice(soldier.Data().Training->NextTrainingLevel())));
}

// ---- all kinds -----------------------------------------------------------------------------------------------------

// Some tests ignore the parameter's value and always check for true. The configured lessons rely on this.
const Kind kinds[] = {
    {TutorialConditionName::ArmyStateCondition,
     "ArmyStateCondition",
     {{HasWounedSoldiers, [](auto&, auto&) { return HasSoldier(SoldierState::Healing); }},
      {HasTrainingSoldiers,
       [](auto& p, auto&) { return p.ValueBoolean == HasSoldier(SoldierState::Training); }},
      {HasTrainedSoldiers,
       [](auto& p, auto&) {
           return p.ValueBoolean == HasSoldier([](const Soldier& each) {
                      return each.Data().Training->CurrentTrainingLevel > 0;
                  });
       }},
      {HasUnoccupiedSoldiers, [](auto&, auto&) { return HasSoldier(SoldierState::NotBusy); }},
      {HasFighters, [](auto& p, auto&) { return p.ValueBoolean == HasSoldier(SoldierState::InSquad); }},
      {NeedsFighters, [](auto& p, auto&) { return p.ValueBoolean == (GetNextStep() == NextStep::Army); }},
      {NeedsRecruits, [](auto& p, auto&) { return p.ValueBoolean == (GetNextStep() == NextStep::Recruits); }},
      {HasMergedSkills, [](auto& p, auto&) { return p.ValueBoolean == HasMergedCards(); }},
      {SoldiersNotLessThan,
       [](auto& p, auto&) { return int(ThePlayer().Army.Soldiers().size()) >= p.ValueInteger; }},
      {HasSkillsToMerge, [](auto&, auto&) { return HasEqualCards(); }},
      {HasSkills, [](auto& p, auto&) { return p.ValueBoolean == CarriesCards(); }},
      {HasSoldiersToRaise, [](auto& p, auto&) { return p.ValueBoolean == HasSoldier(CanLevelUpNow); }},
      {HasSoldiersToTrain, [](auto& p, auto&) { return p.ValueBoolean == HasSoldier(CanTrainNow); }},
      {HasEmptyPassiveSkillSlots,
       [](auto& p, auto&) { return HasEmptySlots(SlotKind::Passive, p.ValueInteger); }},
      {HasEmptyActiveSkillSlots,
       [](auto& p, auto&) { return HasEmptySlots(SlotKind::Active, p.ValueInteger); }},
      {HasSkillAtArsenal, IsSkillAtArsenal},
      {TutorialParameterName::SkillName, [](auto&, auto&) { return true; }}}},

    {TutorialConditionName::BattleStateCondition,
     "BattleStateCondition",
     {{HasDeadSoldiers, [](auto&, auto&) { return HasDead(); }},
      {OpponentSoldiersMoreThan,
       [](auto& p, auto&) {
           return int(CurrentBattle()->OpponentSquad().AllSoldiers().size()) > p.ValueInteger;
       }},
      {SoldierHealthLessThan, [](auto& p, auto&) { return HasHealthBelow(p.ValueInteger); }},
      {HasAliveSoldiers,
       [](auto& p, auto&) { return p.ValueBoolean != CurrentBattle()->PlayerSquad().IsDefeated(); }}},
     [] { return CurrentBattle() != nullptr; }},

    {TutorialConditionName::LocationCondition,
     "LocationCondition",
     {{LocationName, [](auto& p, auto&) { return IsAt(p.ValueString); }}}},

    {TutorialConditionName::PlayerStateCondition,
     "PlayerStateCondition",
     {{StarsNotLessThan,
       [](auto& p, auto&) { return ThePlayer().Resources.SkillPoints() >= p.ValueInteger; }},
      {CashNotLessThan,
       [](auto& p, auto&) { return ThePlayer().Resources.Money().Virtual >= p.ValueInteger; }},
      {CanPayLivingSpace,
       [](auto& p, auto&) { return p.ValueBoolean == CanPayNextLevelOf(RoomImprovementName::LivingSpace); }},
      {AttacksCountLessThan,
       [](auto& p, auto&) { return ThePlayer().Profile().AttacksCount < p.ValueInteger; }},
      {HasMilitaryBaseUpgrades, [](auto& p, auto&) { return p.ValueBoolean == IsBaseUpgraded(); }}}},

    {TutorialConditionName::PrepareToMultiwaveBattleCondition,
     "PrepareToMultiwaveBattleCondition",
     {{HasAirstrikes,
       [](auto& p, auto&) { return p.ValueBoolean == CurrentBattle()->Preparation()->CanStrike(); }},
      {HasResurrections,
       [](auto& p, auto&) { return p.ValueBoolean == CurrentBattle()->Preparation()->CanReanimate(); }},
      {HasHealings,
       [](auto& p, auto&) { return p.ValueBoolean == CurrentBattle()->Preparation()->CanHeal(); }}},
     [] { return CurrentBattle() && CurrentBattle()->Preparation(); }},

    {TutorialConditionName::AlwaysFalseCondition, "AlwaysFalseCondition", {}, [] { return false; }},

    {TutorialConditionName::TutorialCondition,
     "TutorialProgressCondition",
     {{IsTutorialPartCompleted, [](auto&, auto&) { return true; }},
      {TutorialPartName,
       [](auto& p, auto& condition) {
           const bool mustBeCompleted = condition.HasParameter(IsTutorialPartCompleted) &&
                                        condition.GetBooleanParameter(IsTutorialPartCompleted);
           return p.ValueString.empty() || mustBeCompleted != ThePlayer().IsTutorialPartLeft(p.ValueString);
       }}}},

    {TutorialConditionName::CampaignCondition,
     "CampaignProgressCondition",
     {{IsCampaignMissionCompleted, [](auto&, auto&) { return true; }},
      {IsCampaignStageCompleted,
       [](auto& p, auto&) { return p.ValueBoolean == ThePlayer().Campaign.IsStageCompleted(); }},
      {CampaignMissionId,
       [](auto& p, auto& condition) {
           const bool mustBeCompleted = condition.HasParameter(IsCampaignMissionCompleted) &&
                                        condition.GetBooleanParameter(IsCampaignMissionCompleted);
           return p.ValueString.empty() ||
                  mustBeCompleted == ThePlayer().Campaign.IsMissionCompleted(p.ValueString);
       }}}},

    {TutorialConditionName::SoldierStateCondition,
     "SoldierStateCondition",
     {{CanTrainSoldier, [](auto& p, auto&) { return p.ValueBoolean == CanTrain(*FindShownSoldier()); }},
      {CanGradeUpSoldier, [](auto& p, auto&) { return p.ValueBoolean == CanGradeUp(*FindShownSoldier()); }},
      {CanLevelUpSoldier, [](auto& p, auto&) { return p.ValueBoolean == CanLevelUp(*FindShownSoldier()); }}},
     [] { return FindShownSoldier() != nullptr; }},
};

/// A condition that this version doesn't know never holds. The warning is logged only once, because conditions are
/// checked repeatedly.
const Kind& KindOf(TutorialConditionName id) {
    const Kind* const found = std::ranges::find(kinds, id, &Kind::Id);
    if (found != std::end(kinds)) return *found;
    const Kind& never = KindOf(TutorialConditionName::AlwaysFalseCondition);
    static std::set<TutorialConditionName> told;
    if (told.insert(id).second)
        Logger::LogWarning(
            Format("Tutorial condition {0} is not implemented yet in version {1}. Create {2} instead",
                   EnumName(id), "", never.Name));
    return never;
}

std::string ValueOf(const TutorialParameter& parameter) {
    switch (parameter.Name) {
        case LocationName:
        case TutorialPartName:
        case CampaignMissionId: return parameter.ValueString;
        case SoldiersNotLessThan:
        case StarsNotLessThan:
        case CashNotLessThan:
        case AttacksCountLessThan:
        case SoldierHealthLessThan:
        case OpponentSoldiersMoreThan:
        case HasEmptyPassiveSkillSlots:
        case HasEmptyActiveSkillSlots:
        case TutorialParameterName::SkillName: return std::to_string(parameter.ValueInteger);
        default: return parameter.ValueBoolean ? "True" : "False";
    }
}

}  // namespace

bool HasMergedCards() { return HasSoldier(CarriesMergedSkill); }

bool IsMet(const TutorialActionCondition& condition) {
    const auto& inner = condition.InnerConditions;
    if (condition.Name == TutorialConditionName::AndCondition) return std::ranges::all_of(inner, IsMet);
    if (condition.Name == TutorialConditionName::OrCondition)
        return inner.empty() || std::ranges::any_of(inner, IsMet);
    const Kind& kind = KindOf(condition.Name);
    return kind.CanHold() && std::ranges::all_of(kind.Tests, [&](const Test& test) {
               return !condition.HasParameter(test.Name) ||
                      test.Passes(condition.GetParameter(test.Name), condition);
           });
}

std::string Describe(const TutorialActionCondition& condition) {
    const bool isAnd = condition.Name == TutorialConditionName::AndCondition;
    if (isAnd || condition.Name == TutorialConditionName::OrCondition) {
        std::vector<std::string> inner;
        for (const TutorialActionCondition& each : condition.InnerConditions) inner.push_back(Describe(each));
        return (isAnd ? "And: " : "Or: ") + Join(inner, ",");
    }
    const Kind& kind = KindOf(condition.Name);
    std::string parameters;
    for (const Test& test : kind.Tests)
        if (condition.HasParameter(test.Name))
            parameters +=
                Format("{0}={1}, ", EnumName(test.Name), ValueOf(condition.GetParameter(test.Name)));
    return Format("{0} ({1})", kind.Name, parameters);
}

}  // namespace kestrova::tutorial
