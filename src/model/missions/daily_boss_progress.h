#pragma once

#include "model/missions/battle_launcher.h"
#include "model/missions/mission_storages.h"

namespace kestrova::model {

/// A boss of the day. If the player loses, the boss keeps his damage until the next battle.
class DailyBoss : public Runnable {
public:
    explicit DailyBoss(const DailyBossData& data);

    const std::string Id;  // also the text key of his name
    const int ActiveStageIndex;
    const bool IsCompleted;
    const std::shared_ptr<const CountdownTimer> VisibilityTimer;

    const std::vector<model::Stage>& Stages() const { return stages_; }  // by stage index
    bool IsActive() const { return IsInProgress(); }
    bool IsVisible() const { return VisibilityTimer->IsInProgress(); }

private:
    std::vector<model::Stage> stages_;
};

/// A daily boss who is announced but can't be fought yet.
class UpcomingDailyBoss : public Runnable {
public:
    UpcomingDailyBoss(std::string id, Ref<QuickTimer> timer)
        : Runnable(std::move(timer)), Id(std::move(id)) {}
    const std::string Id;
};

class DailyBossProgress : public BattleLauncher {
public:
    DailyBossProgress(Player& player, DailyBossSummaryStorage& storage,
                      networking::DailyBossComponent& component)
        : BattleLauncher(player, component, BattleType::DailyBossMission),
          storage_(storage),
          component_(component) {}

    Event<> Updated;  // raised when new data were received from the server

    const std::vector<std::shared_ptr<DailyBoss>>& ScheduledDailyBosses() const { return scheduled_; }
    const std::vector<std::shared_ptr<UpcomingDailyBoss>>& UpcomingDailyBosses() const { return upcoming_; }
    const std::vector<DailyBossStageResult>& DailyBossStageResults() const { return results_; }
    std::shared_ptr<DailyBoss> SelectedDailyBoss() const;  // throws InvalidOperationError if there is none
    std::shared_ptr<const MissionSummary> GetMission(const std::string& bossId, int stageIndex) const;
    std::shared_ptr<DailyBoss> GetBoss(const std::string& id) const;  // null if there is none
    int GetRating(const DailyBoss& boss, int stageIndex) const;       // number of stars
    /// The index of the highest stage that the player can fight: the one after the last stage for which he has a
    /// rating.
    int GetHighestOpenStage(const DailyBoss& boss) const;
    /// The boss's remaining health in this stage, as a share of his full health from 0 to 1.
    float GetHealthShare(const DailyBoss& boss, int stageIndex) const;
    /// The boss's maximum health, including the bonus of his active cards.
    static int GetFullHealth(const MissionSummary& mission);
    Runnables GetRunnables() const;

    void UpdateData(const DailyBossProgressData& data);
    void InitiateBattle() override {
        Initiate(component_.InitiateMission(SelectedMission().Id, SelectedMission().Stage));
    }
    void GoToBattleLocation(const BattlePreparingState& state) override;
    void Synchronize();

private:
    void MissionComponent_ContinueMissionSucceeded(const BattleLogReceivedEventArgs& wave) override;
    int GetSelectedStageHealth() const;  // health of the selected boss in the selected stage; 0 if he is gone

    DailyBossSummaryStorage& storage_;
    networking::DailyBossComponent& component_;
    std::vector<std::shared_ptr<DailyBoss>> scheduled_;
    std::vector<std::shared_ptr<UpcomingDailyBoss>> upcoming_;
    std::vector<DailyBossStageResult> results_;
    Connection expirations_;
};

}  // namespace kestrova::model
