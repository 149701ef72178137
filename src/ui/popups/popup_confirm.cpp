#include "ui/popups/popup_confirm.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "engine/ui/text_input.h"
#include "foundation/asset_names.h"
#include "model/player/player.h"
#include "ui/controls/caption.h"
#include "ui/controls/price_view.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/attention.h"
#include "ui/show/shop.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PopupConfirm)
REGISTER_COMPONENT(PopupConfirmWithCaptcha)

static std::string GetSpriteName(ConfirmPopupIcon icon) {
    switch (icon) {
        case ConfirmPopupIcon::Alert: return Constants::Sprites::POPUP_ALERT_ICON;
        case ConfirmPopupIcon::Gold: return Constants::Sprites::GOLD_ICON;
        case ConfirmPopupIcon::Cash: return Constants::Sprites::CASH_ICON;
        case ConfirmPopupIcon::SkillPoints: return Constants::Sprites::STAR_ICON;
        case ConfirmPopupIcon::SoldierExperience: return Constants::Sprites::SOLDIER_EXPERIENCE_ICON;
    }
    throw ArgumentError(Format("There is no typo of resource {0}.", icon));
}

void PopupConfirm::Created() {
    Popup::Created();
    Listen(YesButton->Click, [this] { YesButton_Click(); });
    Listen(PriceButton->Get<Button>()->Click, [this] { YesButton_Click(); });
}

void PopupConfirm::Setup(const Question& question, Answer onClose, bool isMessage) {
    // Answers the open question with No. If its handler asks again at once, that question gets no answer.
    if (IsActive()) Hide();
    SetCaption(question.Title);
    Message->Text = question.Message;
    Icon->Image = question.Picture.empty() ? GetSpriteName(question.Icon) : question.Picture;
    YesButton->Object().SetActive(!question.ButtonText.empty());
    CaptionOf(*YesButton).Text = question.ButtonText;
    YesButton->Object().Get<Sprite>()->Image = question.IsCaution ? "button_red" : "button_green";
    PriceButton->SetActive(false);
    price_ = {};
    isMessage_ = isMessage;
    result_ = DialogResult::No;
    dialogFinished_ = std::move(onClose);
}

void PopupConfirm::SetPrice(const Price& price) {
    price_ = price;
    YesButton->Object().SetActive(false);
    PriceButton->SetActive(true);
    PriceButton->Get<PriceView>()->Show(price);
    // A price shows its currency instead of the alert sign.
    if (Icon->Image == GetSpriteName(ConfirmPopupIcon::Alert)) Icon->Image = GetSpriteName(price.Type);
}

void PopupConfirm::Confirm() {
    result_ = DialogResult::Yes;
    Hide();
}

void PopupConfirm::YesButton_Click() {
    if (price_.IsZero() || model::ThePlayer().Resources.CanCoverPrice(price_)) return Confirm();
    Hide();
    ShowCannotCoverPriceDialog(price_);
}

void PopupConfirm::Hide() {
    if (!IsActive()) return;
    Popup::Hide();
    if (const Answer onClose = std::exchange(dialogFinished_, {})) onClose(result_);
}

void PopupConfirm::ShowExample() {
    constexpr const char* group = "PopupConfirm";
    Setup({.Title = Loc::GetTranslation(group, "SkillEvolutionTitle"),
           .Message = Loc::GetTranslation(group, "SkillEvolutionMessage"),
           .ButtonText = Loc::GetTranslation(group, "DefaultConfirmButton")},
          {});
    Show();
}

void PopupConfirmWithCaptcha::SetCaptcha(const std::string& word) {
    confirmationText_ = word;
    CaptchaInput->Value.clear();
    WrongWord->Object().SetActive(false);
}

void PopupConfirmWithCaptcha::YesButton_Click() {
    if (CaptchaInput->Value == confirmationText_) return Confirm();
    WrongWord->Object().SetActive(true);
}

