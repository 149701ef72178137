#include "soldier_ui/evolution/popup_skill_evolution_confirm.h"

#include "engine/templates/register_component.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/payment.h"
#include "ui/show/shop.h"
#include "ui/text/time_format.h"

namespace kestrova::soldier_ui {

using enum SkillEvolutionChoice;

REGISTER_COMPONENT(PopupSkillEvolutionConfirm)

void PopupSkillEvolutionConfirm::Created() {
    Popup::Created();
    Listen(TimerButton->Click, [this] { Close(OverTime); });
    Listen(GoldButton->Object().Get<Button>()->Click, [this] {
        if (ui::CanPay(price_)) return Close(Instant);
        Hide();
        ui::ShowCannotCoverPriceDialog(price_);
    });
}

void PopupSkillEvolutionConfirm::Setup(TimeSpan duration, const Price& price, Answer onClose) {
    price_ = price;
    onClose_ = std::move(onClose);
    choice_ = Cancel;
    Duration->Text = ToFormattedString(duration, ui::TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed);
    GoldButton->Show(price);
}

void PopupSkillEvolutionConfirm::ShowExample() {
    Setup(TimeSpan::Hours(4), Price::FromMoney({25, 0}), {});
    Show();
}

void PopupSkillEvolutionConfirm::Close(SkillEvolutionChoice choice) {
    choice_ = choice;
    Hide();
}

void PopupSkillEvolutionConfirm::Hide() {
    if (!IsActive()) return;
    Popup::Hide();
    if (const Answer onClose = std::exchange(onClose_, {})) onClose(choice_);
}

void ShowSkillEvolutionConfirmationDialog(TimeSpan duration, const Price& price,
                                          PopupSkillEvolutionConfirm::Answer onClose) {
    ui::ShowPopup<PopupSkillEvolutionConfirm>(
        [&](PopupSkillEvolutionConfirm& popup) { popup.Setup(duration, price, std::move(onClose)); });
}

}  // namespace kestrova::soldier_ui
