#include "foundation/battle/disposition.h"
#include "foundation/game/weapon_names.h"
#include "foundation/json/json.h"

#include <gmock/gmock.h>

namespace kestrova {
namespace {

using testing::ElementsAre;
using Ways = std::vector<Direction>;

Ref<SoldierInfo> Soldier(int id, Camp camp = Camp::Attacker) {
    const Ref<SoldierInfo> soldier = New<SoldierInfo>();
    soldier->Identity = {.Id = id, .Camp = camp};
    return soldier;
}
Ref<SquadInfo> SquadOf(int count, Camp camp = Camp::Attacker) {
    const Ref<SquadInfo> squad = SquadInfo::Make("Wolves", camp, 0, 0, {.HealingsCount = 2});
    for (int id = 0; id < count; ++id) squad->AddSoldier(Soldier(id, camp));
    return squad;
}
std::vector<int> Rows(const SquadInfo& squad) {
    std::vector<int> rows;
    for (const Ref<SoldierInfo>& each : squad.GetSoldiers()) rows.push_back(each->StartPosition->Y);
    return rows;
}

TEST(Position, FindsTheBestDirectionToAnotherPosition) {
    for (const auto& [x, y, way] : {std::tuple(0, 3, Direction::Up),
                                    {0, -1, Direction::Down},
                                    {-5, 1, Direction::Backward},
                                    {2, 2, Direction::ForwardUp},
                                    {-2, -2, Direction::BackwardDown},
                                    {1, -1, Direction::ForwardDown},
                                    {3, 1, Direction::Forward}}) {
        EXPECT_EQ(Directions::GetDirection(x, y), way) << x << "," << y;
        EXPECT_EQ(Position{}.GetPriorityDirectionsTo({x, y}).front(), way);
    }
    const Ways ways = Directions::GetPriorityDirections(1, 0);
    EXPECT_THAT(Ways(ways.begin(), ways.begin() + 3),
                ElementsAre(Direction::Forward, Direction::ForwardUp, Direction::ForwardDown));
    EXPECT_EQ((Position{0, 0}.GetDistanceTo({3, -2})), 3);
    EXPECT_THROW((Position{1, 1}.GetDirectionTo({1, 1})), InvalidOperationError);
}

TEST(Disposition, PlacesSquadsAndSoldiersWhoJoinLater) {
    const DefaultDispositionManager column;
    for (const auto& [count, rows] :
         {std::pair(1, std::vector{3}), {4, {1, 2, 3, 4}}, {6, {0, 1, 2, 3, 4, 5}}}) {
        const Ref<SquadInfo> squad = SquadOf(count, Camp::Defender);
        column.PlaceSquad(*squad);
        EXPECT_EQ(Rows(*squad), rows);
        EXPECT_EQ(squad->AllSoldiers[0]->StartPosition->X, 9);
        EXPECT_THROW(column.PlaceSquad(*squad), InvalidOperationError);
    }
    for (const auto& [rows, free] : {std::pair(std::vector{1, 2, 3, 4}, 0), {{0, 1, 3}, 2}, {{}, 3}}) {
        const Ref<SquadInfo> squad = SquadOf(0);
        for (const int row : rows) {
            const Ref<SoldierInfo> soldier = Soldier(row);
            soldier->StartPosition = Position{0, row};
            squad->AddSoldier(soldier);
        }
        squad->AddSoldier(Soldier(20), column);
        EXPECT_EQ(squad->AllSoldiers.back()->StartPosition, (Position{0, free}));
    }
    Random random(3);
    const Ref<SquadInfo> squad = SquadOf(6);
    TwoLinesDispositionManager(10, 6, random).PlaceSquad(*squad);
    EXPECT_THAT(Rows(*squad), ElementsAre(3, 2, 4, 1, 5, 0));
}

TEST(SquadInfo, ReplacesItsDead) {
    const DefaultDispositionManager column;
    const Ref<SquadInfo> squad = SquadOf(6);
    column.PlaceSquad(*squad);
    EXPECT_THROW(squad->AddOrReplaceSoldier(Soldier(7), column), InvalidOperationError);
    squad->AllSoldiers[2]->IsDead = true;
    const Ref<SoldierInfo> lent = Soldier(squad->GetNextFriendSoldierId().Id);
    lent->FriendSoldierHelp = New<FriendSoldierHelpInfo>();
    squad->AddOrReplaceSoldier(lent, column);
    EXPECT_EQ(lent->StartPosition, (Position{0, 2}));
    EXPECT_EQ(squad->AllSoldiers.size(), 7u);
    EXPECT_FALSE(squad->GetSoldier({.Id = 2, .Camp = Camp::Attacker}));
    EXPECT_EQ(squad->GetNextFriendSoldierId().Id, 254);
    EXPECT_THROW(squad->AddSoldier(Soldier(9, Camp::Defender)), InvalidOperationError);
}

TEST(SquadInfo, ConsumablesAreLimitedAndRefilledOnce) {
    BattleConsumableAction action = SquadOf(0)->GetConsumableAction(BattleConsumableName::Healing);
    action.Consume(), action.Consume();
    EXPECT_THROW(action.Consume(), InvalidOperationError);
    action.Refill();
    action.AddOne();
    EXPECT_EQ(action.CurrentCount, 2);
    EXPECT_THROW(action.Refill(), InvalidOperationError);
}

TEST(BattleLog, ReadsTheServersJsonAndListsNestedEntriesInOrder) {
    const auto log = FromJson<ActionLog>(
        R"({"SoldierId": {"Id": 3, "Camp": 1}, "ActionName": 2, "Parameters": {"Parameters": {
        "Weapon": 1002, "weapon": 1, "Unknown": {"a": [1]}, "Target": null,
        "Damage": {"$type": "Lumbrook.Kestrova.Common.Simulation.DamageLog, Lumbrook.Kestrova.Common", "ShotsCount": 3,
                   "Items": [{"SoldierId": {"Id": 1}, "Amount": 12, "ShotIndex": 1}]},
        "Amount": {"$type": "Lumbrook.Kestrova.Common.Simulation.ImpactCollection, Lumbrook.Kestrova.Common",
                   "$values": [{"SoldierId": {"Id": 1}, "Amount": 5}]}}},
        "Children": [{"ActionName": 0, "Parameters": {"Parameters": {}}, "Children": [{"ActionName": 101}]}, {"ActionName": 3}]})");
    EXPECT_EQ(log.Parameters.GetParameter<WeaponName>(LogKey::Weapon), WeaponName::AssaultRifle1);
    EXPECT_EQ(log.Parameters.Parameters.size(), 4u);
    const auto damage = log.Parameters.GetParameter<Ref<DamageLog>>(LogKey::Damage);
    EXPECT_EQ(damage->GetItem({.Id = 1, .Camp = Camp::Attacker}, 1)->Amount, 12);
    EXPECT_EQ(damage->GetItem({.Id = 1, .Camp = Camp::Attacker}, 0), nullptr);
    EXPECT_EQ(log.Parameters.GetParameter<Ref<ImpactCollection>>(LogKey::Amount)->Items[0].Amount, 5);
    EXPECT_THROW(log.Parameters.GetParameter(LogKey::Money), KeyNotFoundError);

    std::vector<int> names;
    for (const ActionLog& each : log.Flatten()) {
        names.push_back(int(each.ActionName));
        EXPECT_TRUE(each.Children.empty());
    }
    EXPECT_THAT(names, ElementsAre(2, 0, 101, 3));
    EXPECT_EQ(ToText(*log.SoldierId), "(Defender3)");
    EXPECT_EQ(
        ToText(log),
        "[WeaponAttack] SoldierId: (Defender3), Parameters:{Weapon=1002; Target=; Damage=ShotsCount: 3; "
        "HitsCount: 0; \n{SoldierId:(Attacker1), TargetSoldierId:(Attacker0), Amount:12, Effects:, "
        "IsMortal:False, IsFatal:False, IsCritical:False, ThrowTo:, ShotIndex:1}\n; "
        "Amount=[(Attacker1) : 5; ]; }");
}

TEST(BossAttackDamageCalculator, DamageDependsOnHealthAndAttack) {
    BossAttackDamageCalculator rule;
    rule.MaxHealthCoefficient = 0.1;
    rule.AttackCoefficient = 1;
    DamageCalculationContext context;
    context.Victim.MaxHealth = 1000;
    context.Attack.Burst = 4;
    context.Attacker.Attack = 20;
    context.Attack.MinDmg = 5;
    Random random(5), same(5);
    const double plain = rule.CalculateAttackDamage(context, random);
    EXPECT_GE(plain, 0);
    EXPECT_LE(plain, 99);
    context.ShouldApplyCriticalDamage = true;
    context.Attack.CritMultiplier = 3;
    EXPECT_NEAR(rule.CalculateAttackDamage(context, same), plain * 1.5, 1e-9);
}

}  // namespace
}  // namespace kestrova
