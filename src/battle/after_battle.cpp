#include "battle/after_battle.h"

namespace kestrova::battle {

EndStep StepAfter(EndStep step, const BattleEnd& end, EndStep wish) {
    using enum EndStep;
    const bool isCampaign = end.Type == BattleType::CampaignMission;
    constexpr int firstMissionWithSoldiers = 3;  // beginners return to their base at once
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
