#include "ui/popups/dialogs.h"

#include "engine/templates/register_component.h"
#include "foundation/asset_names.h"
#include "foundation/game/conversions.h"
#include "ui/controls/caption.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PopupInput)
REGISTER_COMPONENT(PopupDescription)
REGISTER_COMPONENT(PopupOptionSelection)

void PopupInput::Created() {
    Popup::Created();
    Listen(SubmitButton->Click, &PopupInput::Submit);
    Listen(Input->Submitted, &PopupInput::Submit);
}

void PopupInput::Setup(InputQuestion question, std::function<void(const std::string&)> onSubmit) {
    SetCaption(question.Title);
    Message->Text = question.Message;
    CaptionOf(*SubmitButton).Text = question.ButtonText;
    Input->Value = question.InitialText;
    Input->Limit = question.Limit;
    Input->Validate = std::move(question.Validate);
    onSubmit_ = std::move(onSubmit);
}

void PopupInput::ShowExample() {
    Setup({.Title = Loc::GetTranslation("PopupConfirm", "ChangeArmyNameTitle"),
           .Message = Loc::GetFormattedTranslation("PopupConfirm", "ChangeArmyNameText", "Kestrel"),
           .ButtonText = Loc::GetTranslation("PopupConfirm", "DefaultConfirmButton"),
           .InitialText = "Kestrel"},
          {});
    Show();
}

void PopupInput::Submit() {
    const std::string text = Input->Value;
    Hide();
    if (const auto onSubmit = std::exchange(onSubmit_, {})) onSubmit(text);
}

void PopupDescription::Setup(const std::string& title, const std::string& text, const std::string& icon,
                             std::optional<int> level) {
    SetCaption(title);
    Description->Text = text;
    Icon->Image = icon;
    Level->Object().SetActive(level.has_value());
    if (level) Level->Text = std::to_string(*level);
}

void PopupDescription::ShowExample() {
    constexpr int level = 12;
    Setup(Loc::GetTranslation("PopupConfirm", "12Title"), Loc::GetTranslation("PopupConfirm", "12Message"),
          Constants::Sprites::POPUP_RANK_ICON, level);
    Show();
}

void PopupOptionSelection::Created() {
    Popup::Created();
    for (std::size_t i = 0; i < Options.size(); ++i) Listen(Options[i]->Click, [this, i] { Choose(i); });
}

void PopupOptionSelection::Setup(const std::string& title, const std::string& text,
                                 std::vector<PopupOptionInfo> options, std::function<void()> onCancel) {
    if (IsActive()) Hide();  // cancels the previous question
    SetCaption(title);
    Message->Text = text;
    options_ = std::move(options);
    onCancel_ = std::move(onCancel);
    // A tap beside the window may be a mistake, so it must not cancel a question if that changes anything.
    CanBeHiddenByFadePanel = !onCancel_;
    for (std::size_t i = 0; i < Options.size(); ++i) {
        CaptionOf(*Options[i]).Text = options_.at(i).Shorthand;
        Options[i]->Object().Get<Sprite>()->Image = options_[i].Button;
    }
}

void PopupOptionSelection::ShowExample() {
    Setup(Loc::GetTranslation("Social", "AuthTitle"),
          Loc::GetFormattedTranslation("Social", "VKSocialAccountSwitchOrRelink", "Kestrel", "Ann Marlowe",
                                       "Nightjar"),
          {{.Shorthand = "Kestrel"}, {.Shorthand = "Nightjar"}}, {});
    Show();
}

void PopupOptionSelection::Choose(std::size_t option) {
    const std::function<void()> action = options_.at(option).Action;
    HideWithoutCancelling();
    if (action) action();
}

void PopupOptionSelection::Hide() {
    if (!IsActive()) return;
    Popup::Hide();
    if (const auto onCancel = std::exchange(onCancel_, {})) onCancel();
}

void PopupOptionSelection::HideWithoutCancelling() {
    onCancel_ = {};
    Hide();
}

void ShowInputPopup(InputQuestion question, std::function<void(const std::string&)> onSubmit) {
    ShowPopup<PopupInput>([&](PopupInput& popup) { popup.Setup(std::move(question), std::move(onSubmit)); });
    if (const auto popup = PopupManager::GetPopup<PopupInput>()) popup->Input->Select(true);
}

void ShowOptions(const std::string& title, const std::string& text, const PopupOptionInfo& option1,
                 const PopupOptionInfo& option2, std::function<void()> onCancel, const std::string& icon) {
    ShowPopup<PopupOptionSelection>([&](PopupOptionSelection& popup) {
        popup.Setup(title, text, {option1, option2}, std::move(onCancel));
        popup.Icon->Image = icon;
    });
}

void ShowDescription(const std::string& title, const std::string& text, const std::string& icon) {
    ShowPopup<PopupDescription>([&](PopupDescription& popup) { popup.Setup(title, text, icon); });
}

void ShowSoldierClassDescription(SoldierClass soldierClass) {
    const SoldierClass shown = GetBaseClass(soldierClass);
    ShowDescription(GetSoldierClassName(shown), GetSoldierClassDescription(shown), GetIconName(shown));
}

void ShowSoldierTrainingDescription() {
    ShowDescription(Loc::GetTranslation("PopupStatInfo", "TRAINING COUNT"),
                    Loc::GetTranslation("PopupStatInfo", "TrainingCountText"),
                    Constants::Sprites::ICON_TRAIN);
}

void ShowSoldierExperienceDescription(int level) {
    ShowPopup<PopupDescription>([&](PopupDescription& popup) {
        popup.Setup(Loc::GetTranslation("PopupConfirm", "12Title"),
                    Loc::GetTranslation("PopupConfirm", "12Message"), Constants::Sprites::POPUP_RANK_ICON,
                    level);
    });
}

void ShowInfoMessage(const std::string& title, const std::string& message, const std::string& buttonText,
                     const std::string& picture) {
    CommonPopupManager::Instance()->ShowNotice(
        {.Title = title, .Message = message, .ButtonText = buttonText, .Icon = picture});
}

}  // namespace kestrova::ui
