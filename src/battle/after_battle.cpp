#include "battle/after_battle.h"

namespace kestrova::battle {

EndStep StepAfter(EndStep step, const BattleEnd& end, EndStep wish) {
    using enum EndStep;
    const bool isCampaign = end.Type == BattleType::CampaignMission;
    // Before this mission, the player returns to the base without seeing the soldiers' results.
    constexpr int firstMissionWithSoldiers = 3;
    switch (step) {
        case Fight:
            if (end.HasTaunt) return Taunt;
            [[fallthrough]];
        case Taunt:
            if (end.AsksForRating) return Rating;
            [[fallthrough]];
        case Rating:
            if (end.HasAdvert) return Advert;
            [[fallthrough]];
        case Advert: return Reward;
        case Reward:
            if (end.IsStory) return Reward;
            return isCampaign && end.CampaignMissionIndex < firstMissionWithSoldiers ? Base : Soldiers;
        case Soldiers:
            if (end.HasCutscene && end.Result == BattleResult::Win) return Cutscene;
            if (end.IsReport) return Base;
            return isCampaign && end.CampaignMissionIndex == firstMissionWithSoldiers ? Base : wish;
        default: return wish;
    }
}

}  // namespace kestrova::battle
