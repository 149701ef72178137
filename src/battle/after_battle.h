#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/game/mission_type.h"

namespace kestrova::battle {

/// The steps between the last shot of a battle and the next mission, in their order.
ENUM(EndStep, Fight, Taunt, Rating, Advert, Reward, Soldiers, Cutscene, Base, Map)

/// What decides which steps follow a battle.
struct BattleEnd {
    BattleType Type{};
    BattleResult Result{};
    bool IsReport = false;  // the player watches a replay from the battle reports
    bool IsStory = false, HasTaunt = false, AsksForRating = false, HasAdvert = false, HasCutscene = false;
    int CampaignMissionIndex = 0;  // index of the next campaign mission
};

/// The step that follows `step`. `wish`: where the player wants to go, Base or Map. Returns `step` itself after the
/// reward of a story battle: the mission's launcher continues from there.
EndStep StepAfter(EndStep step, const BattleEnd& end, EndStep wish = EndStep::Map);

}  // namespace kestrova::battle
