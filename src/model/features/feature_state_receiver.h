#pragma once

#include "foundation/enum.h"

#include <string>

namespace kestrova::model {

class Player;

ENUM(FeatureState, Invisible = 1, Available, Unavailable)

/// New players meet the features of the game one by one: whether the way into one is hidden, open, or shown but locked.
/// Ask again whenever a screen is refreshed.
class FeatureStateReceiver {
public:
    FeatureStateReceiver();  // for the player of the running game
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
    bool HasMission(const std::string& id) const;
    bool HasLesson(const std::string& tutorialPart) const;  // also one that nobody gives
    bool HasAllLessons() const;
    bool IsReturning() const { return sessionNumber_ > 1; }

    const Player& player_;
    int sessionNumber_;
};

}  // namespace kestrova::model
