#include "configuration/document/tutorial_config.h"
#include "model/features/feature_state_receiver.h"
#include "networking/dto/army_dto.h"
#include "tests/model/player_fixture.h"

namespace kestrova::model {
namespace {

using networking::WirePlayer;
using networking::WireSoldier;

/// Tutorial parts with fixed names, because those of the authored document may change.
class Features : public PlayerTest {
protected:
    Features() {
        const auto document = New(*configuration::ClientConfig::Current());
        document->TutorialConfig.clear();
        for (const char* name :
             {"5_2ndRecruit", "6_Map", "12_AfterBattle", "13_Builder", "16_Conclusion", "Story"})
            document->TutorialConfig.emplace_back().Name = name;
        configuration::ClientConfig::SetCurrent(document);
    }
    FeatureStateReceiver At(std::vector<std::string> lessons, int session = 1) {
        Profile->TutorialProgress = std::move(lessons);
        Receive(Profile);
        return {*Player, session};
    }

    Ref<networking::PlayerDTO> Profile = WirePlayer();
};

TEST_F(Features, RecruitingIsUnavailableBetweenTheSecondRecruitAndTheTutorialsEnd) {
    EXPECT_EQ(At({}).GetRecruitSoldiersState(), FeatureState::Available);
    EXPECT_EQ(At({"5_2ndRecruit"}).GetRecruitSoldiersState(), FeatureState::Unavailable);
    EXPECT_EQ(At({"5_2ndRecruit", "16_Conclusion"}).GetRecruitSoldiersState(), FeatureState::Available);
}

TEST_F(Features, TheInboxOpensInTheSecondSessionAfterTheTutorialWithoutWaitingForTheStory) {
    const std::vector<std::string> lessons{"5_2ndRecruit", "6_Map", "12_AfterBattle", "13_Builder",
                                           "16_Conclusion"};
    EXPECT_EQ(At({"6_Map"}, 2).GetInboxState(), FeatureState::Invisible);
    EXPECT_EQ(At(lessons, 1).GetInboxState(), FeatureState::Invisible);
    EXPECT_EQ(At(lessons, 2).GetInboxState(), FeatureState::Available);
}

TEST_F(Features, TheSoldiersListAppearsForAnArmyOfFour) {
    for (int id = 1; id <= 3; ++id) Profile->Army->Soldiers.push_back(WireSoldier(id));
    EXPECT_EQ(At({}).GetTrooperListState(), FeatureState::Invisible);
    Profile->Army->Soldiers.push_back(WireSoldier(4));
    EXPECT_EQ(At({}).GetTrooperListState(), FeatureState::Available);
}

TEST_F(Features, LeaderboardsAreUnavailableUntilTheFirstBattleAgainstAPlayer) {
    EXPECT_EQ(At({}).GetLeaderboardsState(), FeatureState::Unavailable);
    Profile->BattlesStats->PvPLost = 1;
    EXPECT_EQ(At({}).GetLeaderboardsState(), FeatureState::Available);
}

}  // namespace
}  // namespace kestrova::model
