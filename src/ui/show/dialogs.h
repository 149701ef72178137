#pragma once

#include "foundation/game/price.h"

#include <functional>
#include <optional>
#include <string>

namespace kestrova {
struct PlayerReward;
}

/// Dialogs that all features use.
namespace kestrova::ui {

ENUM(DialogResult, Yes, No)
ENUM(ConfirmPopupIcon, Alert, Gold, Cash, SkillPoints, SoldierExperience)

struct Question {
    std::string Title;
    std::string Message;
    std::string ButtonText{};  // empty: no button to confirm
    ConfirmPopupIcon Icon = ConfirmPopupIcon::Alert;
    bool IsCaution = false;  // red button, for an action that can't be undone
    std::string Picture{};   // a sprite that replaces Icon
};
using Answer = std::function<void(DialogResult)>;

/// The answer is Yes if the player taps the button, and No if he closes the dialog in any other way.
void ShowActionConfirmationDialog(const Question& question, Answer onClose);
/// Shows a message with an OK button. `picture` is a sprite. `onClose` is called however the player closes it.
void ShowMessage(const std::string& title, const std::string& message, const std::string& picture,
                 std::function<void()> onClose = {});
/// Asks a question with a price on the button. If the player can't pay the price, the answer is No, and he is offered
/// the missing resource.
void ShowPriceConfirmationDialog(const Question& question, const Price& price, Answer onClose);
/// Like ShowPriceConfirmationDialog, but only asks above the configured price limit. Otherwise the answer is Yes at
/// once.
void TryShowOverPriceConfirmationDialog(const Question& question, const Price& price, Answer onClose);
/// The player must type the word `captcha` to confirm.
void ShowActionConfirmationDialogWithCaptcha(const Question& question, const std::string& captcha,
                                             Answer onClose);

/// Asks the player to confirm an action, and shows the reward for it.
void ShowActionConfirmationForRewardDialog(const Question& question, const PlayerReward& reward,
                                           Answer onClose);

struct InputQuestion {
    std::string Title;
    std::string Message;
    std::string ButtonText;
    std::string InitialText{};
    int Limit = 0;  // maximum number of characters; 0: no limit
    std::function<char32_t(const std::string& before, int index, char32_t added)> Validate{};
};
void ShowInputPopup(InputQuestion question, std::function<void(const std::string&)> onSubmit);

struct PopupOptionInfo {
    std::string Shorthand;
    std::function<void()> Action{};
    std::string Button = "button_green";  // the button's sprite
};
/// `onCancel` is called if the player closes the question without a choice. If it is set, a tap beside the question does
/// not close it.
void ShowOptions(const std::string& title, const std::string& text, const PopupOptionInfo& option1,
                 const PopupOptionInfo& option2, std::function<void()> onCancel,
                 const std::string& icon = "AccountSign");

/// Explains a term of the game. `icon` is the name of a sprite.
void ShowDescription(const std::string& title, const std::string& text, const std::string& icon);
void ShowSoldierExperienceDescription(int level);
/// Shows a message that stays open when the scene changes.
void ShowInfoMessage(const std::string& title, const std::string& message, const std::string& buttonText,
                     const std::string& picture);

}  // namespace kestrova::ui
