#pragma once

#include "soldier_ui/evolution/evolution_progress_block.h"
#include "ui/popups/popup.h"

namespace kestrova::model {
class SkillsCollectionsFacade;
}

namespace kestrova::soldier_ui {

/// A soldier or a card that can evolve to the next grade.
struct EvolutionCandidate {
    std::optional<int> SoldierId{};    // empty: a card in the arsenal
    std::optional<int> SkillSlotId{};  // empty: the soldier himself evolves
};

/// Opens when the player starts an evolution while another evolution is running, since only one can run at a time. He
/// can complete the running evolution to start the new one, or complete the new evolution at once.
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
/// Starts an evolution. If another evolution is running, opens PopupEvolutionInProgress instead.
void StartEvolution(const EvolutionCandidate& candidate);
void StartSkillEvolution(model::SkillsCollectionsFacade& skills, int slotIndex);

}  // namespace kestrova::soldier_ui
