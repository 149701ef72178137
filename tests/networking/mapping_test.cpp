#include "foundation/game/skill_names.h"
#include "networking/mapping/entities_dto_mapper.h"

#include "foundation/device_clock.h"
#include "tests/networking/wire_player.h"

#include <gtest/gtest.h>

namespace kestrova::networking {

TEST(Mapping, AProfileOfTheServerIsConvertedForTheGame) {
    const Ref<PlayerDTO> dto = WirePlayer();
    dto->Army->Soldiers = {WireSoldier(7), WireSoldier(9)};
    dto->Army->Soldiers[0]->Training->Number = 4;
    SoldierDTO& strong = *dto->Army->Soldiers[1];
    std::tie(strong.Attack, strong.Defense, strong.Accuracy, strong.HealthPoints, strong.Speed) =
        std::tuple(2, 3, 4, 5, 6);
    dto->Arsenal->OccupiedSlots.push_back(
        {.Index = 203, .Entity = SkillData{.Name = SkillName::WeaponKnife}});
    dto->BattlesStats->PvPWon = 3;

    const model::PlayerProfile profile = ToEntity(*dto);
    EXPECT_EQ(profile->ArmyData.Soldiers.at(0).NextTrainingNumber, 5);
    EXPECT_EQ(profile->ArmyData.Soldiers.at(1).Id, 9);
    for (const BaseParameter each : EnumValues<BaseParameter>())
        EXPECT_EQ(profile->ArmyData.Soldiers.at(1).GetParameterValue(each), int(each)) << EnumName(each);
    EXPECT_EQ(profile->ArmyData.Arsenal.OccupiedSlots.at(0)->Skill()->Name(), SkillName::WeaponKnife);
    EXPECT_EQ(profile->PvPWon, 3);
    EXPECT_FALSE(profile->BattlePreparingStateData);
    EXPECT_FALSE(profile->VipSubscriptionData);
}

TEST(Mapping, AnIncompleteProfileIsRefusedWithTheNameOfTheMissingPart) {
    const Ref<PlayerDTO> dto = WirePlayer();
    dto->MilitaryBase = {};
    try {
        ToEntity(*dto);
        FAIL();
    } catch (const SerializationError& error) {
        EXPECT_STREQ(error.what(), "The answer has no MilitaryBaseDTO.");
    }
}

TEST(Mapping, OnlyActiveSlotsAreLocked) {
    const auto plain = ToEntity(SkillSlotDTO{.Index = 3, .State = SlotState::Locked});
    EXPECT_FALSE(std::dynamic_pointer_cast<model::ActiveSkillSlot>(plain));
    const auto active = std::dynamic_pointer_cast<model::ActiveSkillSlot>(
        ToEntity(SkillSlotDTO{.Index = 100, .State = SlotState::Locked, .ForActive = true}));
    ASSERT_TRUE(active);
    EXPECT_EQ(active->State, SlotState::Locked);
    EXPECT_EQ(ToDTO(*plain).State, SlotState::Unlocked);
    EXPECT_EQ(ToDTO(*active).State, SlotState::Locked);
}

TEST(Mapping, ListsOfMissionsKeepEmptyPlaces) {
    const auto missions = ToEntities(MissionSummaries{New(MissionSummaryDTO{.Id = "a"}), {}});
    ASSERT_EQ(missions.size(), 2u);
    EXPECT_EQ(missions[0]->Id, "a");
    EXPECT_FALSE(missions[1]);

    DailyBossProgressDTO bosses;
    bosses.BossStageResults = {New(DailyBossStageResultDTO{.BossId = "b"}), {}};
    EXPECT_EQ(ToEntity(bosses).DailyBossStageResults.size(), 1u);
}

TEST(Mapping, TheTimeOfTheNextOffersBecomesACountdown) {
    OfferProgressDTO dto;
    EXPECT_FALSE(ToEntity(dto).WaitingNextOffersAt);
    dto.WaitingNextOffersAt = UtcNow() + TimeSpan::Hours(1);
    EXPECT_NEAR(ToEntity(dto).WaitingNextOffersAt->TimeRemaining().TotalMinutes(), 60, 0.1);
}

TEST(Mapping, ABorrowedSoldierHasNoWoundAfterTheBattle) {
    PlayerBattleDTO dto;
    dto.Player = WirePlayer();
    dto.Player->Army->Soldiers = {WireSoldier(7)};
    dto.Player->Army->Soldiers[0]->Wound->Name = WoundName::Serious;
    dto.Player->Army->Soldiers[0]->Training->Number = 2;
    dto.SimulationInfo = New<SimulationInfo>();
    dto.SimulationInfo->BattleInfo = New<BattleInfo>();
    const Ref<SquadInfo> squad = SquadInfo::Make("Wolves", Camp::Attacker, 0, 0);
    for (const int id : {7, 255}) squad->AllSoldiers.push_back(New(SoldierInfo{.Identity = {.Id = id}}));
    dto.SimulationInfo->BattleInfo->Squads = {squad, SquadInfo::Make("Bears", Camp::Defender, 0, 0)};

    const auto battle = ToBattleData(dto);
    ASSERT_EQ(battle->PlayerArmyResult.size(), 2u);
    EXPECT_EQ(battle->PlayerArmyResult[0].Wound->Name(), WoundName::Serious);
    EXPECT_EQ(battle->PlayerArmyResult[0].NextTrainingNumber, 3);
    EXPECT_EQ(battle->PlayerArmyResult[1].Wound->Name(), WoundName::None);
    EXPECT_EQ(battle->PlayerArmyResult[1].NextTrainingNumber, 0);
    EXPECT_EQ(battle->OpponentSquadInfo().Name, "Bears");
}

}  // namespace kestrova::networking
