#include "configuration/game_config_provider.h"
#include "networking/mapping/entities_dto_mapper.h"

#include <algorithm>

namespace kestrova::networking {

model::BattlePreparingState ToEntity(const Ref<BattlePreparingStateDTO>& dto) {
    if (!dto) return {};
    Need(dto->BattleInfo);
    Need(dto->PreparingTimer);
    // A limit for damaged answers, because the screen shows a mark for each wave
    constexpr int mostWaves = 1'000;
    if (dto->WavesCount > mostWaves)
        throw SerializationError(Format("No battle has {0} waves.", dto->WavesCount));
    auto state = std::make_shared<model::BattlePreparingStateData>();
    state->BattleType = dto->BattleType;
    state->BattleLocationBack = dto->LocationBack;
    state->BattleInfo = dto->BattleInfo;
    state->PreparingTimer = dto->PreparingTimer;
    state->CurrentWaveIndex = dto->WaveIndex;
    state->WavesCount = dto->WavesCount;
    state->CurrentReward = dto->CurrentReward;
    state->MissionId = dto->MissionId;
    if (const auto boss = dto.As<DailyBossBattlePreparingStateDTO>()) state->DailyBossId = boss->DailyBossId;
    return state;
}

model::SkillSlots ToSlots(const std::vector<SkillInfo>& skills) {
    model::SkillSlots slots;
    for (const SkillInfo& skill : skills) {
        slots.push_back(std::make_shared<model::ActiveSkillSlot>(skill.SlotIndex, SlotState::Unlocked));
        slots.back()->SetSkill(
            std::make_shared<model::Skill>(SkillData{.Name = skill.Name,
                                                     .Grade = GameConfigProvider().GetGrade(skill.Level),
                                                     .Value = skill.Value,
                                                     .IsInEvolution = false}));
    }
    return slots;
}

model::SoldierBattleResultData CreateSoldierBattleResultData(const SoldierInfo& soldier,
                                                             std::shared_ptr<model::Wound> wound) {
    model::SoldierBattleResultData result;
    result.Id = soldier.Identity.Id;
    result.FullName = soldier.FullName;
    result.Class = soldier.Class;
    result.Genome = soldier.Genome;
    result.Grade = soldier.Grade;
    result.Level = soldier.StartLevel;
    result.Experience = soldier.Experience;
    result.Accuracy = soldier.Accuracy;
    result.Attack = soldier.Attack;
    result.Defense = soldier.Defense;
    result.HealthPoints = soldier.HealthPoints;
    result.Speed = soldier.Speed;
    result.SkillSlots = ToSlots(soldier.Skills);
    result.MaxHealth = soldier.MaxHealth;
    result.ExperienceReward = soldier.ExperienceGained();
    result.KillsReward = soldier.KillsMade();
    result.Wound = std::move(wound);
    result.WoundName = soldier.FatalWound;
    result.IsDead = soldier.IsDead;
    return result;
}

/// The results of a battle for the soldiers in the player's squad. Soldiers lent by friends get no wound, because they
/// don't belong to the player's army.
static std::vector<model::SoldierBattleResultData> GetPlayerArmyResult(const PlayerBattleDTO& dto,
                                                                       const SquadInfo& squad) {
    std::vector<model::SoldierBattleResultData> results;
    const auto& army = Need(Need(dto.Player).Army).Soldiers;
    for (const auto& soldier : squad.AllSoldiers) {
        const auto own = std::ranges::find_if(
            army, [&](const Ref<SoldierDTO>& each) { return each && each->Id == soldier->Identity.Id; });
        if (own == army.end()) {
            results.push_back(CreateSoldierBattleResultData(*soldier, std::make_shared<model::Wound>()));
            continue;
        }
        const model::SoldierData data = ToEntity(**own);
        results.push_back(CreateSoldierBattleResultData(*soldier, data.Wound));
        results.back().NextTrainingNumber = data.NextTrainingNumber;
    }
    return results;
}

std::shared_ptr<model::BattleData> ToBattleData(const PlayerBattleDTO& dto) {
    const Ref<SquadInfo> squad = Need(Need(dto.SimulationInfo).BattleInfo).GetSquad(dto.Camp);
    auto battle = std::make_shared<model::BattleData>();
    battle->Id = dto.Id;
    battle->SimulationInfo = dto.SimulationInfo;
    battle->PlayerCamp = dto.Camp;
    battle->PlayerArmyResult = GetPlayerArmyResult(dto, Need(squad));
    battle->Reward = dto.Reward;
    battle->TotalReward = dto.TotalReward;
    battle->BattleResult = squad->BattleResult;
    battle->BattleLocationName = dto.LocationBack.LocationName;
    battle->Taunt = dto.Taunt;
    return battle;
}

}  // namespace kestrova::networking
