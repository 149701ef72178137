#pragma once

#include "soldier_ui/evolution/evolution_progress_block.h"
#include "ui/popups/popup.h"

namespace kestrova::model {
class SkillsCollectionsFacade;
}

namespace kestrova::soldier_ui {

/// Something of the army that can rise a grade.
struct EvolutionCandidate {
    std::optional<int> SoldierId{};    // none: the card lies in the arsenal
    std::optional<int> SkillSlotId{};  // none: the soldier himself
};

/// Only one thing rises at a time. The player may end the one that rises now, or have the other at once.
class PopupEvolutionInProgress : public ui::Popup {
    COMPONENT(PopupEvolutionInProgress, Popup)
    FIELD(Handle<EvolutionProgressBlock>, CurrentEvolution)
    FIELD(Handle<EvolutionProgressBlock>, NewEvolution)

    void Created() override;
    void Setup(const EvolutionCandidate& candidate);
    void ShowExample() override;

private:
    void ShowCurrent();
    void ShowNew();

    EvolutionCandidate candidate_;
};

void ShowEvolutionInProgressPopup(const EvolutionCandidate& candidate);
/// Starts it, or shows what stands in its way.
void StartEvolution(const EvolutionCandidate& candidate);
void StartSkillEvolution(model::SkillsCollectionsFacade& skills, int slotIndex);

}  // namespace kestrova::soldier_ui
