#include "local_server/army.h"

#include "configuration/document/client_config.h"
#include "foundation/collections.h"
#include "foundation/constants.h"
#include "local_server/progress.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

/// Sets the soldier's grade and level, and raises his parameters by as much as their base values rise.
void SetGradeAndLevel(Call& call, SoldierDTO& soldier, SoldierGrade grade, int level) {
    const auto before = call.Rules.GetBaseParameters(soldier.Class, soldier.Grade, soldier.Level);
    for (const auto& [parameter, value] : call.Rules.GetBaseParameters(soldier.Class, grade, level))
        ParameterOf(soldier, parameter) += value - before.At(parameter);
    soldier.Grade = grade;
    soldier.Level = level;
    UnlockSlots(soldier, call.Rules);
}

TimeSpan Divide(TimeSpan time, double by) {
    return TimeSpan::FromMilliseconds(time.TotalMilliseconds() / by);
}

}  // namespace

bool IsInPreparedBattle(const Call& call, int soldierId) {
    const auto& battle = call.Player.BattlePreparingState;
    return battle && battle->BattleInfo->AttackerSquad().GetSoldier({soldierId, Camp::Attacker});
}

/// Replaces `name` by random names until no soldier of the army and no recruit has it. Gives up after 100 tries.
static void GiveUniqueName(Call& call, SoldierClass soldierClass, FullName& name, const Rookies& recruits) {
    const auto isTaken = [&] {
        return std::ranges::count(call.Player.Army->Soldiers, name,
                                  [](const auto& each) { return each->FullName; }) > 0 ||
               std::ranges::count(recruits, name,
                                  [](const auto& each) { return each->InitialProfile.FullName; }) > 0;
    };
    constexpr int most = 100;  // tries; in a large army all names may be taken
    for (int tries = 0; tries < most && isTaken(); ++tries) {
        Random random = call.NewRandom();
        name = PickName(soldierClass, random);
    }
}

void AddToArmy(Call& call, const Ref<SoldierDTO>& soldier) {
    ArmyDTO& army = *call.Player.Army;
    if (!IsLegendarySoldier(soldier->Class))
        GiveUniqueName(call, soldier->Class, soldier->FullName, call.Player.RecruitingField->Rookies);
    int id = call.Profile.HighestSoldId + 1;
    for (const Ref<SoldierDTO>& each : army.Soldiers) id = std::max(id, each->Id + 1);
    constexpr int lent = SquadInfo::FirstLentId;
    if (id <= lent && id > lent - SquadInfo::SoldiersLimit) id = lent + 1;
    soldier->Id = id;
    army.Soldiers.push_back(soldier);
    const auto fighters =
        std::ranges::count_if(army.Soldiers, [](const auto& each) { return each->IsFighter; });
    if (fighters < call.Rules.FightingSquadLimit()) {
        soldier->IsFighter = true;
        soldier->FightingSquadIndex = int(fighters);
    }
    if (!IsLegendarySoldier(soldier->Class)) return;
    std::erase_if(call.Player.RecruitingField->Rookies,
                  [&](const auto& each) { return each->InitialProfile.Class == soldier->Class; });
    if (std::erase_if(call.Player.OfferProgress->Offers,
                      [&](const auto& each) { return each->Reward.SoldierClass == soldier->Class; }))
        call.Profile.HasNewOffers = true;
}

configuration::SoldierProfile MakeLegendaryProfile(const Call& call, SoldierClass legend) {
    return call.Rules.GenerateLegendarySoldierProfile(legend, call.BestLevel(), call.MostTrainings());
}

void AddSoldier(Call& call, SoldierClass soldierClass, const Ref<SoldierCustomParams>& parameters) {
    const SoldierCustomParams wanted =
        parameters ? *parameters
                   : SoldierCustomParams{call.BestLevel(), SoldierGrade::Rare, call.MostTrainings()};
    if (!IsLegendarySoldier(soldierClass)) {
        Random random = call.NewRandom();
        auto profile = MakeRandomProfile(soldierClass, wanted.Grade, std::max(1, wanted.SoldierLevel),
                                         wanted.TrainingNumber, random, call.Rules);
        profile.Genome = {};  // the default look, as in the reward's picture
        return AddToArmy(call, MakeSoldier(profile, 0, call.Rules));
    }
    AddToArmy(call, MakeSoldier(parameters ? call.Rules.GenerateCustomLegendarySoldierProfile(
                                                 soldierClass, wanted.SoldierLevel, wanted.TrainingNumber)
                                           : MakeLegendaryProfile(call, soldierClass),
                                0, call.Rules));
}

