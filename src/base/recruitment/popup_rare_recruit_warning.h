#pragma once

#include "foundation/game/price.h"
#include "foundation/game/soldier.h"
#include "ui/controls/cell_progress.h"
#include "ui/popups/popup.h"
#include "ui/show/dialogs.h"

namespace kestrova::base {

/// Warns the player before he replaces the recruits although one of them is rare.
class PopupRareRecruitWarning : public ui::Popup {
    COMPONENT(PopupRareRecruitWarning, Popup)
    FIELD(Handle<ui::UICellProgress>, Stars)  // the grade of the best recruit
    FIELD(Handle<Label>, GradeName)
    FIELD(Handle<Button>, GoldButton)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<Toggle>, AcceptToggle)  // "don't warn again"

    using Answer = std::function<void(ui::DialogResult, bool forceHideWarnings)>;

    void Created() override;
    /// `onClose` is called once, however the player closes the popup.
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
