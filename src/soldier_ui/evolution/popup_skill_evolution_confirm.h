#pragma once

#include "ui/controls/price_view.h"
#include "ui/popups/popup.h"

namespace kestrova {
struct TimeSpan;
}

namespace kestrova::soldier_ui {

ENUM(SkillEvolutionChoice, Instant, OverTime, Cancel)

/// Opens when two cards can merge only after one of them has evolved. The player chooses whether it evolves at once for
/// gold, or over time.
class PopupSkillEvolutionConfirm : public ui::Popup {
    COMPONENT(PopupSkillEvolutionConfirm, Popup)
    FIELD(Handle<Button>, TimerButton)
    FIELD(Handle<Label>, Duration)
    FIELD(Handle<ui::PriceView>, GoldButton)

    using Answer = std::function<void(SkillEvolutionChoice)>;

    void Created() override;
    void Setup(TimeSpan duration, const Price& price, Answer onClose);
    void Hide() override;
    void ShowExample() override;

private:
    void Close(SkillEvolutionChoice choice);

    Price price_;
    Answer onClose_;
    SkillEvolutionChoice choice_ = SkillEvolutionChoice::Cancel;
};

void ShowSkillEvolutionConfirmationDialog(TimeSpan duration, const Price& price,
                                          PopupSkillEvolutionConfirm::Answer onClose);

}  // namespace kestrova::soldier_ui
