#include "foundation/game/soldier_classes.h"
#include "foundation/json/json.h"
#include "networking/dto/account_dto.h"
#include "networking/dto/inbox_dto.h"

#include <gtest/gtest.h>

namespace kestrova::networking {

TEST(WireRecords, TheSignedTextHasTheDeviceTheArmyAndAllVersions) {
    RegisterRequestDTO request;
    request.DeviceId = "d1";
    request.ClientConfigVersion = "7";
    request.CampaignMissionsVersion = 3;
    request.FarmMissionsVersion = 10;
    request.BossMissionsVersion = 11;
    request.LadderMissionVersion = 12;
    request.ArmyName = "Wolves";
    request.Country = "AT";
    request.ClientVersion = "1.2";  // not part of the signed text
    EXPECT_EQ(static_cast<LoginRequestDTO&>(request).Data(), "d1;7;3;10;11;12;");
    EXPECT_EQ(request.Data(), "Wolves;AT;d1;7;3;10;11;12;");
    request.PushWooshHardwareId = "p";
    EXPECT_EQ(request.Data(), "Wolves;AT;d1;7;3;10;11;12;p");
}

TEST(WireRecords, AProfileArrivesAsItWasSent) {
    auto player = New<PlayerDTO>();
    player->Id = "p1";
    player->Army = New<ArmyDTO>();
    player->Army->Evolution = New<SoldierEvolutionDTO>();
    auto soldier = New<SoldierDTO>();
    soldier->Id = 7;
    soldier->Class = SoldierClass::Sniper;
    soldier->SkillSlots.push_back({.Index = 101, .State = SlotState::Unlocked, .ForActive = true});
    player->Army->Soldiers = {soldier};
    player->BattlePreparingState = New<DailyBossBattlePreparingStateDTO>();
    player->GoldMultiplier = 1.5;

    const std::string sent = ToJson(player);
    auto received = FromJson<Ref<PlayerDTO>>(sent);
    EXPECT_EQ(ToJson(received), sent);
    EXPECT_TRUE(received->Army->Evolution.As<SoldierEvolutionDTO>());
    EXPECT_TRUE(received->BattlePreparingState.As<DailyBossBattlePreparingStateDTO>());
    EXPECT_EQ(received->Army->Soldiers.at(0)->SkillSlots.at(0).Index, 101);
}

}  // namespace kestrova::networking
