#pragma once

#include "foundation/game/price.h"
#include "foundation/game/soldier.h"
#include "ui/controls/cell_progress.h"
#include "ui/popups/popup.h"
#include "ui/show/dialogs.h"

namespace kestrova::base {

/// Asks before rare recruits are sent away for others.
class PopupRareRecruitWarning : public ui::Popup {
    COMPONENT(PopupRareRecruitWarning, Popup)
    FIELD(Handle<ui::UICellProgress>, Stars)  // of the best of them
    FIELD(Handle<Label>, GradeName)
    FIELD(Handle<Button>, GoldButton)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<Toggle>, AcceptToggle)  // do not warn again

    using Answer = std::function<void(ui::DialogResult, bool forceHideWarnings)>;

    void Created() override;
    /// The answer comes once, however the popup is closed.
    void Setup(SoldierGrade grade, const Price& price, Answer onClose);
    void Hide() override;
    void ShowExample() override;

private:
    void Agree();

    Price price_;
    Answer dialogFinished_;
    ui::DialogResult dialogResult_ = ui::DialogResult::No;
};

}  // namespace kestrova::base
