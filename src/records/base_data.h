#pragma once

#include "configuration/document/soldier_config.h"
#include "foundation/game/room.h"
#include "foundation/timers/quick_timer.h"
#include "records/player_resources_event_args.h"

namespace kestrova::model {

struct RoomImprovementData {
    RoomImprovementName Name{};
    int Level = 0;
};
struct RoomData {
    RoomName Id{};
    std::vector<RoomImprovementData> Improvements;
};
struct MilitaryBaseData {
    std::vector<RoomData> Rooms;
};

/// The recruits on offer and the timer until they are replaced.
struct TrainingFieldData {
    std::vector<Ref<configuration::Rookie>> Rookies;
    Ref<QuickTimer> Timer = New<QuickTimer>();
    int FreeRookiesGenerationAttempts = 0;
};

struct CleanStrongBoxEventArgs : PlayerResourcesEventArgs {
    DateTime LastCollect;
};
struct RecruitmentFieldEventArgs : PlayerResourcesEventArgs {
    model::TrainingFieldData TrainingFieldData;
};

}  // namespace kestrova::model
