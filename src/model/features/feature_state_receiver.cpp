#include "model/features/feature_state_receiver.h"

#include "model/game.h"
#include "model/player/player.h"

namespace kestrova::model {

namespace {

// The campaign's missions that unlock features, in their order. Each is named after its feature.
constexpr const char *medicMission = "CampaignMission_Campaign0_Mission1_1",
                     *homeMission = "CampaignMission_Campaign0_Mission3_1",
                     *improvementsMission = "CampaignMission_Campaign0_Mission4_1",
                     *inboxMission = "CampaignMission_Campaign0_Mission5_1",
                     *roomsMission = "CampaignMission_Campaign1A_Mission3_5",
                     *troopersMission = "CampaignMission_Campaign1A_Mission4_7",
                     *friendsMission = "CampaignMission_Campaign1A_Mission5_9";

constexpr std::size_t soldiersForAList = 4;

FeatureState Available(bool isAvailable, FeatureState otherwise = FeatureState::Invisible) {
    return isAvailable ? FeatureState::Available : otherwise;
}

}  // namespace

FeatureStateReceiver::FeatureStateReceiver()
    : FeatureStateReceiver(ThePlayer(), GameContext::Get<IGame>().SessionNumber()) {}

bool FeatureStateReceiver::HasMission(const std::string& id) const {
    return player_.Campaign.IsMissionCompleted(id);
}
bool FeatureStateReceiver::HasLesson(const std::string& tutorialPart) const {
    return !player_.IsTutorialPartLeft(tutorialPart);
}
bool FeatureStateReceiver::HasAllLessons() const { return player_.GetTutorialPartsLeft().empty(); }

FeatureState FeatureStateReceiver::GetBattleReportsState() const {
    return Available(HasMission(roomsMission) || player_.PvPBattles() >= 1);
}
FeatureState FeatureStateReceiver::GetArsenalState() const { return Available(HasLesson("6_Map")); }
FeatureState FeatureStateReceiver::GetTrooperListState() const {
    return Available(player_.Army.Soldiers().size() >= soldiersForAList || HasMission(troopersMission));
}
/// Recruiting is unavailable between the lesson about the second recruit and the last lesson.
FeatureState FeatureStateReceiver::GetRecruitSoldiersState() const {
    return Available(HasLesson("16_Conclusion") || !HasLesson("5_2ndRecruit"), FeatureState::Unavailable);
}
FeatureState FeatureStateReceiver::GetRecruitsRerollState() const {
    return Available(HasMission(improvementsMission));
}
FeatureState FeatureStateReceiver::GetRoomUpgradesState() const {
    return Available(HasLesson("12_AfterBattle") || HasMission(improvementsMission));
}
FeatureState FeatureStateReceiver::GetInboxState() const {
    return Available((HasAllLessons() && IsReturning()) || HasMission(inboxMission));
}
FeatureState FeatureStateReceiver::GetFriendsHelpState() const {
    return Available(HasMission(friendsMission));
}
FeatureState FeatureStateReceiver::GetLeaderboardsState() const {
    return Available(HasMission(roomsMission) || player_.PvPBattles() >= 1, FeatureState::Unavailable);
}
FeatureState FeatureStateReceiver::GetVipSubscriptionState() const {
    return Available(player_.Profile().IsStartedPackPurchased || IsReturning() || HasMission(inboxMission));
}
FeatureState FeatureStateReceiver::GetIngameTimeRewardsState() const {
    return Available(HasMission(inboxMission), FeatureState::Unavailable);
}
FeatureState FeatureStateReceiver::GetTrainingState() const {
    return Available(player_.IsLoggedIn() && HasLesson("13_Builder"));
}
FeatureState FeatureStateReceiver::GetFirstAidKitInBattleState() const {
    return Available(player_.IsLoggedIn() && (HasMission(medicMission) || HasLesson("6_Map")));
}
FeatureState FeatureStateReceiver::GetLockableRoomsState() const {
    return Available(HasMission(roomsMission), FeatureState::Unavailable);
}
FeatureState FeatureStateReceiver::GetBackToHomeState() const {
    return Available(!player_.Army.IsEmpty() && HasMission(homeMission));
}

}  // namespace kestrova::model