bool HasLegendarySoldier(const Call& call, SoldierClass soldierClass) {
    return IsLegendarySoldier(soldierClass) &&
           std::ranges::any_of(call.Player.Army->Soldiers,
                               [&](const auto& soldier) { return soldier->Class == soldierClass; });
}

void RenumberSquad(ArmyDTO& army) {
    std::vector<Ref<SoldierDTO>> fighters;
    for (const Ref<SoldierDTO>& each : army.Soldiers) {
        if (each->IsFighter) fighters.push_back(each);
        else each->FightingSquadIndex = Constants::NotInFightingSquadIndex;
    }
    std::ranges::stable_sort(fighters, {}, [](const auto& each) { return each->FightingSquadIndex; });
    int index = 0;
    for (const Ref<SoldierDTO>& each : fighters) each->FightingSquadIndex = index++;
}

void Wound(Call& call, SoldierDTO& soldier, WoundName wound) {
    using enum RoomImprovementName;
    const auto& levels = call.Visit.Realm.Document->SoldierLevelsConfig;
    const double slower = levels.at(std::size_t(soldier.Level - 1)).HealingFactor;
    const double faster = 1 + call.Improvement(MilitaryMedicine, RoomImprovementParameterName::SpeedFactor);
    const TimeSpan time = Divide(call.Rules.GetHealingTimeBase(wound), faster / slower);
    if (time <= TimeSpan{}) return;
    soldier.Status = SoldierStatus::Healing;
    soldier.Wound = New<WoundDTO>();
    soldier.Wound->Name = wound;
    soldier.Wound->Timer = StartedTimer(time, call.Now);
}

/// Puts a healed or trained soldier at the end of the squad, as the client does. If the squad is full, he leaves it.
static void ReturnToSquad(Call& call, SoldierDTO& soldier) {
    soldier.IsFighter &= int(call.FightingSquad().size()) < call.Rules.FightingSquadLimit();
    if (soldier.IsFighter) call.ReturnedSoldier = &soldier;
    soldier.Status = SoldierStatus::Ready;
    soldier.FightingSquadIndex = int(call.Player.Army->Soldiers.size());
    RenumberSquad(*call.Player.Army);
}

void Heal(Call& call, SoldierDTO& soldier) {
    soldier.Wound = New<WoundDTO>();
    soldier.Wound->Timer = New<QuickTimer>();
    ReturnToSquad(call, soldier);
}

int TrainingPointsOf(const Dictionary<BaseParameter, int>& raises) {
    constexpr int most = 1'000;
    int points = 0;
    for (const auto& [parameter, value] : raises) {
        if (value < 0 || value > most || parameter == BaseParameter::Speed)
            throw Refusal(ApiErrorCode::CannotStartTraining, "This cannot be trained.");
        points += value * (value + 1) / 2;
    }
    return points;
}

void StartTraining(Call& call, SoldierDTO& soldier, const Dictionary<BaseParameter, int>& raises) {
    const double speed =
        call.Improvement(RoomImprovementName::SoundSystem, RoomImprovementParameterName::SpeedFactor);
    soldier.Status = SoldierStatus::Training;
    ++soldier.Training->Number;
    soldier.Training->ParametersDistribution = raises;
    soldier.Training->Timer =
        StartedTimer(Divide(call.Rules.GetTrainingTimeBase(soldier.Training->Number), speed), call.Now);
}

static void ApplyTraining(SoldierDTO& soldier) {
    for (const auto& [parameter, value] : soldier.Training->ParametersDistribution)
        ParameterOf(soldier, parameter) += value;
}

void TrainAtOnce(SoldierDTO& soldier, const Dictionary<BaseParameter, int>& raises) {
    ++soldier.Training->Number;
    soldier.Training->ParametersDistribution = raises;
    ApplyTraining(soldier);
}

void FinishTraining(Call& call, SoldierDTO& soldier) {
    ApplyTraining(soldier);
    soldier.Training->Timer = New<QuickTimer>();
    ReturnToSquad(call, soldier);
}

