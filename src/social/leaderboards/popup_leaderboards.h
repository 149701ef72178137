#pragma once

#include "engine/ui/scroll_view.h"
#include "model/ask_again.h"
#include "ui/controls/ui_tab_button.h"
#include "ui/popups/popup_list.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::social {

/// In the order of the tabs.
ENUM(Board, Global, Friends, MyRank, Local)

/// The best armies of the world, of the player's friends, rank and country. His own is lit and in sight.
class PopupLeaderboards : public ui::PopupList {
    COMPONENT(PopupLeaderboards, PopupList)
    FIELD(std::vector<Handle<ui::UITabButton>>, Boards)
    FIELD(Handle<ScrollView>, List)
    FIELD(Handle<Widget>, Frame)  // around the list
    FIELD(Handle<ui::ListRow>,
          OwnRank)  // below the armies of this rank: what it is worth, and the way to all ranks
    FIELD(Handle<ui::ListRow>, MoreFriends)        // below them
    FIELD(Handle<SceneObject>, FriendsInvitation)  // instead of friends, while no network knows them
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
    bool areRanksShown_ = false;  // in the place of the armies
    float frameHeight_ = 0;       // with a line below
    float ownPlace_ = 0;          // how far the list was slid to show the player's own line
    model::AskAgain again_;
};

}  // namespace kestrova::social
