#pragma once

#include "engine/templates/fields.h"
#include "foundation/game/mission_type.h"
#include "foundation/game/offer_type.h"
#include "foundation/game/soldier.h"

/// Colours with a meaning, e.g. those of the soldiers' grades. Their values are in assets/theme.json.
namespace kestrova::ui::GameColors {

Color ConditionMatch();
Color ConditionNotMatch();
Color Of(SoldierGrade grade);              // white for an unknown grade
Color Of(MissionType mission);             // the background of the mission type's icon
Color Of(ResourceOfferProductType offer);  // the glow behind the offer in the shop; black for an unknown one

struct CampaignStageColors {
    Color Locked, Completed, Current;
};
CampaignStageColors CampaignStage();

}  // namespace kestrova::ui::GameColors
