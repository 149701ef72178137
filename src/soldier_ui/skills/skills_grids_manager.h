#pragma once

#include "model/skills/skills_collections_facade.h"
#include "soldier_ui/skills/skills_grid_view.h"

#include <set>

namespace kestrova::soldier_ui {

ENUM(SkillViewDropTarget, Skill = 1, Slot, SkillsGrid, Emptiness)

/// Where a card was let go.
struct SkillDrop {
    SkillViewDropTarget Target = SkillViewDropTarget::Emptiness;
    int SlotIndex = -1;         // of the card or slot below
    Handle<SceneObject> Below;  // what lies there instead of them
};
SkillDrop FindDrop(const ui::SkillView& card);

/// Lays the cards of a soldier and of the arsenal in their slots, and turns what the player does with them into moves,
/// merges, swaps, evolutions, sales and purchases. The model decides; each card then goes where its skill lies.
class SkillsGridsManager : public Component {
    COMPONENT(SkillsGridsManager, Component)
    FIELD(Handle<ArsenalGridView>, ArsenalGrid)
    FIELD(Template, Card, "skill_card")
    FIELD(Template, MergeEffect, "skill_merge_fx")

    Event<> CardsShown;  // after each change of any card

    void Created() override;
    void Setup(const std::shared_ptr<model::Soldier>& soldier);
    void Clear();  // the server learns how the cards lie now

    Handle<SkillSlotView> FindSlot(int slotIndex) const;  // none: no grid shows it
    bool Shows(const model::SkillPointer& card) const;    // before the player's eyes
    /// None: nobody's cards are shown.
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
    void Carry(const Handle<ui::SkillView>& card);  // none: his hand is empty

    void Drop(ui::SkillView& card);
    void DropToSlot(ui::SkillView& card, int destination);
    void DropToSkill(ui::SkillView& card, int destination);
    void ShowMerged(const model::Skill& merged, int levelBefore);
    void OfferEvolution(ui::SkillView& card, const model::Skill& evolving);
    void OfferSale(ui::SkillView& card);
    void Sell(int slotIndex);
    void Buy(int slotIndex);
    void SetAside(ui::SkillView& card);
    void BringBack();

    bool IsAvailable(SkillName skill) const;
    void ShowUnavailableHint(SkillName skill) const;

    Handle<SkillsGridView> soldierGrid_;  // none: the arsenal is shown alone
    std::shared_ptr<model::Soldier> soldier_;
    std::optional<model::SkillsCollectionsFacade> facade_;
    Handle<ui::SkillView> aside_;  // hidden while the player is asked about it
    Handle<ui::SkillView> carried_;
    std::set<int> newCards_;  // the slots in which they lie
    Connection links_;
};

}  // namespace kestrova::soldier_ui
