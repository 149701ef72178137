#pragma once

#include "model/missions/battle_launcher.h"
#include "model/missions/mission_storages.h"

namespace kestrova::model {

/// One tournament, as long as it lasts and a little longer.
class LadderOpponent : public Runnable {
public:
    LadderOpponent(const networking::LadderOpponentDTO& dto, networking::LadderComponent& component);

    Event<const LadderLeaderboardsData&> LeaderboardsLoaded;

    const std::string Id;
    const std::string NameLocalizationKey;  // also the stem of its pictures
    const int Level;
    const int BattlesCount;  // that the player has fought in it
    const std::shared_ptr<const MissionSummary> Mission;
    const PlayerRank RequiredStartRank;

    bool IsActive() const { return IsInProgress(); }
    bool IsVisible() const { return IsInProgress() || -TimeRemaining() < visibilityTimeout_; }
    bool IsParticipant() const { return BattlesCount > 0; }
    /// At once, if it is at most ten minutes old.
    void RequestLeaderboard();

private:
    networking::LadderComponent& component_;
    TimeSpan visibilityTimeout_;
    std::optional<LadderLeaderboardsData> leaderboards_;
    DateTime leaderboardUpdateTime_;
    Connection answers_;
};

class Ladder : public BattleLauncher {
public:
    Ladder(Player& player, LadderSummaryStorage& storage, networking::LadderComponent& component);

    Event<> LadderMissionsChanged;

    bool IsLadderEnabledForPlayer() const { return storage_.Entity().IsInitialized; }
    const std::vector<std::shared_ptr<LadderOpponent>>& GetLadders() const {  // places may be empty
        return storage_.Entity().LadderOpponents;
    }
    std::shared_ptr<LadderOpponent> GetLadder(const std::string& id) const;  // none: null
    /// A league is over, and the server has not said since what comes after it: it does so at a login or after a battle.
    bool AreNextOnesDue() const;
    Runnables GetRunnables() const;

    void InitiateBattle() override { Initiate(component_.InitiateMission(SelectedMission().Id)); }
    void GoToBattleLocation(const BattlePreparingState& state) override;

private:
    BattleLocationName GetLocation(const BattlePreparingStateData& state) const override {
        return state.BattleLocationBack.LocationName;
    }

    LadderSummaryStorage& storage_;
    networking::LadderComponent& component_;
    DateTime toldAt_;
    Connection storageChanged_;
};

}  // namespace kestrova::model
