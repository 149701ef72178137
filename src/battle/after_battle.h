#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/game/mission_type.h"

namespace kestrova::battle {

/// The stations between the last shot and the next mission.
ENUM(EndStep, Fight, Taunt, Rating, Advert, Reward, Soldiers, Cutscene, Base, Map)

/// What decides about the way.
struct BattleEnd {
    BattleType Type{};
    BattleResult Result{};
    bool IsReport = false;  // he watches it again, from his base
    bool IsStory = false, HasTaunt = false, AsksForRating = false, HasAdvert = false, HasCutscene = false;
    int CampaignMissionIndex = 0;  // of the next one
};

/// `wish`: where the player wants to go, Base or Map. The step itself: the way ends here, and the mission leads on.
EndStep StepAfter(EndStep step, const BattleEnd& end, EndStep wish = EndStep::Map);

}  // namespace kestrova::battle
