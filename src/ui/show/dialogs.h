#pragma once

#include "foundation/game/price.h"

#include <functional>
#include <optional>
#include <string>

namespace kestrova {
struct PlayerReward;
}

/// The questions that every feature asks.
namespace kestrova::ui {

ENUM(DialogResult, Yes, No)
ENUM(ConfirmPopupIcon, Alert, Gold, Cash, SkillPoints, SoldierExperience)

struct Question {
    std::string Title;
    std::string Message;
    std::string ButtonText{};  // empty: there is nothing to agree to
    ConfirmPopupIcon Icon = ConfirmPopupIcon::Alert;
    bool IsCaution = false;  // what follows cannot be undone: the button is red
    std::string Picture{};   // what it is about, a sprite in the icon's place
};
using Answer = std::function<void(DialogResult)>;

/// Closing it in any other way than by its button is a No.
void ShowActionConfirmationDialog(const Question& question, Answer onClose);
/// Nothing to decide, only an OK. `picture` is a sprite; `onClose` is called however the player closes it.
void ShowMessage(const std::string& title, const std::string& message, const std::string& picture,
                 std::function<void()> onClose = {});
/// The button shows the price. Who cannot pay it is led to the shop, and the answer is No.
void ShowPriceConfirmationDialog(const Question& question, const Price& price, Answer onClose);
/// Asks only above the limit up to which nobody regrets a purchase; below it the answer is Yes at once.
void TryShowOverPriceConfirmationDialog(const Question& question, const Price& price, Answer onClose);
/// The player must type the word before he may agree.
void ShowActionConfirmationDialogWithCaptcha(const Question& question, const std::string& captcha,
                                             Answer onClose);

/// Shows what a Yes brings.
void ShowActionConfirmationForRewardDialog(const Question& question, const PlayerReward& reward,
                                           Answer onClose);

struct InputQuestion {
    std::string Title;
    std::string Message;
    std::string ButtonText;
    std::string InitialText{};
    int Limit = 0;  // characters; 0: none
    std::function<char32_t(const std::string& before, int index, char32_t added)> Validate{};
};
void ShowInputPopup(InputQuestion question, std::function<void(const std::string&)> onSubmit);

struct PopupOptionInfo {
    std::string Shorthand;
    std::function<void()> Action{};
    std::string Button = "button_green";  // its picture
};
void ShowOptions(const std::string& title, const std::string& text, const PopupOptionInfo& option1,
                 const PopupOptionInfo& option2, std::function<void()> onCancel,
                 const std::string& icon = "AccountSign");

/// What something is; `icon` is the name of a sprite.
void ShowDescription(const std::string& title, const std::string& text, const std::string& icon);
void ShowSoldierExperienceDescription(int level);
/// A message as one of the notices that outlive the scene, with a button text of its own.
void ShowInfoMessage(const std::string& title, const std::string& message, const std::string& buttonText,
                     const std::string& picture);

}  // namespace kestrova::ui
