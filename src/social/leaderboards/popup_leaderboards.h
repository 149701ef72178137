#pragma once

#include "engine/ui/scroll_view.h"
#include "model/ask_again.h"
#include "ui/controls/ui_tab_button.h"
#include "ui/popups/popup_list.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::social {

/// The leaderboards, in the order of their tabs.
ENUM(Board, Global, Friends, MyRank, Local)

/// The best armies of the world, of the player's friends, of his rank and of his country. His own line is highlighted
/// and scrolled into view.
class PopupLeaderboards : public ui::PopupList {
    COMPONENT(PopupLeaderboards, PopupList)
    FIELD(std::vector<Handle<ui::UITabButton>>, Boards)
    FIELD(Handle<ScrollView>, List)
    FIELD(Handle<Widget>, Frame)  // around the list
    /// Below the armies of the player's rank: this rank and its rewards, with a button that shows all ranks.
    FIELD(Handle<ui::ListRow>, OwnRank)
    /// A line under the friends' armies, with which the player invites more friends.
    FIELD(Handle<ui::ListRow>, MoreFriends)
    /// Shown instead of the friends' list while no social network is connected.
    FIELD(Handle<SceneObject>, FriendsInvitation)
    FIELD(Handle<SceneObject>, Networks)
    FIELD(Template, Network, "settings_login_item")

    void Created() override;
    void Show() override;
    void Open(Board board);

protected:
    std::vector<ui::ListLine> Lines() override;
    void Begin() override;

private:
    void ShowBoard();
    void ShowOwnRank(const model::Player* player);
    void ShowMoreFriends(const model::Player* player);
    void ShowNetworks(bool isVisible);
    void GoToOwnLine();

    Board board_ = Board::MyRank;
    bool areRanksShown_ = false;  // whether the list shows all ranks instead of armies
    float frameHeight_ = 0;       // height of Frame if there is a line below it
    float ownPlace_ = 0;          // scroll position that shows the player's own line
    model::AskAgain again_;
};

}  // namespace kestrova::social
