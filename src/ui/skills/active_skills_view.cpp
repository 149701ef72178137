#include "ui/skills/active_skills_view.h"

#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ActiveSkillsView)

void ActiveSkillsView::Created() {
    for (const auto& card : Cards)
        Listen(card->Tapped, [this](const SkillView& tapped) { SkillSelected.Raise(tapped.Skill()); });
}

/// False until the player has finished the tutorial's lesson on the second recruit: the cards' descriptions would
/// distract him.
static bool AreCardsExplained() {
    const auto* const player = GameContext::Find<model::Player>();
    return !player || std::ranges::count(player->GetTutorialPartsLeft(), "5_2ndRecruit") == 0;
}

void ActiveSkillsView::Initialize(const model::ActiveSkillSlots& slots,
                                  const std::shared_ptr<const ITimer>& evolution) {
    std::size_t next = 0;
    for (const auto& slot : slots) {
        if (slot->IsEmpty()) continue;
        SkillView& card = *Cards.at(next++);
        card.Object().SetActive(true);
        card.IsInteractive = AreCardsExplained();
        card.Initialize(slot->Skill());
        card.ShowEvolutionTimer(slot->Skill()->IsInEvolution() ? evolution : nullptr);
        const bool isOpen = slot->State == SlotState::Unlocked;
        card.SetAvailable(isOpen, isOpen ? std::nullopt : std::optional(slot->UnlockLevel()));
    }
    for (; next < Cards.size(); ++next) Cards[next]->Object().SetActive(false);
}

}  // namespace kestrova::ui
