#pragma once

#include "foundation/enum.h"

namespace kestrova::missions {

/// Of a mission or a whole stage, seen from where the player stands.
ENUM(CampaignMissionState, Locked, Current, Done)

constexpr CampaignMissionState StateAt(int index, int current) {
    return index < current    ? CampaignMissionState::Done
           : index == current ? CampaignMissionState::Current
                              : CampaignMissionState::Locked;
}

}  // namespace kestrova::missions
