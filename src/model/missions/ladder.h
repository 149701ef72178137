#pragma once

#include "model/missions/battle_launcher.h"
#include "model/missions/mission_storages.h"

namespace kestrova::model {

/// A league in which players compete for a limited time. It stays visible for a while after its end.
class LadderOpponent : public Runnable {
public:
    LadderOpponent(const networking::LadderOpponentDTO& dto, networking::LadderComponent& component);

    Event<const LadderLeaderboardsData&> LeaderboardsLoaded;

    const std::string Id;
    const std::string NameLocalizationKey;  // also the beginning of its pictures' names
    const int Level;
    const int BattlesCount;  // battles that the player has fought in this league
    const std::shared_ptr<const MissionSummary> Mission;
    const PlayerRank RequiredStartRank;

    bool IsActive() const { return IsInProgress(); }
    bool IsVisible() const { return IsInProgress() || -TimeRemaining() < visibilityTimeout_; }
    bool IsParticipant() const { return BattlesCount > 0; }
    /// Loads the leaderboard and raises LeaderboardsLoaded. A leaderboard loaded in the last ten minutes is used again
    /// without a request.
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
    const std::vector<std::shared_ptr<LadderOpponent>>& GetLadders() const {  // entries may be null
        return storage_.Entity().LadderOpponents;
    }
    std::shared_ptr<LadderOpponent> GetLadder(const std::string& id) const;  // null if there is none
    /// Whether a league has ended and the next leagues are not loaded yet. The server sends them with a login or after
    /// a battle.
    bool AreNextLeaguesDue() const;
    Runnables GetRunnables() const;

    void InitiateBattle() override { Initiate(component_.InitiateMission(SelectedMission().Id)); }
    void GoToBattleLocation(const BattlePreparingState& state) override;

private:
    BattleLocationName GetLocation(const BattlePreparingStateData& state) const override {
        return state.BattleLocationBack.LocationName;
    }

    LadderSummaryStorage& storage_;
    networking::LadderComponent& component_;
    DateTime receivedAt_;
    Connection storageChanged_;
};

}  // namespace kestrova::model
