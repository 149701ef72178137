#include "base/recruitment/popup_rare_recruit_warning.h"

#include "engine/templates/register_component.h"
#include "ui/controls/game_colors.h"
#include "ui/controls/price_view.h"
#include "ui/show/payment.h"
#include "ui/show/shop.h"
#include "ui/text/names.h"

namespace kestrova::base {

using ui::DialogResult;

REGISTER_COMPONENT(PopupRareRecruitWarning)

void PopupRareRecruitWarning::Created() {
    Popup::Created();
    Listen(GoldButton->Click, &PopupRareRecruitWarning::Agree);
    Listen(BackButton->Click, &PopupRareRecruitWarning::Hide);
}

void PopupRareRecruitWarning::Setup(SoldierGrade grade, const Price& price, Answer onClose) {
    price_ = price;
    dialogFinished_ = std::move(onClose);
    dialogResult_ = DialogResult::No;
    Stars->Set(int(grade) + 1);
    GradeName->Text = ui::GetSoldierGradeName(grade);
    GradeName->Color = ui::GameColors::Of(grade);
    GoldButton->Object().Get<ui::PriceView>()->Show(price);
}

void PopupRareRecruitWarning::ShowExample() {
    Setup(SoldierGrade::Epic, Price::FromMoney({20, 0}), {});
    Show();
}

void PopupRareRecruitWarning::Agree() {
    const bool canPay = ui::CanPay(price_);
    if (canPay) dialogResult_ = DialogResult::Yes;
    Hide();
    if (!canPay) ui::ShowCannotCoverPriceDialog(price_);
}

void PopupRareRecruitWarning::Hide() {
    Popup::Hide();
    if (const Answer finished = std::exchange(dialogFinished_, {}))
        finished(dialogResult_, AcceptToggle->Value);
}

}  // namespace kestrova::base
