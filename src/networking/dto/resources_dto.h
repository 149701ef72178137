#pragma once

#include "foundation/money.h"

#include <optional>

namespace kestrova::networking {

// Records with the player's balances after an operation.

struct PlayerResourcesDTO {
    RECORD(PlayerResourcesDTO)
    FIELD(Money, Balance)
    FIELD(int, SkillPoints)
    FIELD(int, SoldierXP)
};

struct RenameResponseDTO : PlayerResourcesDTO {
    RECORD(RenameResponseDTO, PlayerResourcesDTO)
    FIELD(std::string, ChangedName)
};
struct BuyResourceProductResponseDTO : PlayerResourcesDTO {
    RECORD(BuyResourceProductResponseDTO, PlayerResourcesDTO)
    FIELD(std::string, ProductId)
};

}  // namespace kestrova::networking
