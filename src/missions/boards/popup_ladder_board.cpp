#include "missions/boards/popup_ladder_board.h"

#include "engine/templates/register_component.h"
#include "missions/boards/ladder_rows.h"
#include "model/player/player.h"
#include "ui/lists/scrolling.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/missions.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(PopupLadderBoard)

using model::LadderLeaderboardsData, model::ThePlayer, ui::Loc::GetTranslation;

void PopupLadderBoard::Created() {
    Popup::Created();
    Listen(ShowPrizesButton->Click, [this] { ShowPage(true); });
    Listen(BackButton->Click, [this] { ShowPage(false); });
}

void PopupLadderBoard::Open(std::shared_ptr<model::LadderOpponent> ladder) {
    if (IsActive()) return;
    ladder_ = std::move(ladder);
    Show();
    whileShown_ = again_.AtLogin([this] { RepeatRequest(); }, [this] { Hide(); });
    whileShown_ += Timer->CountdownFinished.Connect([this] { ShowDescription(); });
    RequestLeaderboard();
}

/// Requests the table again after a login, which replaces all LadderOpponent objects. Closes the popup if the league no
/// longer exists.
void PopupLadderBoard::RepeatRequest() {
    const auto renewed = ThePlayer().Ladder.GetLadder(ladder_->Id);
    if (!renewed) return Hide();
    ladder_ = renewed;
    RequestLeaderboard();
}

void PopupLadderBoard::Hide() {
    answer_.Disconnect();
    Popup::Hide();
}

void PopupLadderBoard::ShowExample() { Open(ThePlayer().Ladder.GetLadders().front()); }

void PopupLadderBoard::RequestLeaderboard() {
    ShowLadder();
    LeaderboardPage->SetActive(false);
    PrizesPage->SetActive(false);
    answer_ = ladder_->LeaderboardsLoaded.Once([this](const LadderLeaderboardsData& leaderboard) {
        again_.MarkAnswered();
        ShowPage(false);
        Fill(leaderboard);
        FillPrizes(leaderboard);
    });
    ladder_->RequestLeaderboard();
    ui::BlockInputUntilAnswer();
}

void PopupLadderBoard::ShowLadder() {
    const std::string& name = ladder_->NameLocalizationKey;
    SetCaption(GetTranslation("Ladder", name));
    LadderIcon->Image = "Icon" + name;
    Timer->Show({.Timer = ladder_,
                 .TimeFormat = ui::TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed,
                 .ZeroTimerText = GetTranslation("Ladder", "Expired")});
    ShowDescription();
    EventDescription->Text = GetTranslation("Ladder", name + "_descr_long");
}

void PopupLadderBoard::ShowDescription() {
    const std::string shortly = ladder_->NameLocalizationKey + "_descr_short";
    Description->Text = GetTranslation("Ladder", ladder_->IsActive() ? shortly : "WaitingResults");
}

void PopupLadderBoard::ShowPage(bool isOfPrizes) {
    LeaderboardPage->SetActive(!isOfPrizes);
    PrizesPage->SetActive(isOfPrizes);
}

void PopupLadderBoard::Fill(const LadderLeaderboardsData& leaderboard) {
    RankSprite->Image = EnumName(leaderboard.Rank);
    RankLabel->Text = GetTranslation("Ranks", EnumName(leaderboard.Rank));
    int position = 0;
    Handle<UILadderBoardItem> own;
    FillRows<UILadderBoardItem>(*Rows, Row, leaderboard.Leaderboard,
                                [&](UILadderBoardItem& row, const LadderParticipantStats& army) {
                                    ++position;
                                    row.Initialize(army, ladder_->NameLocalizationKey, position,
                                                   leaderboard.GetAwardedGroupIndex(position));
                                    const bool isOwn = army.PlayerId == ThePlayer().Id();
                                    row.Highlight(isOwn);
                                    if (isOwn) own = &row;
                                });
    constexpr float gently = 10;
    List->ResetPosition();
    if (own) ui::ScrollItemToCenter(*List, own->Object(), gently);
}

void PopupLadderBoard::FillPrizes(const LadderLeaderboardsData& leaderboard) {
    int index = 0, firstPosition = 1;
    FillRows<UILadderResultItem>(*Prizes, Prize, leaderboard.DistributedLadderAwardedGroups,
                                 [&](UILadderResultItem& row, const std::pair<int, PlayerReward>& group) {
                                     row.Initialize(group.second, index++, firstPosition, group.first);
                                     firstPosition = group.first + 1;
                                 });
}

}  // namespace kestrova::missions

void kestrova::ui::ShowLadderBoard(const std::string& ladderId) {
    const auto ladder = model::ThePlayer().Ladder.GetLadder(ladderId);
    if (ladder) PopupManager::GetPopup<missions::PopupLadderBoard>()->Open(ladder);
}
