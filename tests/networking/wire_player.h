#pragma once

#include "networking/dto/player_dto.h"

namespace kestrova::networking {

/// A soldier as the server sends him: healthy and idle.
inline Ref<SoldierDTO> WireSoldier(int id) {
    const Ref<SoldierDTO> soldier = New<SoldierDTO>();
    soldier->Id = id;
    soldier->Class = SoldierClass::Trooper;
    soldier->Wound = New<WoundDTO>();
    soldier->Wound->Timer = New<QuickTimer>();
    soldier->Training = New<TrainingDTO>();
    soldier->Training->Timer = New<QuickTimer>();
    return soldier;
}

/// A player's profile with all required records, each of them empty.
inline Ref<PlayerDTO> WirePlayer(const std::string& id = "p1") {
    const Ref<PlayerDTO> player = New<PlayerDTO>();
    player->Id = id;
    player->Money = New<Money>();
    player->Army = New<ArmyDTO>();
    player->Army->Evolution = New<EvolutionDTO>();
    player->Army->Evolution->Timer = New<QuickTimer>();
    player->Arsenal = New<ArsenalDTO>();
    player->StrongBox = New<StrongBoxDTO>();
    player->RecruitingField = New<RecruitingFieldDTO>();
    player->RecruitingField->Timer = New<QuickTimer>();
    player->MilitaryBase = New<MilitaryBaseDTO>();
    player->CampaignProgress = New<CampaignProgressDTO>();
    player->FarmProgress = New<FarmProgressDTO>();
    player->FarmProgress->Timer = New<QuickTimer>();
    player->BossProgress = New<BossProgressDTO>();
    player->DailyBossProgress = New<DailyBossProgressDTO>();
    player->LadderProgress = New<LadderProgressDTO>();
    player->VipCampaignProgress = New<VipCampaignProgressDTO>();
    player->RaidProgress = New<RaidProgressDTO>();
    player->RaidProgress->Timer = New<QuickTimer>();
    player->BattlesStats = New<BattlesStatsDTO>();
    player->SocialConnections = New<SocialConnectionsDTO>();
    player->AdRewards = New<AdRewardsDTO>();
    player->Inventory = New<InventoryDTO>();
    player->ChestProgress = New<ChestProgressDTO>();
    player->SupplyPackProgress = New<SupplyPackProgressDTO>();
    player->OfferProgress = New<OfferProgressDTO>();
    player->PromotedPacks = New<PromotedPacksStateDTO>();
    player->IngameTimeProgress = New<IngameTimeProgressDTO>();
    player->IngameTimeProgress->RenewalTimer = New<QuickTimer>();
    return player;
}

}  // namespace kestrova::networking
