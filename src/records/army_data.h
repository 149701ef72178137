#pragma once

#include "foundation/game/full_name.h"
#include "foundation/game/genome.h"
#include "foundation/game/soldier.h"
#include "foundation/game/soldier_class.h"
#include "records/skill.h"
#include "records/timed_processes.h"

#include <optional>

namespace kestrova::model {

/// What trainings change.
struct SoldierParameters {
    int Accuracy = 0, Attack = 0, Defense = 0, HealthPoints = 0, Speed = 0;
    int NextTrainingNumber = 0;
};

/// The data of any soldier: the player's own, a friend's or an enemy.
struct AbstractSoldierData : SoldierParameters {
    int Id = 0;
    kestrova::FullName FullName;
    SoldierClass Class{};
    kestrova::Genome Genome;
    SoldierGrade Grade{};
    int Level = 0;
    int Experience = 0;
    model::SkillSlots SkillSlots;

    int GetParameterValue(BaseParameter parameter) const;
    /// The weapon in the first active slot with a weapon card. None if the soldier has no weapon card there: he fights
    /// with bare hands.
    WeaponName EquippedWeapon() const;
    model::ActiveSkillSlots ActiveSkillSlots() const { return GetActiveSkillSlots(SkillSlots); }
    std::vector<SkillPointer> ActiveSkills() const { return GetActiveSkills(SkillSlots); }
};

/// What a soldier of the player's army is doing, and what he can do for free.
struct SoldierActivity {
    bool IsFighter = false;
    int FightingSquadIndex = Constants::NotInFightingSquadIndex;
    SoldierStatus Status{};
    std::shared_ptr<model::Wound> Wound = std::make_shared<model::Wound>();
    std::shared_ptr<model::Training> Training = std::make_shared<model::Training>();
    int FreeTrainingsCount = 0;
    int FreeTrainingResetsCount = 0;
};

/// A soldier of the player's army.
struct SoldierData : AbstractSoldierData, SoldierActivity {
    int MissionsCount = 0;
    int KillsCount = 0;
};

using TemporarySkill = TemporaryItem<Skill>;
using TemporarySkills = std::vector<std::shared_ptr<TemporarySkill>>;

struct ArsenalData {
    SkillSlots OccupiedSlots;
    int FreeSlotsCount = 0;
};

struct EvolutionData {
    Ref<QuickTimer> Timer = New<QuickTimer>();  // not started while no soldier or card evolves
    std::optional<int> SoldierId;               // empty if a card evolves
};

struct ArmyData {
    std::vector<SoldierData> Soldiers;
    EvolutionData Evolution;
    bool IsArsenalExtraSlotsUnlocked = false;
    int FreeTrainingResetsCount = 0;
    // These are only set if the army is part of a whole profile.
    ArsenalData Arsenal;
    TemporarySkills SkillTemporaryItems;
};

/// The data that determine a soldier's portrait.
struct AvatarImageParameters {
    int SoldierId = 0;
    kestrova::SoldierClass SoldierClass{};
    kestrova::Genome Genome;
    kestrova::SoldierGrade SoldierGrade{};

    friend bool operator==(const AvatarImageParameters&, const AvatarImageParameters&) = default;
};

}  // namespace kestrova::model
