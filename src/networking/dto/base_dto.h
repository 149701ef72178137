#pragma once

#include "configuration/document/soldier_config.h"
#include "foundation/game/room.h"
#include "networking/dto/army_dto.h"

#include <optional>

namespace kestrova::networking {

// Records for the base and the recruits.

struct RoomImprovementDTO {
    RECORD(RoomImprovementDTO)
    FIELD(RoomImprovementName, Name)
    FIELD(int, Level)
};
struct RoomDTO {
    RECORD(RoomDTO)
    FIELD(RoomName, Name)
    FIELD(std::vector<RoomImprovementDTO>, Improvements)
};
struct MilitaryBaseDTO {
    RECORD(MilitaryBaseDTO)
    FIELD(std::vector<RoomDTO>, Rooms)
};

struct StrongBoxDTO {
    RECORD(StrongBoxDTO)
    FIELD(DateTime, LastCollect)
};
struct StrongBoxOperationDTO : PlayerResourcesDTO {
    RECORD(StrongBoxOperationDTO, PlayerResourcesDTO)
    FIELD(Ref<StrongBoxDTO>, StrongBox)
};

using configuration::Rookie;

struct RecruitingFieldDTO {
    RECORD(RecruitingFieldDTO)
    FIELD(std::vector<Ref<Rookie>>, Rookies)
    FIELD(int, FreeGenerationsLeft)
    FIELD(Ref<QuickTimer>, Timer)
};
struct RecruitingFieldOperationDTO : PlayerResourcesDTO {
    RECORD(RecruitingFieldOperationDTO, PlayerResourcesDTO)
    FIELD(Ref<RecruitingFieldDTO>, RecruitingField)
};

}  // namespace kestrova::networking
