#include "model/features/feature_state_receiver.h"

#include "model/game.h"
#include "model/player/player.h"

namespace kestrova::model {

namespace {

// Missions of the campaign that unlock features when they are completed. The constants are named after the features.
constexpr const char *medicMission = "CampaignMission_Campaign0_Mission1_1",
                     *homeMission = "CampaignMission_Campaign0_Mission3_1",
                     *improvementsMission = "CampaignMission_Campaign0_Mission4_1",
                     *inboxMission = "CampaignMission_Campaign0_Mission5_1",
                     *roomsMission = "CampaignMission_Campaign1A_Mission3_5",
                     *troopersMission = "CampaignMission_Campaign1A_Mission4_7",
                     *friendsMission = "CampaignMission_Campaign1A_Mission5_9";

constexpr std::size_t soldiersForAList = 4;

FeatureState AvailableIf(bool isAvailable, FeatureState otherwise = FeatureState::Invisible) {
    return isAvailable ? FeatureState::Available : otherwise;
}

}  // namespace

// 16_Conclusion has no message. It makes recruiting available before 16-1_Conclusion, whose message speaks of it.
bool IsMainTutorialCompleted(const Player& player) { return !player.IsTutorialPartLeft("16_Conclusion"); }

FeatureStateReceiver::FeatureStateReceiver()
    : FeatureStateReceiver(ThePlayer(), GameContext::Get<IGame>().SessionNumber()) {}

bool FeatureStateReceiver::IsMissionCompleted(const std::string& id) const {
    return player_.Campaign.IsMissionCompleted(id);
}
bool FeatureStateReceiver::IsLessonCompleted(const std::string& tutorialPart) const {
    return !player_.IsTutorialPartLeft(tutorialPart);
}

FeatureState FeatureStateReceiver::GetBattleReportsState() const {
    return AvailableIf(IsMissionCompleted(roomsMission) || player_.PvPBattles() >= 1);
}
FeatureState FeatureStateReceiver::GetArsenalState() const { return AvailableIf(IsLessonCompleted("6_Map")); }
FeatureState FeatureStateReceiver::GetTrooperListState() const {
    return AvailableIf(player_.Army.Soldiers().size() >= soldiersForAList ||
                       IsMissionCompleted(troopersMission));
}
/// Recruiting is unavailable from the end of the lesson "5_2ndRecruit" until the end of the main tutorial.
FeatureState FeatureStateReceiver::GetRecruitSoldiersState() const {
    return AvailableIf(IsMainTutorialCompleted(player_) || !IsLessonCompleted("5_2ndRecruit"),
                       FeatureState::Unavailable);
}
FeatureState FeatureStateReceiver::GetRecruitsRerollState() const {
    return AvailableIf(IsMissionCompleted(improvementsMission));
}
FeatureState FeatureStateReceiver::GetRoomUpgradesState() const {
    return AvailableIf(IsLessonCompleted("12_AfterBattle") || IsMissionCompleted(improvementsMission));
}
FeatureState FeatureStateReceiver::GetInboxState() const {
    return AvailableIf((IsMainTutorialCompleted(player_) && IsReturningPlayer()) ||
                       IsMissionCompleted(inboxMission));
}
FeatureState FeatureStateReceiver::GetFriendsHelpState() const {
    return AvailableIf(IsMissionCompleted(friendsMission));
}
FeatureState FeatureStateReceiver::GetLeaderboardsState() const {
    return AvailableIf(IsMissionCompleted(roomsMission) || player_.PvPBattles() >= 1,
                       FeatureState::Unavailable);
}
FeatureState FeatureStateReceiver::GetVipSubscriptionState() const {
    return AvailableIf(player_.Profile().IsStartedPackPurchased || IsReturningPlayer() ||
                       IsMissionCompleted(inboxMission));
}
FeatureState FeatureStateReceiver::GetIngameTimeRewardsState() const {
    return AvailableIf(IsMissionCompleted(inboxMission), FeatureState::Unavailable);
}
FeatureState FeatureStateReceiver::GetTrainingState() const {
    return AvailableIf(player_.IsLoggedIn() && IsLessonCompleted("13_Builder"));
}
FeatureState FeatureStateReceiver::GetFirstAidKitInBattleState() const {
    return AvailableIf(player_.IsLoggedIn() &&
                       (IsMissionCompleted(medicMission) || IsLessonCompleted("6_Map")));
}
FeatureState FeatureStateReceiver::GetLockableRoomsState() const {
    return AvailableIf(IsMissionCompleted(roomsMission), FeatureState::Unavailable);
}
FeatureState FeatureStateReceiver::GetBackToHomeState() const {
    return AvailableIf(!player_.Army.IsEmpty() && IsMissionCompleted(homeMission));
}

}  // namespace kestrova::model
