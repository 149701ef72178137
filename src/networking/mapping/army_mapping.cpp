#include "foundation/server_time.h"
#include "networking/mapping/entities_dto_mapper.h"

namespace kestrova::networking {

void ThrowMissing(std::string_view record) {
    throw SerializationError("The answer has no " + std::string(record) + ".");
}

std::shared_ptr<model::SkillSlot> ToEntity(const SkillSlotDTO& dto) {
    auto slot = dto.ForActive ? std::make_shared<model::ActiveSkillSlot>(dto.Index, dto.State)
                              : std::make_shared<model::SkillSlot>(dto.Index);
    if (dto.Entity) slot->SetSkill(std::make_shared<model::Skill>(*dto.Entity));
    return slot;
}

model::SkillSlots ToEntities(const std::vector<SkillSlotDTO>& dtos) {
    model::SkillSlots slots;
    slots.reserve(dtos.size());
    for (const SkillSlotDTO& dto : dtos) slots.push_back(ToEntity(dto));
    return slots;
}

SkillSlotDTO ToDTO(const model::SkillSlot& slot) {
    SkillSlotDTO dto;
    dto.Index = slot.Index;
    dto.State = SlotState::Unlocked;
    if (slot.Skill()) dto.Entity = slot.Skill()->Data();
    if (const auto* active = dynamic_cast<const model::ActiveSkillSlot*>(&slot)) {
        dto.ForActive = true;
        dto.State = active->State;
    }
    return dto;
}

static void UpdateAbstractSoldierData(model::AbstractSoldierData& data, const AbstractSoldierDTO& dto) {
    data.Id = dto.Id;
    data.FullName = dto.FullName;
    data.Class = dto.Class;
    data.Genome = dto.Genome;
    data.Grade = dto.Grade;
    data.Level = dto.Level;
    data.Accuracy = dto.Accuracy;
    data.Attack = dto.Attack;
    data.Defense = dto.Defense;
    data.HealthPoints = dto.HealthPoints;
    data.Speed = dto.Speed;
    data.SkillSlots = ToEntities(dto.SkillSlots);
}

model::AbstractSoldierData ToEntity(const AbstractSoldierDTO& dto) {
    model::AbstractSoldierData data;
    UpdateAbstractSoldierData(data, dto);
    return data;
}

model::SoldierData ToEntity(const SoldierDTO& dto) {
    const WoundDTO& wound = Need(dto.Wound);
    const TrainingDTO& training = Need(dto.Training);
    model::SoldierData data;
    UpdateAbstractSoldierData(data, dto);
    data.Experience = dto.Experience;
    data.IsFighter = dto.IsFighter;
    data.FightingSquadIndex = dto.FightingSquadIndex;
    data.Status = dto.Status;
    data.Wound = std::make_shared<model::Wound>(wound.Name, wound.Timer);
    data.Training =
        std::make_shared<model::Training>(training.Timer, training.Number, training.ParametersDistribution);
    data.NextTrainingNumber = data.Training->NextTrainingLevel();
    data.FreeTrainingsCount = dto.FreeTrainingsCount;
    data.FreeTrainingResetsCount = dto.FreeTrainingResetsCount;
    data.MissionsCount = dto.MissionsCount;
    data.KillsCount = dto.KillsCount;
    return data;
}

model::EvolutionData ToEntity(const Ref<EvolutionDTO>& dto) {
    model::EvolutionData data{.Timer = Need(dto).Timer};
    if (const auto soldier = dto.As<SoldierEvolutionDTO>()) data.SoldierId = soldier->SoldierId;
    return data;
}

model::ArmyData ToEntity(const ArmyDTO& dto) {
    model::ArmyData data;
    data.Soldiers.reserve(dto.Soldiers.size());
    for (const auto& soldier : dto.Soldiers) data.Soldiers.push_back(ToEntity(Need(soldier)));
    data.Evolution = ToEntity(dto.Evolution);
    data.IsArsenalExtraSlotsUnlocked = dto.IsArsenalExtraSlotsUnlocked;
    data.FreeTrainingResetsCount = dto.FreeTrainingResetsCount;
    return data;
}

model::ArsenalData ToEntity(const Ref<ArsenalDTO>& dto) {
    // A limit for damaged answers, because an object is created for each slot
    constexpr int mostSlots = 100'000;
    if (!dto) return {};
    if (dto->FreeSlotsCount < 0 || dto->FreeSlotsCount > mostSlots)
        throw SerializationError(Format("No arsenal has {0} free slots.", dto->FreeSlotsCount));
    return {.OccupiedSlots = ToEntities(dto->OccupiedSlots), .FreeSlotsCount = dto->FreeSlotsCount};
}

model::TemporarySkills ToTemporarySkills(const Ref<ArsenalDTO>& dto) {
    model::TemporarySkills skills;
    if (!dto) return skills;
    for (const TemporaryItemDTO& item : dto->TemporarySkills) {
        const auto timer = New<QuickTimer>();
        timer->Start(ServerTime::GetClientRemainingTime(item.RemainingTime));
        skills.push_back(
            std::make_shared<model::TemporarySkill>(std::make_shared<model::Skill>(item.Item), timer));
    }
    return skills;
}

}  // namespace kestrova::networking
