#include "startup/operations_failure_handler.h"

#include "configuration/app_configuration.h"
#include "model/game.h"
#include "networking/rest_client.h"
#include "ui/overlays/loading_screen.h"
#include "ui/overlays/progress_hud.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/show/hints.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::startup {

using networking::Operation;

/// The texts and the picture of a kind: "InternalTitle", "InternalText", "InternalButton" and "InternalSign".
static ui::Notice MakeNotice(const std::string& kind, std::function<void()> onClose) {
    constexpr const char* group = "ErrorMessages";
    return {.Title = ui::Loc::GetTranslation(group, kind + "Title"),
            .Message = ui::Loc::GetTranslation(group, kind + "Text"),
            .ButtonText = ui::Loc::GetTranslation(group, kind + "Button"),
            .OnClose = std::move(onClose),
            .Icon = kind + "Sign"};
}
static void Show(ui::Notice notice) { ui::CommonPopupManager::Instance()->ShowNotice(std::move(notice)); }

static void HideOverlays() {
    ui::ProgressHUD::Instance()->Hide();
    ui::LoadingScreen::Instance()->Hide();
}
static void RefreshState() { GameContext::Get<model::IGame>().RefreshState(); }

void KestrovaOperationsFailureHandler::HandleInternalServerError() {
    HideOverlays();
    Show(MakeNotice("Internal", RefreshState));
}

void KestrovaOperationsFailureHandler::HandleInvalidResponseDataFormat() {
    HideOverlays();
    Show(MakeNotice("ProbalyRedirect", RefreshState));
}

void KestrovaOperationsFailureHandler::HandleNewClientVersionIsAvailable() {
    restClient_.BeginLogin();  // all that waits would hear the same
    HideOverlays();
    const std::string& store = AppConfiguration::Get().Credentials.StoreLink;
    ui::Notice notice = MakeNotice("UpdateGame", [store] { Platform::Get().OpenLink(store); });
    if (store.empty()) {  // a version that came by another road
        notice.Message = ui::Loc::GetTranslation("ErrorMessages", "UpdateGameByHandText");
        notice.ButtonText = ui::Loc::GetTranslation("PopupConfirm", "QuitButton");
        notice.OnClose = [] { Platform::Get().Quit(); };
    }
    notice.StaysOpen = true;  // the game cannot go on
    Show(std::move(notice));
}

void KestrovaOperationsFailureHandler::HandleUnauthorizedError() { RefreshState(); }
void KestrovaOperationsFailureHandler::HandleUnkownApiError() {
    hasRefused_ = true;
    RefreshState();
}

bool KestrovaOperationsFailureHandler::Resume() {
    const auto waiting = std::exchange(waiting_, {});
    // An answer that the server has given already knows nothing of what came after it.
    restClient_.SendFirst([&] {
        for (const auto& send : waiting) send();
    });
    ui::WaitForAnswer();  // another tap would buy twice what has waited for the login
    if (std::exchange(hasRefused_, false)) ui::ShowHint("RequestRefused");
    return !waiting.empty();
}

void KestrovaOperationsFailureHandler::Forget() {
    waiting_ = {};
    hasRefused_ = false;
}

/// Whoever waited for the request behind the spinner waits there again.
std::function<void()> KestrovaOperationsFailureHandler::SendAgain(
    const std::shared_ptr<Operation>& operation) {
    return [this, operation, wait = ui::ProgressHUD::Instance()->Suspend()] {
        if (!restClient_.IsCurrent(*operation)) return;  // of an earlier session
        restClient_.ForceSendRequest(operation);
        wait();
    };
}

void KestrovaOperationsFailureHandler::HandleServiceUnavailable(const std::shared_ptr<Operation>& operation) {
    const bool isFull = restClient_.HasNoStorage();
    ui::Notice notice = MakeNotice(isFull ? "Internal" : "ServiceUnavailable", SendAgain(operation));
    // When the server is back is not known.
    notice.Message = ui::Loc::GetTranslation("ErrorMessages", isFull ? "NoStorageText" : "ServiceBusyText");
    notice.ButtonText = ui::Loc::GetTranslation("ErrorMessages", "ServiceUnavailableButton");
    Show(std::move(notice));
}

void KestrovaOperationsFailureHandler::HandleLostConnection(const std::shared_ptr<Operation>& operation) {
    ui::CommonPopupManager::Instance()->ShowNoConnectionPopup(SendAgain(operation));
}

void KestrovaOperationsFailureHandler::HandleServerMaintanace(DateTime finishUtcTime,
                                                              std::function<void()> onClose) {
    HideOverlays();
    const bool isKnown = finishUtcTime != DateTime();
    ui::Notice notice = MakeNotice("ServiceUnavailable", std::move(onClose));
    notice.Message = isKnown ? ui::Loc::GetFormattedTranslation("ErrorMessages", "ServiceUnavailableText",
                                                                ui::ToDateAndTimeText(finishUtcTime))
                             : ui::Loc::GetTranslation("ErrorMessages", "ServiceBusyText");
    Show(std::move(notice));
}

}  // namespace kestrova::startup