static Handle<PopupConfirm> FindOpenQuestion() {
    const bool isOpen = PopupManager::Instance() && PopupManager::IsPopupActive<PopupConfirm>();
    return isOpen ? PopupManager::GetPopup<PopupConfirm>() : nullptr;
}

void PopupConfirm::DropQuestions() {
    const Handle<PopupConfirm> open = FindOpenQuestion();
    if (!open) return;
    open->StopRoutines();
    if (!open->IsMessage()) open->Hide();
}

/// Waits until the open popup is closed, then calls `show`. Messages also wait while the player is busy: the OK of the
/// previous message may have opened another scene.
static Routine ShowLater(bool isMessage, std::function<void()> show) {
    co_await Until([isMessage] {
        return PopupManager::Instance() && !FindOpenQuestion() && !(isMessage && IsPlayerBusy());
    });
    show();
}

/// Calls `show`, which opens PopupConfirm. If a message is open, waits until the player has closed it. Messages also wait
/// for the next scene if the present one has no popups. They outlive the scene and a login, which drop waiting
/// questions.
static void ShowInTurn(bool isMessage, std::function<void()> show) {
    const Handle<PopupConfirm> open = FindOpenQuestion();
    const bool mustWait = open ? open->IsMessage() : isMessage && !PopupManager::Instance();
    Handle<Component> host = open;
    if (const auto everywhere = CommonPopupManager::Instance(); isMessage && everywhere) host = everywhere;
    if (mustWait && host) host->StartRoutine(ShowLater(isMessage, std::move(show)));
    else show();
}

static void Ask(const Question& question, const Answer& onClose, bool isMessage) {
    ShowInTurn(isMessage, [=] {
        ShowPopup<PopupConfirm>([&](PopupConfirm& popup) { popup.Setup(question, onClose, isMessage); });
    });
}

void ShowActionConfirmationDialog(const Question& question, Answer onClose) {
    Ask(question, onClose, !onClose);
}

void ShowMessage(const std::string& title, const std::string& message, const std::string& picture,
                 std::function<void()> onClose) {
    Answer answer;
    if (onClose) answer = [onClose = std::move(onClose)](DialogResult) { onClose(); };
    Ask({.Title = title,
         .Message = message,
         .ButtonText = Loc::GetTranslation("PopupConfirm", "DefaultConfirmButton"),
         .Picture = picture},
        answer, true);
}

void ShowPriceConfirmationDialog(const Question& question, const Price& price, Answer onClose) {
    ShowInTurn(false, [=] {
        ShowPopup<PopupConfirm>([&](PopupConfirm& popup) {
            popup.Setup(question, onClose);
            if (!price.IsZero() || question.ButtonText.empty()) popup.SetPrice(price);
        });
    });
}

static bool IsOverPriced(const Price& price) {
    const Money limit = GameConfigProvider().GetPurchaseConfirmationLimit();
    if (price.Type == PriceType::Gold) return price.Amount > Decimal(limit.Real);
    if (price.Type == PriceType::Cash) return price.Amount > Decimal(limit.Virtual);
    return true;
}

void TryShowOverPriceConfirmationDialog(const Question& question, const Price& price, Answer onClose) {
    if (!IsOverPriced(price)) return onClose(DialogResult::Yes);
    ShowPriceConfirmationDialog(question, price, std::move(onClose));
}

void ShowActionConfirmationDialogWithCaptcha(const Question& question, const std::string& captcha,
                                             Answer onClose) {
    ShowPopup<PopupConfirmWithCaptcha>([&](PopupConfirmWithCaptcha& popup) {
        popup.Setup(question, std::move(onClose));
        popup.SetCaptcha(captcha);
    });
    if (const auto popup = PopupManager::GetPopup<PopupConfirmWithCaptcha>())
        popup->CaptchaInput->Select(true);
}

}  // namespace kestrova::ui
