#include "social/leaderboards/popup_leaderboards.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/asset_names.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "model/social/leaderboards_storage.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "social/friends/connecting.h"
#include "ui/lists/scrolling.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/settings/settings_login_item_view.h"
#include "ui/show/friends.h"
#include "ui/show/leaderboards.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"

namespace kestrova::social {

REGISTER_COMPONENT(PopupLeaderboards)

using model::LeaderboardsStorage, model::Player, model::PlayerStats;
using ui::ListLine, ui::ListRow, ui::Loc::GetTranslation;

namespace {

constexpr float lineBelowHeight = 88;  // including the gap to the list

constexpr int medals = 3;

/// The line of an army. On the friends' leaderboard it has a button to visit the army, except during a battle.
ListLine LineOf(const PlayerStats& army, int place, const Player& player, Board board) {
    ListLine line{
        .Number = Format("{0}.", place),
        .Icon = EnumName(GameConfigProvider().GetPlayerRank(army.GameRating)),
        .Medal = place <= medals ? Format("Ladder{0}p", place) : "",
        .Title = army.PlayerName,
        .Values = {{"Pvp", InGroupsOfThree(army.BattlesWon)}, {"trophy", InGroupsOfThree(army.GameRating)}},
        .IsOwn = army.PlayerGameId == player.Id()};
    ui::ArmyOwner owner{
        .GameId = army.PlayerGameId, .ArmyName = army.PlayerName, .GameRating = army.GameRating};
    if (const auto* const user = player.SocialConnections.GetSocialUser(army.PlayerSocialIdentity)) {
        owner.Name = user->FullName();
        owner.Picture = user->Picture;
        line.Text = owner.Name;
        line.Avatar = AvatarOf(*user);
    } else if (line.IsOwn) line.Text = GetTranslation("Social", "MyArmyName");
    const bool isInBase = bool(scene::MilitaryBaseCameraManager::Instance());
    if (line.IsOwn || board != Board::Friends || !isInBase) return line;
    line.Button = GetTranslation("MilitaryBase", "VisitArmy");
    line.HasSteelButton = true;
    line.Tapped = [owner](const ListRow&) { ui::ShowFriendArmy(owner); };
    return line;
}

ListLine LineOf(PlayerRank rank) {
    const auto data = GameConfigProvider().GetPlayerRankData(rank);
    const std::string from = InGroupsOfThree(data.GameRatingMin);
    const std::string ratings =
        IsLast(rank) ? from + "+" : Format("{0} - {1}", from, InGroupsOfThree(data.GameRatingMax));
    return {.Icon = EnumName(rank),
            .Title = GetTranslation("Ranks", EnumName(rank)),
            .Values = {{Constants::Sprites::CASH_ICON, "+" + InGroupsOfThree(data.MoneyRewardWin.Virtual)},
                       {"trophy", ratings}}};
}

std::vector<ListLine> LinesOfRanks(PlayerRank own) {
    std::vector<ListLine> lines;
    for (const PlayerRank rank : EnumValues<PlayerRank>()) {
        lines.push_back(LineOf(rank));
        lines.back().IsOwn = rank == own;
    }
    return lines;
}

std::vector<PlayerStats> ArmiesOn(Board board, const model::LeaderboardsData& all) {
    switch (board) {
        case Board::Global: return all.GlobalLeaderboard;
        case Board::Friends: return all.FriendsLeaderboard;
        case Board::MyRank: return all.RankLeaderboard;
        case Board::Local: return all.LocalLeaderboard;
    }
    return {};
}

}  // namespace

void PopupLeaderboards::Created() {
    PopupList::Created();
    frameHeight_ = Frame->Height;
    for (int i = 0; i < int(Boards.size()); ++i) {
        Boards[std::size_t(i)]->SetIndex(i);
        Listen(Boards[std::size_t(i)]->Clicked, [this](int board) { Open(Board(board)); });
    }
}

/// Scrolls to the player's own line instead of the beginning.
void PopupLeaderboards::Show() {
    PopupList::Show();
    GoToOwnLine();
}

void PopupLeaderboards::Begin() {
    if (!ui::MenuScreensController::IsGoingBack()) areRanksShown_ = false;
    ShowBoard();
    auto* const storage = GameContext::Find<LeaderboardsStorage>();
    if (!storage) return;
    ListenWhileShown(storage->Updated, [this] {
        // The list has shown old data until now. Keeps the scroll position if the player has scrolled meanwhile.
        const bool isScrolled = !List->FitsScreen() && std::abs(List->GlideTarget() - ownPlace_) > 1;
        ShowBoard();
        if (!isScrolled) GoToOwnLine();
    });
    const auto load = [storage] {
        storage->Update();
        ui::BlockInputUntilAnswer();
    };
    whileShown_ += again_.AtLogin(load, [this] { Hide(); });
    load();
}

void PopupLeaderboards::Open(Board board) {
    if (board == Board::Friends && board_ != board) {
        AnalyticLogger::LogLeaderboard(AnalyticLogger::LeaderboardTab::Friends);
        Logger::Log("Log Screen: Leaderboard_Friends", DebugGroup::ANALYTIC_SYSTEM);
    }
    board_ = board;
    areRanksShown_ = false;
    ShowBoard();
    GoToOwnLine();
}

std::vector<ListLine> PopupLeaderboards::Lines() {
    const auto* const player = GameContext::Find<Player>();
    const auto* const storage = GameContext::Find<LeaderboardsStorage>();
    if (!player || !storage) return {};
    if (areRanksShown_) return LinesOfRanks(player->Rank());
    std::vector<ListLine> lines;
    for (const PlayerStats& army : ArmiesOn(board_, storage->LeaderboardsData()))
        lines.push_back(LineOf(army, int(lines.size()) + 1, *player, board_));
    return lines;
}

void PopupLeaderboards::ShowBoard() {
    for (int i = 0; i < int(Boards.size()); ++i) Boards[std::size_t(i)]->SetActive(i == int(board_));
    const auto* const player = GameContext::Find<Player>();
    const bool isFriends = player && board_ == Board::Friends,
               hasFriends = isFriends && player->SocialConnections.HasConnectedSocialNetworks();
    ShowOwnRank(board_ == Board::MyRank ? player : nullptr);
    ShowMoreFriends(hasFriends ? player : nullptr);
    ShowNetworks(isFriends && !hasFriends);
    const bool hasLineBelow = OwnRank->Object().IsActiveSelf() || MoreFriends->Object().IsActiveSelf();
    Frame->Height = frameHeight_ + (hasLineBelow ? 0 : lineBelowHeight);
    Refresh();
}

void PopupLeaderboards::ShowOwnRank(const Player* player) {
    OwnRank->Object().SetActive(player);
    if (!player) return;
    ListLine line = LineOf(player->Rank());
    line.Button = GetTranslation("MilitaryBase", areRanksShown_ ? "MY RANK" : "AllRanks");
    line.HasSteelButton = true;
    line.Tapped = [this](const ListRow&) {
        areRanksShown_ = !areRanksShown_;
        ShowBoard();
        GoToOwnLine();
    };
    OwnRank->Show(std::move(line));
}

static bool CanInviteOrConnectFriends(const model::SocialConnections& connections) {
    return !connections.GetNetworksForInvites().empty() ||
           !std::ranges::all_of(connections.GetAvailableNetworks(), &model::SocialConnections::IsConnected);
}

void PopupLeaderboards::ShowMoreFriends(const Player* player) {
    const bool isUseful = player && CanInviteOrConnectFriends(player->SocialConnections);
    std::optional<ListLine> offer = isUseful ? InviteOrLogIn(*player) : std::nullopt;
    MoreFriends->Object().SetActive(offer.has_value());
    if (offer) MoreFriends->Show(std::move(*offer));
}

void PopupLeaderboards::ShowNetworks(bool isVisible) {
    FriendsInvitation->SetActive(isVisible);
    List->Object().SetActive(!isVisible);  // otherwise the list would take the taps
    if (!isVisible) return;
    FillRows<ui::SettingsLoginItemView>(
        *Networks, Network, model::ThePlayer().SocialConnections.GetAvailableNetworks(),
        [](ui::SettingsLoginItemView& row, SocialNetworkName network) { row.Initialize(network); });
}

void PopupLeaderboards::GoToOwnLine() {
    if (ui::MenuScreensController::IsGoingBack() || !List->Object().IsActive()) return;
    List->ResetPosition();
    const auto items = ui::GetItems(*List);
    const auto own = std::ranges::find_if(items, [](const Handle<SceneObject>& each) {
        return each->IsActive() && each->Get<ListRow>()->Own->IsActive();
    });
    if (own != items.end()) ui::ScrollItemToCenter(*List, **own, ScrollView::AtOnce);
    ownPlace_ = List->GlideTarget();
}

}  // namespace kestrova::social

void kestrova::ui::ShowLeaderboards() { ShowPopup<social::PopupLeaderboards>(); }
