#include "model/missions/bosses.h"

#include "foundation/logger.h"

#include <algorithm>

namespace kestrova::model {

Bosses::Bosses(Player& player, BossesSummaryStorage& storage, networking::BossComponent& component)
    : BattleLauncher(player, component, BattleType::BossMission), storage_(storage), component_(component) {
    storageChanged_ = storage_.DataChanged.Connect([this] {
        ListenToExpirations();
        BossMissionsChanged.Raise();
    });
    if (storage_.IsReadyToUse()) ListenToExpirations();
}

void Bosses::ListenToExpirations() {
    expirations_.Disconnect();
    for (const auto& boss : GetBosses())
        if (boss)
            expirations_ += boss->ProcessCompleted.Connect(
                [this, id = boss->Mission->Id] { DeleteMission(storage_, storage_.ConfigVersion(), id); });
}

bool Bosses::HasMissions() const {
    return std::ranges::any_of(GetBosses(), [](const auto& boss) { return bool(boss); });
}
std::shared_ptr<const ITimer> Bosses::BossTimer() const {
    for (const auto& boss : GetBosses())
        if (boss) return boss;
    return std::make_shared<SimpleTimer>(SimpleTimer::CreateZero());
}
std::shared_ptr<const MissionSummary> Bosses::GetMission(const std::string& id) const {
    for (const auto& boss : GetBosses())
        if (boss && boss->Mission->Id == id) return boss->Mission;
    return {};
}
Runnables Bosses::GetRunnables() const {
    Runnables runnables;
    if (!storage_.IsReadyToUse()) return runnables;
    for (const auto& boss : GetBosses())
        if (boss) runnables.push_back(boss);
    return runnables;
}

void Bosses::InitiateBattle() {
    configVersion_ = storage_.ConfigVersion();
    const std::string id = SelectedMission().Id;
    const auto request = component_.InitiateMission(id);
    answers_ += request->Refused.Connect([this, id] {
        Logger::Log("Boss not found.", DebugGroup::NETWORKING);
        DeleteMission(storage_, configVersion_, id);
    });
    Initiate(request);
}
void Bosses::GoToBattleLocation(const BattlePreparingState& state) {
    configVersion_ = storage_.ConfigVersion();
    SelectMission({BattleType::BossMission, state->MissionId});
    BattleLauncher::GoToBattleLocation(state);
}
/// Removes a defeated boss from the list. If the server has sent a newer list during the battle, it stays unchanged.
void Bosses::WaveFought(const PlayerProfileData& profile, const std::shared_ptr<const BattleData>& battle) {
    if (IsLastWave(profile) && IsWinWave(*battle))
        DeleteMission(storage_, configVersion_, SelectedMission().Id);
}

}  // namespace kestrova::model