void RaiseLevel(Call& call, SoldierDTO& soldier) {
    SetGradeAndLevel(call, soldier, soldier.Grade, soldier.Level + 1);
    soldier.Experience = std::max(soldier.Experience, call.Rules.GetExperience(soldier.Level));
}

void RaiseGrade(Call& call, SoldierDTO& soldier) {
    SetGradeAndLevel(call, soldier, Next(soldier.Grade), soldier.Level);
}

void RaiseGrade(Call& call, SkillData& card) {
    card.Grade = Next(card.Grade);
    card.Value = call.Rules.GetMinPointsForGrade(card.Grade);
    card.IsInEvolution = false;
}

bool IsEvolving(const Call& call) { return call.Player.Army->Evolution->Timer->IsStarted(); }

static void ClearEvolution(ArmyDTO& army) {
    army.Evolution = New<EvolutionDTO>();
    army.Evolution->Timer = New<QuickTimer>();
}

void FinishEvolution(Call& call) {
    ArmyDTO& army = *call.Player.Army;
    if (const auto evolution = army.Evolution.As<SoldierEvolutionDTO>())
        RaiseGrade(call, *call.FindSoldier(evolution->SoldierId));
    const auto raiseIn = [&](std::vector<SkillSlotDTO>& slots) {
        for (SkillSlotDTO& each : slots)
            if (each.Entity && each.Entity->IsInEvolution) RaiseGrade(call, *each.Entity);
    };
    raiseIn(call.Player.Arsenal->OccupiedSlots);
    for (const Ref<SoldierDTO>& each : army.Soldiers) raiseIn(each->SkillSlots);
    ClearEvolution(army);
}

void StopEvolutionOf(ArmyDTO& army, const SoldierDTO& soldier) {
    const auto evolution = army.Evolution.As<SoldierEvolutionDTO>();
    const auto evolves = [](const SkillSlotDTO& slot) { return slot.Entity && slot.Entity->IsInEvolution; };
    if ((evolution && evolution->SoldierId == soldier.Id) || std::ranges::any_of(soldier.SkillSlots, evolves))
        ClearEvolution(army);
}

ArmyOperationDTO MakeArmyAnswer(Call& call) {
    auto answer = call.AnswerWithBalance<ArmyOperationDTO>();
    answer.Army = call.Player.Army;
    answer.Arsenal = call.Player.Arsenal;
    return answer;
}

void PutIntoArsenal(ArsenalDTO& arsenal, const SkillData& card) {
    int index = Constants::ArsenalSlotsStartIndex;
    while (FindSlot(arsenal.OccupiedSlots, index)) ++index;
    arsenal.OccupiedSlots.push_back(
        {.Index = index, .Entity = card, .State = SlotState::Unlocked, .ForActive = false});
    --arsenal.FreeSlotsCount;
}

int CountArsenalSlots(const Call& call) {
    const int own = int(call.Improvement(RoomImprovementName::Arsenal, RoomImprovementParameterName::Count));
    const bool hasAnnex = own > 0 && call.Player.Army->IsArsenalExtraSlotsUnlocked;
    return hasAnnex ? own + call.Rules.GetArsenalExtraSlotsCount() : own;
}

void UnlockArsenalExtraSlots(Call& call) {
    const int before = CountArsenalSlots(call);
    call.Player.Army->IsArsenalExtraSlotsUnlocked = true;
    int& arsenal = call.FindImprovement(RoomImprovementName::Arsenal).Level;
    arsenal = std::max(arsenal, 1);  // armies from an older version may lack the arsenal
    call.Player.Arsenal->FreeSlotsCount += CountArsenalSlots(call) - before;
}

static Rookies::iterator FindRecruit(Rookies& rookies, SoldierClass soldierClass) {
    return std::ranges::find(rookies, soldierClass,
                             [](const Ref<Rookie>& each) { return each->InitialProfile.Class; });
}

/// Replaces the last recruit by a legendary soldier with a small chance, once the campaign has unlocked that.
static void MaybeAddLegendToRecruits(const Call& call, RookiesGenerationType type, Rookies& rookies,
                                     Random& random) {
    const std::string& mission = call.Player.CampaignProgress->MissionId;
    if (rookies.empty() || !random.CheckChance(call.Rules.GetHeroRecruitChance(type, mission))) return;
    const auto legends = call.Rules.GetPurchases([&](const configuration::InAppPurchase& each) {
        return each.ContentType == configuration::InAppPurchaseContentType::LegendarySoldier &&
               !HasLegendarySoldier(call, each.LegendarySoldierContent) &&
               FindRecruit(rookies, each.LegendarySoldierContent) == rookies.end();
    });
    if (legends.empty()) return;
    rookies.back()->InitialProfile =
        MakeLegendaryProfile(call, SelectRandom(legends, random)->LegendarySoldierContent);
}

