#include "social/battle_help/friend_soldier_item_view.h"

#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/text/names.h"

namespace kestrova::social {

REGISTER_COMPONENT(FriendSoldierItemView)

void FriendSoldierItemView::Created() {
    Listen(Object().Get<ui::UIEventButton>()->Click, [this] { Clicked.Raise(offer_); });
}

void FriendSoldierItemView::Setup(const model::FriendSoldierHelpData& offer) {
    offer_ = offer;
    const auto* const player = GameContext::Find<model::Player>();
    const auto* const user =
        player ? player->SocialConnections.GetSocialUser(offer.FriendSocialIdentity) : nullptr;
    FriendName->Text = user ? user->FirstName + '\n' + user->LastName : "";
    Avatar->Clear();
    if (user) Avatar->Initialize(user->Picture);
    Soldier->Show(offer.SoldierData);
    Level->Text = std::to_string(offer.SoldierData.Level);
    ClassName->Text = ui::GetSoldierClassName(offer.SoldierData.Class);
}

}  // namespace kestrova::social
