#pragma once

#include "engine/templates/fields.h"
#include "foundation/game/mission_type.h"
#include "foundation/game/offer_type.h"
#include "foundation/game/soldier.h"

/// The colours by which the game tells states and kinds apart. assets/theme.json says what they look like.
namespace kestrova::ui::GameColors {

Color ConditionMatch();
Color ConditionNotMatch();
Color Of(SoldierGrade grade);              // white: it has none
Color Of(MissionType mission);             // the ground of its sign
Color Of(ResourceOfferProductType offer);  // what lies behind it in the shop; black: it has none

struct CampaignStageColors {
    Color Locked, Completed, Current;
};
CampaignStageColors CampaignStage();

}  // namespace kestrova::ui::GameColors
