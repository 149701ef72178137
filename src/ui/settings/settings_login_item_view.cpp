#include "ui/settings/settings_login_item_view.h"

#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "model/social/social_network_info.h"
#include "platform/platform.h"
#include "ui/show/dialogs.h"
#include "ui/text/gold.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SettingsLoginItemView)

constexpr const char* social = "Social";

using model::ThePlayer;

void SettingsLoginItemView::Created() {
    Listen(LoginButton->Click, &SettingsLoginItemView::Connect);
    Listen(LogoutButton->Click, &SettingsLoginItemView::AskToLogOut);
    model::Player* const player = GameContext::Find<model::Player>();
    if (!player) return;  // no player in a developer's test of this view
    const auto listen = [this](Event<SocialNetworkName>& event, void (SettingsLoginItemView::*handler)()) {
        Listen(event, [this, handler](SocialNetworkName network) {
            if (network == network_) (this->*handler)();
        });
    };
    listen(player->SocialConnections.ConnectSucceeded, &SettingsLoginItemView::EndConnecting);
    listen(player->SocialConnections.ConnectFailed, &SettingsLoginItemView::EndConnecting);
    listen(player->SocialConnections.DisconnectSucceeded, &SettingsLoginItemView::EndConnecting);
}

void SettingsLoginItemView::Initialize(SocialNetworkName network) {
    network_ = network;
    connecting_.reset();
    const model::SocialNetworkInfo& info = model::InfoOf(network);
    NetworkName->Text = Loc::GetTranslation(social, info.LocalizedName);
    NetworkIcon->Image = info.IconName;
    Refresh();
}

void SettingsLoginItemView::Refresh() {
    const bool isConnected = ThePlayer().SocialConnections.IsConnected(network_);
    LoginGroup->SetActive(!isConnected);
    LogoutGroup->SetActive(isConnected);
    UserName->Text.clear();
    Avatar->Clear();
    if (isConnected) AskForUser();
    ShowReward();
}

void SettingsLoginItemView::ShowReward() {
    const model::SocialConnections& connections = ThePlayer().SocialConnections;
    LoginRewardRoot->SetActive(!connections.IsExists(network_));
    LoginRewardLabel->Text = WithGoldMultiplier(Format("+{0}", connections.FirstConnectReward().Real));
}

void SettingsLoginItemView::AskForUser() {
    Platform::Get()
        .SocialNetwork(EnumName(network_))
        .AskForPlayer([self = Handle(*this), network = network_](const std::string&, const auto& users) {
            if (!self || self->network_ != network || users.empty()) return;
            self->UserName->Text = users[0].FirstName;
            self->Avatar->Initialize(users[0].Picture);
        });
}

void SettingsLoginItemView::Connect() {
    if (connecting_) return;
    connecting_ = BlockInput();
    ThePlayer().SocialConnections.Connect(network_);
}

void SettingsLoginItemView::EndConnecting() {
    connecting_.reset();
    Refresh();
}

void SettingsLoginItemView::AskToLogOut() const {
    ShowActionConfirmationDialog(
        {.Title = Loc::GetTranslation(social, "AuthTitle"),
         .Message = Loc::GetTranslation(social, EnumName(network_) + "LogoutMessage"),
         .ButtonText = Loc::GetTranslation("PopupConfirm", "DefaultConfirmButton"),
         .Picture = "AccountSign"},
        [network = network_](DialogResult result) {
            if (result == DialogResult::Yes) ThePlayer().SocialConnections.Disconnect(network);
        });
}

}  // namespace kestrova::ui
