#include "startup/authorization/social_accounts.h"

#include "analytics/analytic_events.h"
#include "model/player/player.h"
#include "scene/scene_loading_controller.h"
#include "shop/shop.h"
#include "startup/authorization/authorization_controller.h"
#include "ui/overlays/loading_screen.h"
#include "ui/overlays/progress_hud.h"
#include "ui/show/hints.h"

namespace kestrova::startup {

static void Connected(model::Player& player, SocialNetworkName network,
                      const model::SocialNetworkConnectEventArgs& answer) {
    using namespace AnalyticLogger;
    const int gold = answer.Money.Real - player.Resources.Money().Real;
    player.Resources.SetResources(answer);
    player.SocialConnections.Update(network, answer.SocialConnectionData);
    LogSocialNetworkConnected(network);
    if (gold > 0) {
        LogCoinsIncome(CoinsIncomeType::SocialConnect, gold);
        LogHardCurrency(EnumName(CurrencySourceItemId::SocialConnect), gold, CurrencySourceCategory::Social,
                        Screen::Settings);
        if (auto* const shop = GameContext::Find<shop::Shop>())
            shop->GoldIncome.Add(shop::GoldSource::SocialNetworkConnect, gold);
    }
    player.SocialConnections.ConnectSucceeded.Raise(network);
}

SocialAccounts::SocialAccounts(AuthorizationController& authorization, model::Player& player) {
    model::SocialConnections& connections = player.SocialConnections;
    connections.Connect = [&](SocialNetworkName network) { authorization.Social(network).Connect(); };
    connections.Disconnect = [&](SocialNetworkName network) { authorization.Social(network).Logout(); };
    links_ = connections.JoinFailed.Connect([] { ui::ShowHint("RequestRefused"); });
    auto& scenes = *scene::SceneLoadingController::Instance();
    for (const SocialNetworkName network : EnumValues<SocialNetworkName>()) {
        social::SocialNetworkAuthorizationController& account = authorization.Social(network);
        const auto connected = [&player, &authorization,
                                network](const model::SocialNetworkConnectEventArgs& answer) {
            Connected(player, network, answer);
            // A network whose silent login has failed may belong to another army, which the next start could load.
            for (const SocialNetworkName other : EnumValues<SocialNetworkName>())
                if (!player.SocialConnections.IsExists(other) &&
                    !model::SocialConnections::IsConnected(other))
                    authorization.Social(other).Logout();
        };
        const auto failed = [&connections, network] { connections.ConnectFailed.Raise(network); };
        links_ += account.ConnectSuccessful.Connect(connected);
        links_ += account.RelinkSuccessful.Connect(connected);
        links_ += account.ConnectFailed.Connect(failed);
        links_ += account.RelinkFailed.Connect(failed);
        links_ +=
            account.ErrorOccurred.Connect([failed, &account](const platform::SocialNetworkError& error) {
                failed();
                model::SocialConnections::LogNetworkError(error.Type, error.Message);
                ui::ProgressHUD::Instance()->Hide();
                ui::LoadingScreen::Instance()->Hide();
                // The next login then uses the device. Otherwise the player couldn't log in while his social network
                // has a problem.
                account.LogoutWithError();
            });
        links_ += scenes.SceneLoaded.Connect([&scenes, &account] {
            if (scenes.LoadedScene() == SceneName::MilitaryBase) account.ResumeConnection();
        });
        links_ += authorization.LoginSucceeded.Connect([&scenes, &account] {
            // The next base resumes the connection. Between two scenes, no question could be asked.
            constexpr std::array waits{SceneName::Start, SceneName::Registration, SceneName::Empty};
            const bool isBaseNext = std::ranges::count(waits, scenes.LoadedScene()) > 0;
            if (account.IsInterrupted() && !isBaseNext) account.ResumeConnection();
        });
        links_ += account.LoggedOut.Connect(
            [&connections, network] { connections.DisconnectSucceeded.Raise(network); });
    }
}

}  // namespace kestrova::startup
