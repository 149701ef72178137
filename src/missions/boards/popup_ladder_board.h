#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/scroll_view.h"
#include "model/ask_again.h"
#include "ui/controls/timer_view.h"
#include "ui/popups/popup.h"

namespace kestrova::model {
class LadderOpponent;
struct LadderLeaderboardsData;
}  // namespace kestrova::model

namespace kestrova::missions {

/// The table of a league, scrolled to the player's own army. A second page lists the prizes.
class PopupLadderBoard : public ui::Popup {
    COMPONENT(PopupLadderBoard, Popup)
    FIELD(Handle<Sprite>, LadderIcon)
    FIELD(Handle<ui::TimerView>, Timer)
    FIELD(Handle<SceneObject>, LeaderboardPage)
    FIELD(Handle<Sprite>, RankSprite)
    FIELD(Handle<Label>, RankLabel)
    FIELD(Handle<ScrollView>, List)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Template, Row, "ladder_board_row")
    FIELD(Handle<Label>, Description)
    FIELD(Handle<Button>, ShowPrizesButton)
    FIELD(Handle<SceneObject>, PrizesPage)
    FIELD(Handle<SceneObject>, Prizes)
    FIELD(Template, Prize, "ladder_prize_row")
    FIELD(Handle<Label>, EventDescription)
    FIELD(Handle<Button>, BackButton)

    void Created() override;
    void Hide() override;
    void ShowExample() override;
    /// Opens the popup and requests the table, which appears as soon as the server has answered.
    void Open(std::shared_ptr<model::LadderOpponent> ladder);

private:
    void RequestLeaderboard();
    void RepeatRequest();
    void ShowLadder();
    void ShowDescription();
    void ShowPage(bool isOfPrizes);
    void Fill(const model::LadderLeaderboardsData& leaderboard);
    void FillPrizes(const model::LadderLeaderboardsData& leaderboard);

    std::shared_ptr<model::LadderOpponent> ladder_;
    model::AskAgain again_;
    Connection answer_;
};

}  // namespace kestrova::missions
