#pragma once

#include "foundation/enum.h"

namespace kestrova::missions {

/// State of a mission or a stage, compared with the player's progress.
ENUM(CampaignMissionState, Locked, Current, Done)

constexpr CampaignMissionState StateAt(int index, int current) {
    return index < current    ? CampaignMissionState::Done
           : index == current ? CampaignMissionState::Current
                              : CampaignMissionState::Locked;
}

}  // namespace kestrova::missions
