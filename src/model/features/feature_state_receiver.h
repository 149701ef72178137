#pragma once

#include "foundation/enum.h"

#include <string>

namespace kestrova::model {

class Player;

/// Whether the player has completed the main tutorial. Some parts may be left: the lesson about long trainings, and the
/// story, whose last part comes a month later.
bool IsMainTutorialCompleted(const Player& player);

ENUM(FeatureState, Invisible = 1, Available, Unavailable)

/// New players unlock the game's features one by one. This class returns whether the button of a feature is hidden,
/// locked or available. Don't cache the results, because they change during the game.
class FeatureStateReceiver {
public:
    FeatureStateReceiver();  // for ThePlayer()
    FeatureStateReceiver(const Player& player, int sessionNumber)
        : player_(player), sessionNumber_(sessionNumber) {}

    FeatureState GetBattleReportsState() const;
    FeatureState GetArsenalState() const;
    FeatureState GetTrooperListState() const;
    FeatureState GetRecruitSoldiersState() const;
    FeatureState GetRecruitsRerollState() const;
    FeatureState GetRoomUpgradesState() const;
    FeatureState GetInboxState() const;
    FeatureState GetFriendsHelpState() const;
    FeatureState GetLeaderboardsState() const;
    FeatureState GetVipSubscriptionState() const;
    FeatureState GetIngameTimeRewardsState() const;
    FeatureState GetTrainingState() const;
    FeatureState GetFirstAidKitInBattleState() const;
    FeatureState GetLockableRoomsState() const;
    FeatureState GetBackToHomeState() const;

private:
    bool IsMissionCompleted(const std::string& id) const;
    /// Also true for lessons that don't exist any more.
    bool IsLessonCompleted(const std::string& tutorialPart) const;
    bool IsReturningPlayer() const { return sessionNumber_ > 1; }

    const Player& player_;
    int sessionNumber_;
};

}  // namespace kestrova::model
