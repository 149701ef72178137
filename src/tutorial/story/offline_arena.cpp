#include "tutorial/story/offline_arena.h"

#include "foundation/assets.h"
#include "foundation/game/opening_reward.h"
#include "foundation/json/json.h"
#include "networking/mapping/entities_dto_mapper.h"
#include "ui/text/loc.h"

namespace kestrova::tutorial {

namespace {

constexpr std::array waves{"battles/TutorWave1.json", "battles/TutorWave2.json"};

Ref<SimulationInfo> ReadWave(int wave) {
    const auto fought = FromJson<SimulationInfo>(Assets::Read(waves[std::size_t(wave) % waves.size()]));
    fought.BattleInfo->WaveIndex = wave;
    return New<SimulationInfo>(fought);
}

}  // namespace

/// The state before the fight of a wave, with all soldiers alive and healthy. CreateBattleData returns the outcome of the
/// fight.
model::BattlePreparingState OfflineArena::CreateBattlePreparingStateData(int wave) const {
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
    state->BattleLocationBack = {.LocationName = battle_.Place, .Segments = battle_.Segments};
    state->BattleInfo = battle;
    state->PreparingTimer->Start(TimeSpan::Days(1));  // practically without a time limit
    state->CurrentWaveIndex = wave;
    state->WavesCount = battle_.WavesCount;
    state->IsStoryBattle = battle_.IsStory;
    return state;
}

std::shared_ptr<const model::BattleData> OfflineArena::CreateBattleData(int wave) const {
    auto battle = std::make_shared<model::BattleData>();
    battle->SimulationInfo = ReadWave(wave);
    battle->PlayerCamp = Camp::Attacker;
    for (const auto& soldier : battle->PlayerSquadInfo().GetSoldiers())
        battle->PlayerArmyResult.push_back(
            networking::CreateSoldierBattleResultData(*soldier, std::make_shared<model::Wound>()));
    battle->TotalReward = OpeningReward();
    battle->BattleResult = BattleResult::Win;
    battle->BattleLocationName = battle_.Place;
    return battle;
}

void OfflineArena::InitiateBattle(const model::BattleEntrances& battles) {
    // Reads the later waves now, so that a damaged file throws here, where the opening can still go on without a
    // battle.
    for (int wave = 1; wave < battle_.WavesCount; ++wave) ReadWave(wave);
    currentWave_ = 0;
    battles.Prepare(CreateBattlePreparingStateData(currentWave_), *this, battle_.Place);
}

void OfflineArena::ContinueBattle(const model::AttackerVictimPairs&) {
    const int fought = currentWave_++;
    const bool isLast = currentWave_ == battle_.WavesCount;
    auto profile = std::make_shared<model::PlayerProfileData>();
    profile->CampaignProgressData.IsCompleted = isLast;
    if (!isLast) profile->BattlePreparingStateData = CreateBattlePreparingStateData(currentWave_);
    BattleLogReceived.Raise({.BattleData = CreateBattleData(fought), .Profile = profile});
}

}  // namespace kestrova::tutorial
