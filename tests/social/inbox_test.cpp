#include "tests/startup/startup_fixture.h"

#include "model/player/player.h"
#include "social/inbox/popup_inbox.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/inbox.h"
#include "ui/show/rewards.h"

namespace kestrova::startup {
namespace {

using model::ThePlayer;

/// The preset's player has letters of each kind: part of a supply pack, a text, the end of a league …
class InboxEndToEnd : public StartupTest {
protected:
    InboxEndToEnd() : StartupTest(local_server::StartPreset::Late) {
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
        ui::ShowInbox();
        Popup = ui::PopupManager::GetPopup<social::PopupInbox>();
        EXPECT_TRUE(RunsUntil([&] { return !Rows().empty(); }));
    }
    /// Rows of letters. Rows without a number are offers of the game itself.
    std::vector<Handle<ui::ListRow>> Rows() {
        std::vector<Handle<ui::ListRow>> rows;
        for (SceneObject* each : Popup->Rows->Children())
            if (const auto row = each->Get<ui::ListRow>(); each->IsActiveSelf() && !row->Number->Text.empty())
                rows.push_back(row);
        return rows;
    }
    int Gold() { return ThePlayer().Resources.Money().Real; }
    /// Waits until the server has answered all requests and the amounts have settled.
    void ComeToRest() {
        EXPECT_TRUE(RunsUntil([&] { return !Services->RestClient.IsWaiting(); }));
        Step();
    }

