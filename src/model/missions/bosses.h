#pragma once

#include "model/missions/battle_launcher.h"
#include "model/missions/mission_storages.h"

namespace kestrova::model {

/// A boss whom the player can fight for a limited time.
class BossOpponent : public Runnable {
public:
    BossOpponent(MissionSummary mission, Ref<QuickTimer> timer)
        : Runnable(std::move(timer)), Mission(std::make_shared<const MissionSummary>(std::move(mission))) {}
    const std::shared_ptr<const MissionSummary> Mission;
};

/// The bosses. One appears after a certain number of won attacks.
class Bosses : public BattleLauncher {
public:
    Bosses(Player& player, BossesSummaryStorage& storage, networking::BossComponent& component);

    Event<> BossMissionsChanged;

    int WinsCountAfterBoss() const { return winsCountAfterBoss_; }
    bool HasMissions() const;
    const BossOpponents& GetBosses() const { return storage_.Entity(); }  // entries may be null
    /// The time left to fight the boss. If there is no boss, the remaining time is 0.
    std::shared_ptr<const ITimer> BossTimer() const;
    std::shared_ptr<const MissionSummary> GetMission(const std::string& id) const;  // null if there is none
    Runnables GetRunnables() const;

    void UpdateData(const BossProgressData& data) { winsCountAfterBoss_ = data.AttacksWonCounter; }
    void InitiateBattle() override;
    void GoToBattleLocation(const BattlePreparingState& state) override;

private:
    void ListenToExpirations();
    void WaveFought(const PlayerProfileData& profile,
                    const std::shared_ptr<const BattleData>& battle) override;

    BossesSummaryStorage& storage_;
    networking::BossComponent& component_;
    /// The version of the list of bosses when the running battle began.
    std::int64_t configVersion_ = BossesSummaryStorage::INVALID_CONFIG_VERSION;
    int winsCountAfterBoss_ = 0;
    Connection storageChanged_, expirations_;
};

}  // namespace kestrova::model
