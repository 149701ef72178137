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

// The army and what its soldiers can do.

struct SkillSlotDTO {
    RECORD(SkillSlotDTO)
    FIELD(int, Index)
    FIELD(std::optional<SkillData>, Entity)  // none: it is empty
    FIELD(SlotState, State)
    FIELD(bool, ForActive)
};

struct TemporarySkillDTO {
    RECORD(TemporarySkillDTO)
    FIELD(SkillData, Item)
    FIELD(TimeSpan, RemainingTime)
};

/// Whatever evolves in the army; a soldier or, in all other cases, a card.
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
    FIELD(int, Number)  // of the current or last one
    FIELD((Dictionary<BaseParameter, int>), ParametersDistribution)
    FIELD(Ref<QuickTimer>, Timer)
};

/// What any soldier shows: an own one, a friend's, an enemy.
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
    FIELD(std::vector<TemporarySkillDTO>, TemporarySkills)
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
