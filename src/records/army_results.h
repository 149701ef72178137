#pragma once

#include "records/army_data.h"
#include "records/player_resources_event_args.h"

namespace kestrova::model {

struct ArmyEventArgs : PlayerResourcesEventArgs {
    ArmyData Army;
    ArsenalData Arsenal;
};
struct SoldierOperationEventArgs : PlayerResourcesEventArgs {
    model::SoldierData SoldierData;
};
struct ResetTrainingsOperationEventArgs : SoldierOperationEventArgs {
    int ArmyFreeTrainingResetsCount = 0;
};
struct SkillOperationEventArgs : PlayerResourcesEventArgs {
    std::shared_ptr<model::SkillSlot> SkillSlot;
};

}  // namespace kestrova::model
