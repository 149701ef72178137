#pragma once

#include "model/skills/skills_collections_facade.h"
#include "soldier_ui/skills/skills_grid_view.h"

#include <set>

namespace kestrova::soldier_ui {

ENUM(SkillViewDropTarget, Skill = 1, Slot, SkillsGrid, Emptiness)

/// Where the player has dropped a card.
struct SkillDrop {
    SkillViewDropTarget Target = SkillViewDropTarget::Emptiness;
    int DestinationSlotIndex = -1;  // of the slot on which, or on whose card, it was dropped; -1: neither
    Handle<SceneObject> Below;      // the object under the dropped card if it's neither a card nor a slot
};
SkillDrop FindDrop(const ui::SkillView& card);

/// Shows the cards of a soldier and of the arsenal in their slots. When the player drops or taps a card, moves, merges,
/// swaps, evolves or sells it in the model, then shows the result.
class SkillsGridsManager : public Component {
    COMPONENT(SkillsGridsManager, Component)
    FIELD(Handle<ArsenalGridView>, ArsenalGrid)
    FIELD(Template, Card, "skill_card")
    FIELD(Template, MergeEffect, "skill_merge_fx")

    Event<> CardsShown;  // raised after each change of any card

    void Created() override;
    void Setup(const std::shared_ptr<model::Soldier>& soldier);
    void Clear();  // also sends the arrangement of the cards to the server

    Handle<SkillSlotView> FindSlot(int slotIndex) const;  // null if no grid shows this slot
    bool IsCardVisible(const model::SkillPointer& card) const;
    /// The back key must not close the window then: the player would drop the card elsewhere.
    bool IsCardDragged() const;
    /// Null before Setup and after Clear.
    model::SkillsCollectionsFacade* Skills() { return facade_ ? &*facade_ : nullptr; }

private:
    std::vector<Handle<SkillSlotView>> Slots() const;
    void ListenToModel();
    void ShowCards();
    void ShowCard(SkillSlotView& slot, const model::SkillPointer& skill);
    Handle<ui::SkillView> CreateCard(SkillSlotView& slot);
    void ShowDoors(bool isInstant);
    bool HasCard(const SkillSlotView& slot) const;
    void TakeNewCards();
    bool IsMarked(const SkillSlotView& slot) const;
    void SetDraggedCard(const Handle<ui::SkillView>& card);  // null: the player has released the card

    void DropSkill(ui::SkillView& card);
    void DropToSlot(ui::SkillView& card, int destination);
    void DropToSkill(ui::SkillView& card, int destination);
    void ShowMerged(const model::Skill& merged, int levelBefore);
    void AskToEvolve(ui::SkillView& card, const model::Skill& evolving);
    void AskToSell(ui::SkillView& card);
    void Sell(int slotIndex);
    void Buy(int slotIndex);
    void HideDuringQuestion(ui::SkillView& card);
    void ShowHiddenCard();

    bool IsAvailable(SkillName skill) const;
    void ShowUnavailableHint(SkillName skill) const;

    Handle<SkillsGridView> soldierGrid_;  // null if only the arsenal is shown
    std::shared_ptr<model::Soldier> soldier_;
    std::optional<model::SkillsCollectionsFacade> facade_;
    Handle<ui::SkillView> aside_;  // the card that is hidden while a popup asks whether to sell or evolve it
    Handle<ui::SkillView> carried_;
    std::set<int> newCards_;  // the slots of new cards in the arsenal
    Connection links_;
};

}  // namespace kestrova::soldier_ui