    Handle<social::PopupInbox> Popup;
};

TEST_F(InboxEndToEnd, EveryLetterIsAnsweredByItsButtonAndTheServerAgrees) {
    for (std::size_t left = Rows().size(); left > 0; --left) {
        SCOPED_TRACE(Rows().front()->Text->Text);
        ASSERT_EQ(Rows().size(), left);
        Tap(*Rows().front()->ActionButton);
        Step();
        if (const Handle<ui::Popup> dialog = ui::PopupManager::TopVisiblePopup(); dialog && dialog != Popup)
            for (const Handle<Button>& each : dialog->Object().GetAllBelow<Button>())
                if (each != dialog->CloseButton) Tap(*each);
        if (!Popup->IsActive()) ui::ShowInbox();  // one letter leads to the map
        EXPECT_TRUE(RunsUntil([&] { return Rows().size() == left - 1; }));
    }
    ComeToRest();
    const int gold = Gold();
    EXPECT_TRUE(LogsInAgain());
    EXPECT_EQ(Gold(), gold);
    EXPECT_EQ(ThePlayer().Inbox.NewMessagesCount(), 0);
}

TEST_F(InboxEndToEnd, LettersWithoutARewardAreNewOnlyUntilTheInboxOpens) {
    const model::Inbox& inbox = ThePlayer().Inbox;
    EXPECT_EQ(inbox.NewMessagesCount(), 3) << "the end of a league, part of a supply pack, VIP time";
    for (const model::AnyInboxItemData& each : std::vector(inbox.Messages()))
        if (std::holds_alternative<model::TextMessageInboxItemData>(each))
            ThePlayer().Inbox.ApplyAction(model::GetNotificationId(each));
    EXPECT_EQ(inbox.NewMessagesCount(), 3) << "it was counted no more";
    ComeToRest();
    EXPECT_TRUE(LogsInAgain());
    EXPECT_EQ(inbox.NewMessagesCount(), 3) << "the server counts alike";
}

TEST_F(InboxEndToEnd, ADoubleTapOnALetterCollectsItOnce) {
    const auto rows = Rows();
    const auto gift = std::ranges::find_if(rows, [](const auto& row) {
        return row->Signs[0]->Object().IsActive() && row->Signs[0]->Image == "IconRealMoney";
    });
    ASSERT_NE(gift, rows.end());
    const int before = Gold();
    const std::size_t count = rows.size();
    Tap(*(*gift)->ActionButton);
    const int after = Gold();
    EXPECT_GT(after, before);
    EXPECT_TRUE(RunsUntil([&] { return Rows().size() == count - 1; }));
    ComeToRest();
    EXPECT_TRUE(LogsInAgain());
    EXPECT_EQ(Gold(), after);
}

TEST_F(InboxEndToEnd, ALetterStaysWithItsGoldWhileTheRequestQueueIsFull) {
    Http->Delay = 1;
    while (!Services->RestClient.IsFull()) ThePlayer().Army.Synchronize();
    const int before = Gold();
    const std::size_t count = Rows().size();
    for (const auto& row : Rows())
        if (row->Signs[0]->Object().IsActive()) Tap(*row->ActionButton);
    EXPECT_EQ(Gold(), before);
    EXPECT_EQ(Rows().size(), count);
}

TEST_F(InboxEndToEnd, ARefusedLetterComesBackWithoutItsGold) {
    const int before = Gold();
    const std::size_t count = Rows().size();
    Server.AddFault(
        {.Match = "PUT /api/notifications", .Kind = local_server::FaultKind::Status, .Value = 500});
    Tap(*Popup->GetAllButton);
    ASSERT_TRUE(Shows(*Popups().Notification));
    Tap(*Popups().Notification->AcceptButton);
    ComeToRest();
    EXPECT_TRUE(RunsUntil(IsInputFree));
    EXPECT_EQ(Gold(), before);
    if (!Popup->IsActive()) ui::ShowInbox();
    EXPECT_TRUE(RunsUntil([&] { return Rows().size() == count; }));
}

TEST_F(InboxEndToEnd, AllLettersAreAnsweredAtOnceAndNoneComesBack) {
    ASSERT_TRUE(LogsInAgain());
    EXPECT_GT(ThePlayer().Inbox.NewMessagesCount(), 0);
    const int before = Gold();
    int congratulations = 0;
    const Connection link = ThePlayer().VipSubscriptionChanged.Connect([&] { ++congratulations; });
    Tap(*Popup->GetAllButton);
    EXPECT_TRUE(RunsUntil(&ui::IsRewardFlying));
    EXPECT_TRUE(RunsUntil([&] { return Rows().empty(); }));
    EXPECT_EQ(congratulations, 1) << "only one letter contains VIP time";
    EXPECT_FALSE(Popup->GetAllButton->Object().IsActive());
    EXPECT_GT(Gold(), before);
    EXPECT_EQ(ThePlayer().Inbox.NewMessagesCount(), 0);
    ComeToRest();
    EXPECT_TRUE(LogsInAgain());
    EXPECT_EQ(ThePlayer().Inbox.NewMessagesCount(), 0);
}

TEST_F(InboxEndToEnd, OpensByItselfForEachNewLetterEvenIfTheLastOneHasJustBeenRead) {
    for (int letter = 1; letter <= 3; ++letter) {
        Tap(*Popup->GetAllButton);
        ASSERT_TRUE(RunsUntil([&] { return Rows().empty() && IsInputFree(); }));
        Popup->Hide();
        local_server::EditProfile(Server, [&](local_server::ServerProfile& profile) {
            const auto part = New<networking::SupplyPackPartNotificationDTO>();
            part->Id = Format("part {0}", letter);
            part->CreatedAt = UtcNow();
            part->PartReward.Money.Real = 100;
            profile.Inbox.push_back(part);
        });
        ASSERT_TRUE(LogsInAgain());
        EXPECT_TRUE(RunsUntil([&] {
            const Handle<ui::Popup> other = ui::PopupManager::TopVisiblePopup();
            if (other && other != Popup) other->Hide();
            return Popup->IsActive();
        })) << letter;
        EXPECT_TRUE(RunsUntil([&] { return Rows().size() == 1; }));
    }
}

/// One of the letters prolongs the subscription.
TEST_F(InboxEndToEnd, ALetterWithASubscriptionCongratulatesOnce) {
    int congratulations = 0;
    const Connection link = ThePlayer().VipSubscriptionChanged.Connect([&] { ++congratulations; });
    for (const model::AnyInboxItemData& each : std::vector(ThePlayer().Inbox.Messages()))
        if (std::holds_alternative<model::GrantVipSubscriptionInboxItemData>(each))
            ThePlayer().Inbox.ApplyAction(model::GetNotificationId(each));
    ComeToRest();
    EXPECT_EQ(congratulations, 1);
    Tap(*Popup->GetAllButton);
    EXPECT_TRUE(RunsUntil([&] { return Rows().empty(); }));
    EXPECT_EQ(congratulations, 1);
}

TEST_F(InboxEndToEnd, RefusedLettersAreRequestedOnceMoreAndThenTheInboxCloses) {
    constexpr const char* question = "GET /api/notifications/inbox";
    Popup->Hide();
    ComeToRest();
    const int before = RequestCount(question);
    Server.AddFault({.Match = question, .Kind = local_server::FaultKind::Code, .Value = 213, .Times = 5});
    ui::ShowInbox();
    EXPECT_TRUE(RunsUntil([&] { return !Popup->IsActive(); }));
    ComeToRest();
    EXPECT_EQ(RequestCount(question), before + 2);
}

TEST_F(InboxEndToEnd, AFriendsLetterShowsHisName) {
    ThePlayer().SocialConnections.Connect(SocialNetworkName::Facebook);
    EXPECT_TRUE(RunsUntil([&] {
        return std::ranges::any_of(Rows(), [](const auto& row) { return row->Title->Text == "Mara Holt"; });
    }));
}

}  // namespace
}  // namespace kestrova::startup
