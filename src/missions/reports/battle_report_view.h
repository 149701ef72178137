#pragma once

#include "engine/ui/controls.h"
#include "foundation/game/player_records.h"

namespace kestrova::missions {

/// A battle with another player in a line, and what can be done about it.
class BattleReportView : public Component {
    COMPONENT(BattleReportView, Component)
    FIELD(Handle<Sprite>, RankIcon)
    FIELD(Handle<Label>, OpponentName)
    FIELD(Handle<Label>, TimeElapsed)
    FIELD(Handle<Label>, BattleOutcome)
    FIELD(Handle<Sprite>, OutcomeGround)  // seen from afar: won or lost
    // Rating, cash and stars: what it brought, or cost.
    FIELD(std::vector<Handle<SceneObject>>, Rewards)
    FIELD(std::vector<Handle<Label>>, Amounts)
    FIELD(Handle<Button>, CollectButton)
    FIELD(Handle<Label>, CollectAmount)
    FIELD(Handle<Button>, RevengeButton)  // red while there is something to avenge
    FIELD(Handle<Button>, ReplayButton)

    void Created() override;
    void Show(const BattleReport& report);

private:
    void ShowRewards(const PlayerReward& reward) const;
    void Collect();
    void TakeRevenge() const;

    BattleReport report_;
};

}  // namespace kestrova::missions
