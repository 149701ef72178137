#include "ui/settings/profile_settings_tab.h"

#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/screens/current_place.h"
#include "ui/settings/settings_login_item_view.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ProfileSettingsTab)

void ProfileSettingsTab::InitializeView() {
    const model::Player* const player = GameContext::Find<model::Player>();
    std::vector<SocialNetworkName> networks;
    if (player && IsInMilitaryBase()) networks = player->SocialConnections.GetAvailableNetworks();
    FillRows<SettingsLoginItemView>(
        *Logins, LoginItem, networks,
        [](SettingsLoginItemView& row, SocialNetworkName network) { row.Initialize(network); });
}

}  // namespace kestrova::ui