static int NextIndex(const Rookies& rookies) {
    int next = 0;
    for (const Ref<Rookie>& each : rookies) next = std::max(next, each->Index + 1);
    return next;
}

/// Adds a recruit before the last one, since other legendary soldiers appear in the last place. If the field is full, he
/// replaces the one there, with a new index: a late request for the old recruit must not hire him.
static Ref<Rookie> AddForWonLegend(const Call& call, Rookies& rookies) {
    const Ref<Rookie> added = New(Rookie{.Index = NextIndex(rookies)});
    const auto last = rookies.empty() ? rookies.end() : rookies.end() - 1;
    const bool isFull = int(rookies.size()) >= call.Rules.RecruitingFieldConfig().RookiesLimit;
    if (isFull && last != rookies.begin()) return last[-1] = added;
    return *rookies.insert(last, added);
}

void AddWonLegendToRecruits(const Call& call, Rookies& rookies) {
    for (const auto& promise : call.Rules.RecruitingFieldConfig().VipCampaignClasses)
        for (const SoldierClass legend : promise.SoldierClasses) {
            if (HasLegendarySoldier(call, legend) || !HasWonStage(call, promise)) continue;
            const auto known = FindRecruit(rookies, legend);
            const Ref<Rookie> place = known != rookies.end() ? *known : AddForWonLegend(call, rookies);
            place->InitialProfile = MakeLegendaryProfile(call, legend);
            return;
        }
}

Rookies PickRookies(Call& call, RookiesGenerationType type) {
    const auto& field = call.Rules.RecruitingFieldConfig();
    std::vector<SoldierClass> classes = field.DefaultClasses;
    const CampaignProgressDTO& campaign = *call.Player.CampaignProgress;
    // The classes of the next mission are available as soon as a stage is won, even if its reward is not collected yet.
    const int reached = call.Rules.GetMissionIndex(campaign.MissionId) + (campaign.IsStageCompleted ? 1 : 0);
    for (const auto& each : field.CampaignClasses)
        if (call.Rules.GetMissionIndex(each.MissionId) <= reached)
            classes.insert(classes.end(), each.SoldierClasses.begin(), each.SoldierClasses.end());

    Random random = call.NewRandom();
    Rookies rookies;
    // New recruits get new indices, so that a late request for an old recruit can't hire a new recruit.
    const int first = NextIndex(call.Player.RecruitingField->Rookies);
    const int best = call.BestLevel();
    const bool isBeginner = type == RookiesGenerationType::Initial;
    const bool isAdvanced = type == RookiesGenerationType::PaidAdvanced;
    for (int index = first; index < first + field.RookiesLimit; ++index) {
        const bool isBetter = !isBeginner && random.CheckChance(configuration::RecruitRange::BetterChance);
        const auto range = call.Rules.GetRecruitRange(type, best, index == first, isBetter);
        const int level = isBeginner ? 1 : random.Range(range.LowestLevel, range.HighestLevel + 1);
        const SoldierGrade grade = call.Rules.GetGradeForLevel(level, range.Grade);
        // Advanced recruits are already trained, so that they are better even if their grade allows only a low level.
        const int trainings = isAdvanced ? call.Rules.GetMaxTrainingNumber(level) : 0;
        const SoldierClass soldierClass = *SelectRandom(classes, random);
        // A beginner chooses between different classes.
        if (isBeginner && classes.size() > 1) std::erase(classes, soldierClass);
        auto profile = MakeRandomProfile(soldierClass, grade, level, trainings, random, call.Rules);
        GiveUniqueName(call, profile.Class, profile.FullName, rookies);
        rookies.push_back(New(Rookie{.Index = index, .InitialProfile = std::move(profile)}));
    }
    AddWonLegendToRecruits(call, rookies);
    MaybeAddLegendToRecruits(call, type, rookies, random);
    return rookies;
}

}  // namespace kestrova::local_server
