#pragma once

#include "foundation/battle/damage_calculation.h"
#include "foundation/battle/damage_log.h"
#include "foundation/game/full_name.h"
#include "foundation/game/genome.h"
#include "foundation/game/skill_data.h"
#include "foundation/game/soldier.h"
#include "foundation/game/soldier_class.h"
#include "foundation/money.h"

namespace kestrova {

ENUM(BattleResult, Win, Draw, Lost)
ENUM(BattleConsumableName, Healing, Resurrection, AirStrike, FriendsSoldiersHelp)

struct SkillInfo {
    RECORD(SkillInfo)
    FIELD(SkillName, Name)
    FIELD(int, Level)
    FIELD(int, Value)
    FIELD(int, SlotIndex)
};

/// The friend who has lent a soldier.
struct FriendSoldierHelpInfo {
    RECORD(FriendSoldierHelpInfo)
    FIELD(std::string, FriendFacebookId)
    FIELD(std::string, FriendVkId)
    FIELD(std::string, FriendGoogleId)
    FIELD(std::string, FriendGameCenterId)
    FIELD(std::string, FriendAmazonId)
    FIELD(std::string, FriendAppleId)
    FIELD(int, SoldierId)
};

/// A soldier in a battle: his state at its start and his present state.
struct SoldierInfo {
    RECORD(SoldierInfo)
    FIELD(SoldierIdentity, Identity)
    FIELD(SoldierGrade, Grade)
    FIELD(Ref<FriendSoldierHelpInfo>, FriendSoldierHelp)
    FIELD(kestrova::FullName, FullName)
    FIELD(std::optional<Position>, StartPosition)
    FIELD(WeaponName, StartWeapon, noWeapon)
    FIELD(int, StartLevel)
    FIELD(int, StartExperience)
    FIELD(int, StartKillsCount)
    FIELD(int, Attack)
    FIELD(int, Defense)
    FIELD(int, Accuracy)
    FIELD(int, HealthPoints)
    FIELD(int, Speed)
    FIELD(int, Health)
    FIELD(int, MaxHealth)
    FIELD(SoldierClass, Class)
    FIELD(kestrova::Genome, Genome)
    // What the other side gains if this soldier dies.
    FIELD(Money, MoneyBonus)
    FIELD(int, SkillPointsBonus)
    FIELD(int, SoldierXPBonus)
    FIELD(std::vector<SkillData>, SkillRewards)
    FIELD(int, KillsCount)
    FIELD(int, Experience)
    FIELD(WoundName, FatalWound)
    FIELD(bool, IsDead)
    FIELD(bool, IsDeleted)
    FIELD(std::optional<SoldierIdentity>, DefaultTarget)
    FIELD(std::vector<SkillInfo>, Skills)
    FIELD(Ref<AttackDamageCalculator>, IncomingDamageCalculator)

    bool IsFriendSoldier() const { return bool(FriendSoldierHelp); }
    int ExperienceGained() const { return Experience - StartExperience; }
    int KillsMade() const { return KillsCount - StartKillsCount; }
    void AddSkill(const SkillInfo& skill);  // the first weapon added becomes StartWeapon
};

struct AirStrikeInfo {
    RECORD(AirStrikeInfo)
    FIELD(SoldierIdentity, Target)
    FIELD(int, Damage)
    FIELD(int, DamageArea)
};

/// An action that a squad may use a limited number of times and refill a limited number of times.
struct BattleConsumableAction {
    RECORD(BattleConsumableAction)
    FIELD(int, MaxCount)
    FIELD(int, CurrentCount)
    FIELD(int, MaxRefillsCount)
    FIELD(int, CurrentRefillsCount)

