#pragma once

#include "engine/ui/controls.h"
#include "foundation/game/player_records.h"

namespace kestrova::missions {

/// A row in the list of battles against other players, with buttons to collect gold, to take revenge and to watch a
/// replay.
class BattleReportView : public Component {
    COMPONENT(BattleReportView, Component)
    FIELD(Handle<Sprite>, RankIcon)
    FIELD(Handle<Label>, OpponentName)
    FIELD(Handle<Label>, TimeElapsed)
    FIELD(Handle<Label>, BattleOutcome)
    FIELD(Handle<Sprite>, OutcomeGround)  // background in the colour of the battle's result
    // What the player gained or lost: rating, cash and stars, in this order.
    FIELD(std::vector<Handle<SceneObject>>, Rewards)
    FIELD(std::vector<Handle<Label>>, Amounts)
    FIELD(Handle<Button>, CollectButton)
    FIELD(Handle<Label>, CollectAmount)
    FIELD(Handle<Button>, RevengeButton)  // grey if the player can't take revenge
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
