#include "tutorial/story/offline_arena.h"

#include "foundation/assets.h"
#include "foundation/json/json.h"
#include "networking/mapping/entities_dto_mapper.h"
#include "ui/text/loc.h"

namespace kestrova::tutorial {

namespace {

constexpr std::array waves{"battles/TutorWave1.json", "battles/TutorWave2.json"};
constexpr BattleLocationName place = BattleLocationName::MultiwaveDesert;

Ref<SimulationInfo> ReadWave(int wave) {
    return New<SimulationInfo>(FromJson<SimulationInfo>(Assets::Read(waves.at(std::size_t(wave)))));
}

/// Everybody stands and is well; how it ends, the log tells.
model::BattlePreparingState PrepareWave(int wave) {
    const Ref<BattleInfo> battle = ReadWave(wave)->BattleInfo;
    for (const auto& squad : battle->Squads)
        for (const auto& soldier : squad->AllSoldiers) {
            soldier->IsDead = false;
            soldier->Health = soldier->MaxHealth;
        }
    SquadInfo& own = battle->AttackerSquad();
    own.Name = ui::Loc::GetTranslation("Battle", own.Name);
    auto state = std::make_shared<model::BattlePreparingStateData>();
    state->BattleType = BattleType::CampaignMission;
    state->BattleLocationBack = {.LocationName = place, .Segments = {1, 2, 3}};
    state->BattleInfo = battle;
    state->PreparingTimer->Start(TimeSpan::Days(1));  // he has all the time that he wants
    state->CurrentWaveIndex = wave;
    state->WavesCount = int(waves.size());
    state->IsStoryBattle = true;
    return state;
}

std::shared_ptr<const model::BattleData> FightWave(int wave) {
    auto battle = std::make_shared<model::BattleData>();
    battle->SimulationInfo = ReadWave(wave);
    battle->PlayerCamp = Camp::Attacker;
    for (const auto& soldier : battle->PlayerSquadInfo().GetSoldiers())
        battle->PlayerArmyResult.push_back(
            networking::CreateSoldierBattleResultData(*soldier, std::make_shared<model::Wound>()));
    battle->TotalReward.Money = {.Real = 10, .Virtual = 2000};
    battle->TotalReward.SkillPoints = 2;
    battle->BattleResult = BattleResult::Win;
    battle->BattleLocationName = place;
    return battle;
}

}  // namespace

void OfflineArena::InitiateBattle(const model::BattleEntrances& battles) {
    currentWave_ = 0;
    battles.Prepare(PrepareWave(currentWave_), *this, place);
}

void OfflineArena::ContinueBattle(const model::AttackerVictimPairs&) {
    const int fought = currentWave_++;
    const bool isLast = currentWave_ == int(waves.size());
    auto profile = std::make_shared<model::PlayerProfileData>();
    profile->CampaignProgressData.IsCompleted = isLast;
    if (!isLast) profile->BattlePreparingStateData = PrepareWave(currentWave_);
    BattleLogReceived.Raise({.BattleData = FightWave(fought), .Profile = profile});
}

}  // namespace kestrova::tutorial
