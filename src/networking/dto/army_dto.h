#pragma once

#include "foundation/dictionary.h"
#include "foundation/game/full_name.h"
#include "foundation/game/genome.h"
#include "foundation/game/skill_data.h"
#include "foundation/game/soldier.h"
#include "foundation/game/soldier_class.h"
#include "foundation/timers/quick_timer.h"
#include "networking/dto/resources_dto.h"

#include <optional>

namespace kestrova::networking {

// Records for the army, its soldiers and their cards.

struct SkillSlotDTO {
    RECORD(SkillSlotDTO)
    FIELD(int, Index)
    FIELD(std::optional<SkillData>, Entity)  // empty if the slot has no card
    FIELD(SlotState, State)
    FIELD(bool, ForActive)
};

struct TemporaryItemDTO {
    RECORD(TemporaryItemDTO)
    FIELD(SkillData, Item)
    FIELD(TimeSpan, RemainingTime)
};

/// The running evolution of a card. For the evolution of a soldier, the server sends the derived record.
struct EvolutionDTO {
    RECORD(EvolutionDTO)
    FIELD(Ref<QuickTimer>, Timer)
};
struct SoldierEvolutionDTO : EvolutionDTO {
    RECORD(SoldierEvolutionDTO, EvolutionDTO)
    FIELD(int, SoldierId)
};
struct SkillEvolutionDTO : EvolutionDTO {
    RECORD(SkillEvolutionDTO, EvolutionDTO)
};

struct WoundDTO {
    RECORD(WoundDTO)
    FIELD(WoundName, Name)
    FIELD(Ref<QuickTimer>, Timer)
};

struct TrainingDTO {
    RECORD(TrainingDTO)
    FIELD(int, Number)  // number of the current or last training
    FIELD((Dictionary<BaseParameter, int>), ParametersDistribution)
    FIELD(Ref<QuickTimer>, Timer)
};

/// The data of any soldier: the player's own, a friend's or an enemy.
struct AbstractSoldierDTO {
    RECORD(AbstractSoldierDTO)
    FIELD(int, Id)
    FIELD(kestrova::FullName, FullName)
    FIELD(SoldierClass, Class)
    FIELD(kestrova::Genome, Genome)
    FIELD(SoldierGrade, Grade)
    FIELD(int, Level)
    FIELD(std::vector<SkillSlotDTO>, SkillSlots)
    FIELD(int, Attack)
    FIELD(int, Defense)
    FIELD(int, Accuracy)
    FIELD(int, HealthPoints)
    FIELD(int, Speed)
    FIELD(int, KillsCount)
};
struct SoldierDTO : AbstractSoldierDTO {
    RECORD(SoldierDTO, AbstractSoldierDTO)
    FIELD(int, Experience)
    FIELD(bool, IsFighter)
    FIELD(int, FightingSquadIndex, -1)
    FIELD(SoldierStatus, Status)
    FIELD(int, MissionsCount)
    FIELD(int, FreeTrainingsCount)
    FIELD(int, FreeTrainingResetsCount)
    FIELD(Ref<WoundDTO>, Wound)
    FIELD(Ref<TrainingDTO>, Training)
};

struct ArmyDTO {
    RECORD(ArmyDTO)
    FIELD(bool, IsArsenalExtraSlotsUnlocked)
    FIELD(int, FreeTrainingResetsCount)
    FIELD(Ref<EvolutionDTO>, Evolution)
    FIELD(std::vector<Ref<SoldierDTO>>, Soldiers)
};

struct ArsenalDTO {
    RECORD(ArsenalDTO)
    FIELD(std::vector<SkillSlotDTO>, OccupiedSlots)
    FIELD(int, FreeSlotsCount)
    FIELD(std::vector<TemporaryItemDTO>, TemporarySkills)
};

struct ArmyOperationDTO : PlayerResourcesDTO {
    RECORD(ArmyOperationDTO, PlayerResourcesDTO)
    FIELD(Ref<ArmyDTO>, Army)
    FIELD(Ref<ArsenalDTO>, Arsenal)
};
struct SoldierOperationDTO : PlayerResourcesDTO {
    RECORD(SoldierOperationDTO, PlayerResourcesDTO)
    FIELD(Ref<SoldierDTO>, Soldier)
};
struct ResetTrainingsResponseDTO : SoldierOperationDTO {
    RECORD(ResetTrainingsResponseDTO, SoldierOperationDTO)
    FIELD(int, ArmyFreeTrainingResetsCount)
};
struct SkillSlotOperationDTO : PlayerResourcesDTO {
    RECORD(SkillSlotOperationDTO, PlayerResourcesDTO)
    FIELD(SkillSlotDTO, Slot)
};

}  // namespace kestrova::networking
