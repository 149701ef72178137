#include "startup/operations_failure_handler.h"

#include "configuration/app_configuration.h"
#include "model/game.h"
#include "networking/dto/disk_full_message.h"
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

/// Creates a notice with the texts and the icon whose names begin with `kind`: "InternalTitle", "InternalText",
/// "InternalButton" and "InternalSign".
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
    restClient_.BeginLogin();  // drops all pending requests, which would be refused, too
    HideOverlays();
    const std::string& store = AppConfiguration::Get().Credentials.StoreLink;
    ui::Notice notice = MakeNotice("UpdateGame", [store] { Platform::Get().OpenLink(store); });
    if (store.empty()) {  // this version doesn't come from an app store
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

bool KestrovaOperationsFailureHandler::SendStoredRequests() {
    const auto waiting = std::exchange(waiting_, {});
    // Put them first in the request queue, so that the answers to other requests already include their changes.
    restClient_.SendFirst([&] {
        for (const auto& send : waiting) send();
    });
    ui::BlockInputUntilAnswer();  // blocks input, so that the player can't buy again what is being sent now
    if (std::exchange(hasRefused_, false)) ui::ShowHint("RequestRefused");
    return !waiting.empty();
}

void KestrovaOperationsFailureHandler::DropAllRequests() {
    restClient_.BeginLogin();  // first, because this stores some of the dropped requests
    waiting_ = {};
    hasRefused_ = false;
}

/// Returns a function that sends the request again. Until it is called, the player's input isn't blocked, so that he
/// can answer the notice.
std::function<void()> KestrovaOperationsFailureHandler::SendAgain(
    const std::shared_ptr<Operation>& operation) {
    return [this, operation, wait = ui::ProgressHUD::Instance()->Suspend()] {
        if (!restClient_.IsFromCurrentLogin(*operation)) return;  // the request belongs to an earlier session
        restClient_.ForceSendRequest(operation);
        wait();
    };
}

void KestrovaOperationsFailureHandler::HandleServiceUnavailable(const std::shared_ptr<Operation>& operation,
                                                                const networking::ResponseError* error) {
    // Players can't make room on the disk of a server elsewhere. They read that it is busy.
    const bool isFull = IsServerInGame && error && error->Message == networking::DiskFullMessage;
    ui::Notice notice = MakeNotice(isFull ? "Internal" : "ServiceUnavailable", SendAgain(operation));
    // The message names no time, because the end of the outage is unknown.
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
