#pragma once

#include "foundation/game/soldier_classes.h"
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
    const Ref<PlayerDTO> player = MakePlayerWithAllParts();
    player->Id = id;
    player->Army->Evolution = New<EvolutionDTO>();
    player->Army->Evolution->Timer = New<QuickTimer>();
    player->RecruitingField->Timer = New<QuickTimer>();
    player->FarmProgress->Timer = New<QuickTimer>();
    player->RaidProgress->Timer = New<QuickTimer>();
    player->IngameTimeProgress->RenewalTimer = New<QuickTimer>();
    return player;
}

}  // namespace kestrova::networking