    static BattleConsumableAction Of(int count, int maxRefillsCount);
    bool CanConsume() const { return CurrentCount > 0; }
    void Consume();  // throws InvalidOperationError if none is left
    void AddOne() { CurrentCount += CurrentCount < MaxCount; }
    bool CanRefill() const { return CurrentRefillsCount < MaxRefillsCount; }
    void Refill();  // throws InvalidOperationError if no refill is left
};

struct BattleConsumableActionsData {
    int HealingsCount = 0;
    int ResurrectionsCount = 0;
    int AirStrikesCount = 0;
    int FriendsSoldiersHelpCount = 0;
};

class DispositionManager;

struct SquadInfo {
    RECORD(SquadInfo)
    FIELD(std::string, Name)
    FIELD(kestrova::Camp, Camp)
    FIELD(int, GameRating)
    FIELD(int, PvELevel)
    FIELD(kestrova::BattleResult, BattleResult)
    FIELD(Ref<AirStrikeInfo>, AirStrike)
    FIELD(Money, MoneyEarned)
    FIELD(std::vector<Ref<SoldierInfo>>, AllSoldiers)  // including deleted soldiers
    FIELD(BattleConsumableAction, HealingAction)
    FIELD(BattleConsumableAction, ResurrectionAction)
    FIELD(BattleConsumableAction, AirStrikeAction)
    FIELD(BattleConsumableAction, FriendsSoldiersHelpAction)

    using Soldiers = std::vector<Ref<SoldierInfo>>;
    static constexpr int SoldiersLimit = 6;
    static constexpr int FirstLentId = 255;  // soldiers lent by friends get ids counted down from this
    static Ref<SquadInfo> Make(std::string name, kestrova::Camp camp, int gameRating, int pveLevel,
                               const BattleConsumableActionsData& consumables = {});

    // Copies of the list, without deleted soldiers.
    Soldiers GetSoldiers() const;
    Soldiers GetDeadSoldiers() const;
    Soldiers GetAliveSoldiers() const;
    Soldiers GetWoundedSoldiers() const;
    Soldiers GetUnwoundedSoldiers() const;
    int SoldiersCount() const { return int(GetSoldiers().size()); }
    bool IsFull() const { return SoldiersCount() == SoldiersLimit; }

    // What the other side gains for all dead soldiers of this squad together.
    Money MoneyBonus() const;
    int SkillPointsBonus() const;
    int SoldierXPBonus() const;
    std::vector<SkillData> SkillRewards() const;

    // Throw InvalidOperationError if the soldier can't join the squad.
    void AddSoldier(const Ref<SoldierInfo>& soldier);  // keeps the soldier's position
    void AddSoldier(const Ref<SoldierInfo>& soldier, const DispositionManager& disposition);
    /// Replaces a dead soldier if the squad is full.
    void AddOrReplaceSoldier(const Ref<SoldierInfo>& soldier, const DispositionManager& disposition);
    Ref<SoldierInfo> GetSoldier(SoldierIdentity id) const;
    void RemoveDeadSoldiers();
    void ResetDefaultTargets();
    BattleConsumableAction& GetConsumableAction(BattleConsumableName name);
    SoldierIdentity GetNextFriendSoldierId() const;  // the next free id, see FirstLentId

private:
    template <class Condition>
    Soldiers Where(Condition condition) const;
};

/// The squads of a battle and their starting positions.
struct BattleInfo {
    RECORD(BattleInfo)
    FIELD(int, WaveIndex)
    FIELD(std::vector<Ref<SquadInfo>>, Squads)

    Ref<SquadInfo> GetSquad(Camp camp) const;  // null if the battle has no such squad
    SquadInfo& AttackerSquad() const;          // throws InvalidOperationError if there is none
    SquadInfo& DefenderSquad() const;
    Ref<SoldierInfo> GetSoldier(SoldierIdentity id) const;
    void AddSquad(const Ref<SquadInfo>& squad);
    void PlaceSquad(const Ref<SquadInfo>& squad, const SquadInfo::Soldiers& soldiers,
                    const DispositionManager& disposition);
};

}  // namespace kestrova
