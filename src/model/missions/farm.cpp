#include "model/missions/farm.h"

#include "foundation/logger.h"
#include "model/ask.h"
#include "model/missions/describe_timer.h"

namespace kestrova::model {

Missions Farm::GetMissions() const {
    Missions missions = storage_.Entity();
    std::erase(missions, nullptr);
    return missions;
}
std::shared_ptr<const MissionSummary> Farm::GetMission(const std::string& id) const {
    if (auto mission = FindMissionSummary(storage_.Entity(), id)) return mission;
    throw InvalidOperationError("There is no farm mission " + id + ".");
}

void Farm::UpdateData(const FarmProgressData& data) {
    timer_ = std::make_shared<CountdownTimer>(data.Timer);
    completed_ = timer_->ProcessCompleted.Connect([this] { SynchronizeFarmStorage(); });
    Logger::Log(Format("Timer was updated. Timer {0}, Missions count {1}", DescribeTimer(*timer_),
                       storage_.IsReadyToUse() ? ReadyMissionsCount() : 0),
                DebugGroup::FARM);
}

void Farm::SynchronizeFarmStorage() {
    Ask(answers_, component_.Synchronize(storage_.ConfigVersion()),
        [this](const Ref<networking::FarmProgressDTO>& progress) {
            storage_.Receive(progress, progress && progress->Missions);
            // Ignore a timer that is already over, because its completion would send this request again and again.
            if (progress && progress->Timer && CountdownTimer(progress->Timer).IsInProgress())
                UpdateData({.Timer = progress->Timer});
            Updated.Raise();
        });
}

void Farm::InitiateBattle() {
    currentFarmsVersion_ = storage_.ConfigVersion();
    const std::string id = SelectedMission().Id;
    const auto request = component_.InitiateMission(id);
    answers_ += request->Refused.Connect([this, id] {
        Logger::Log("Farm not found.", DebugGroup::NETWORKING);
        DeleteMission(storage_, currentFarmsVersion_, id);
    });
    Initiate(request);
}
void Farm::GoToBattleLocation(const BattlePreparingState& state) {
    currentFarmsVersion_ = storage_.ConfigVersion();
    SelectMission({BattleType::FarmMission, state->MissionId});
    BattleLauncher::GoToBattleLocation(state);
}
void Farm::WaveFought(const PlayerProfileData& profile, const std::shared_ptr<const BattleData>& battle) {
    if (IsLastWave(profile) && IsWinWave(*battle))
        DeleteMission(storage_, currentFarmsVersion_, SelectedMission().Id);
}

}  // namespace kestrova::model
