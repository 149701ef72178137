#include "model/missions/ladder.h"

#include "foundation/server_time.h"
#include "model/ask.h"
#include "networking/mapping/entities_dto_mapper.h"

namespace kestrova::model {

LadderOpponent::LadderOpponent(const networking::LadderOpponentDTO& dto,
                               networking::LadderComponent& component)
    : Runnable(dto.Timer),
      Id(dto.LadderId),
      NameLocalizationKey(dto.Name),
      Level(dto.Level),
      BattlesCount(dto.BattlesCount),
      Mission(std::make_shared<const MissionSummary>(ToEntity(networking::Need(dto.Mission)))),
      RequiredStartRank(dto.RequiredStartRank),
      component_(component),
      visibilityTimeout_(dto.VisibilityTimeout) {}

void LadderOpponent::RequestLeaderboard() {
    constexpr TimeSpan refreshRate = TimeSpan::Minutes(10);
    if (leaderboards_ && ServerTime::UtcNow() - leaderboardUpdateTime_ <= refreshRate)
        return LeaderboardsLoaded.Raise(*leaderboards_);
    Ask(answers_, component_.GetLeaderboard(Id), [this](const LadderLeaderboardsData& leaderboards) {
        leaderboards_ = leaderboards;
        leaderboardUpdateTime_ = ServerTime::UtcNow();
        LeaderboardsLoaded.Raise(leaderboards);
    });
}

Ladder::Ladder(Player& player, LadderSummaryStorage& storage, networking::LadderComponent& component)
    : BattleLauncher(player, component, BattleType::LadderMission), storage_(storage), component_(component) {
    storageChanged_ = storage_.DataChanged.Connect([this] {
        receivedAt_ = ServerTime::UtcNow();
        LadderMissionsChanged.Raise();
    });
}
std::shared_ptr<LadderOpponent> Ladder::GetLadder(const std::string& id) const {
    for (const auto& ladder : GetLadders())
        if (ladder && ladder->Id == id) return ladder;
    return {};
}
bool Ladder::AreNextLeaguesDue() const {
    // Wait this much longer, because the server's clock may differ
    constexpr TimeSpan moment = TimeSpan::Seconds(3);
    const DateTime now = ServerTime::UtcNow();
    return std::ranges::any_of(GetLadders(), [&](const auto& each) {
        if (!each) return false;
        const DateTime due = now + each->TimeRemaining() + moment;
        return receivedAt_ < due && due <= now;
    });
}
Runnables Ladder::GetRunnables() const {
    Runnables runnables;
    if (!storage_.IsReadyToUse()) return runnables;
    for (const auto& ladder : GetLadders())
        if (ladder) runnables.push_back(ladder);
    return runnables;
}
void Ladder::GoToBattleLocation(const BattlePreparingState& state) {
    SelectMission({BattleType::LadderMission, state->MissionId});
    BattleLauncher::GoToBattleLocation(state);
}

}  // namespace kestrova::model
