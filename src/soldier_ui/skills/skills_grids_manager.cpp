#include "soldier_ui/skills/skills_grids_manager.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "foundation/constants.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "model/army/army_news.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "soldier_ui/evolution/popup_evolution_in_progress.h"
#include "soldier_ui/evolution/popup_skill_evolution_confirm.h"
#include "soldier_ui/skills/popup_skill_info.h"
#include "soldier_ui/skills/required_level.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"
#include "ui/show/shop.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::soldier_ui {

using model::SkillsMergeResultType;
using ui::Loc::GetFormattedTranslation;
using ui::Loc::GetTranslation;

REGISTER_COMPONENT(SkillsGridsManager)

/// Shows a hint above a card's slot. It isn't bound to the card itself, which may still be moving to the slot.
static void ShowHintOn(const SkillSlotView& slot, const std::string& text, const char* color,
                       float appearingTime = 0.3f) {
    constexpr float fontSize = 28, disappearingTime = 0.2f;
    ui::UIHintController::ShowHint(slot.Object(), text, Color::Named(color), fontSize, appearingTime,
                                   disappearingTime);
}

SkillDrop FindDrop(const ui::SkillView& card) {
    using enum SkillViewDropTarget;
    const Handle<SceneObject> below = Ui::Get().Pick(glm::vec2(card.Object().World().Position));
    if (!below) return {};
    // A popup or the waiting indicator has covered the grids during the drag: the player doesn't want to sell the card.
    const auto root = below->GetAbove<UiRoot>();
    if (root && root != card.Object().GetAbove<UiRoot>()) return {SkillsGrid};
    if (const auto other = below->Get<ui::SkillView>(); other && other->IsDraggable)
        return {Skill, other->Skill()->Slot()->Index};
    if (const auto slot = below->Get<SkillSlotView>())
        return slot->IsLocked() ? SkillDrop{SkillsGrid} : SkillDrop{Slot, slot->SlotIndex};
    return {.Target = below->GetAbove<SkillsGround>() ? SkillsGrid : Emptiness, .Below = below};
}

void SkillsGridsManager::Created() {
    soldierGrid_ = Object().GetBelow<SkillsGridView>(Inactive::Included);
    const auto click = [] { AudioController::PlayUISfx(AudioKeys::UISfx::ButtonClick); };
    Listen(ArsenalGrid->SlotSelected, [click](const SkillSlotView& slot) {
        if (!slot.IsLocked()) return;
        click();
        ui::BuyImprovement(RoomImprovementName::Arsenal);
    });
    Listen(ArsenalGrid->SlotAppeared, [this](SkillSlotView& slot) {
        if (facade_ && HasCard(slot)) ShowCard(slot, facade_->GetSlot(slot.SlotIndex).Skill());
    });
    if (soldierGrid_)
        Listen(soldierGrid_->SlotSelected, [this, click](const SkillSlotView& slot) {
            if (!facade_ || slot.IsLocked() || slot.IsWaiting() || slot.Card) return;
            click();
            Buy(slot.SlotIndex);
        });
}

void SkillsGridsManager::Setup(const std::shared_ptr<model::Soldier>& soldier) {
    // An update of the same soldier must not take a card from the player's finger.
    if (soldier != soldier_) Clear();
    model::Army& army = model::ThePlayer().Army;
    soldier_ = soldier;
    facade_.emplace(*soldier,
                    model::SkillsCollectionsFacade::SoldierFacts{soldier->Id(), soldier->Data().Class,
                                                                 soldier->Data().Level},
                    army.Arsenal, model::ThePlayer().Resources, [](int soldierId) {
                        if (auto* const player = GameContext::Find<model::Player>())
                            player->Army.SynchronizeSkills(soldierId);
                    });
    ListenToModel();
    if (soldierGrid_) soldierGrid_->Setup(*soldier);
    ArsenalGrid->Setup(army.Arsenal);
    TakeNewCards();
    ShowCards();
    ShowDoors(true);
}

void SkillsGridsManager::TakeNewCards() {
    const std::vector<int> arrived = model::ThePlayer().Army.Arsenal.NewSkills();
    for (const int slot : arrived)
        if (facade_->IsSlotEmpty(slot))
            Logger::LogWarning(
                Format("ArsenalGridView: Missing a required skill in the slot {0} of arsenal.", slot),
                DebugGroup::UI);
    newCards_.insert(arrived.begin(), arrived.end());
}

void SkillsGridsManager::ListenToModel() {
    const auto show = [this] { ShowCards(); };
    links_ = facade_->SoldiersSkillsCollectionChanged.Connect(show);
    links_ += facade_->ArsenalSkillsCollectionChanged.Connect(show);
    links_ += facade_->SkillPurchased.Connect([this] {
        ShowCards();
        ShowDoors(false);
    });
    links_ += facade_->SkillEvolutionSucceded.Connect([this](const model::SkillOperationEventArgs& result) {
        ShowCards();
        if (const auto slot = FindSlot(result.SkillSlot->Index)) slot->Celebrate();
    });
    links_ += soldier_->WeaponEquipped.Connect([](WeaponName weapon) {
        if (weapon == noWeapon) ui::ShowHint("NoWeaponLeft", "red");
    });
    // A login may have changed the price of a new card.
    links_ += model::ThePlayer().Authorization.LoginSucceeded.Connect([this] {
        if (soldierGrid_) soldierGrid_->Setup(*soldier_);
    });
    model::Army& army = model::ThePlayer().Army;
    links_ += army.EvolutionUpdated.Connect(show);
    links_ += army.Arsenal.Updated.Connect([this, &army] {
        ArsenalGrid->Setup(army.Arsenal);
        TakeNewCards();
        ShowCards();
    });
}

void SkillsGridsManager::Clear() {
    links_.Disconnect();
    facade_.reset();
    soldier_.reset();
    aside_ = carried_ = {};
    newCards_.clear();
    for (const auto& slot : Slots()) {
        if (const auto card = std::exchange(slot->Card, {})) card->Object().Destroy();
        slot->SetWaiting(false, true);
    }
}

std::vector<Handle<SkillSlotView>> SkillsGridsManager::Slots() const {
    std::vector<Handle<SkillSlotView>> slots = ArsenalGrid->Slots();
    if (soldierGrid_) slots.insert(slots.end(), soldierGrid_->Slots().begin(), soldierGrid_->Slots().end());
    return slots;
}

Handle<SkillSlotView> SkillsGridsManager::FindSlot(int slotIndex) const {
    const Handle<SkillSlotView> slot = soldierGrid_ ? soldierGrid_->FindSlot(slotIndex) : nullptr;
    return slot ? slot : ArsenalGrid->FindSlot(slotIndex);
}

bool SkillsGridsManager::IsCardVisible(const model::SkillPointer& card) const {
    return std::ranges::any_of(Slots(), [&](const auto& slot) {
        return slot->Card && slot->Card->Skill() == card && slot->Object().IsActive();
    });
}

bool SkillsGridsManager::IsCardDragged() const {
    return std::ranges::any_of(Slots(), [](const auto& slot) {
        return slot->Card && slot->Card->IsLifted() && slot->Card->IsHeld();
    });
}

/// Shows each skill's card in its present slot. Existing cards move there. Plays an effect for cards that have evolved
/// since they were shown.
void SkillsGridsManager::ShowCards() {
    if (!facade_) return;
    std::map<const model::Skill*, Handle<ui::SkillView>> cards;
    std::map<int, model::SkillPointer> before;
    for (const auto& slot : Slots())
        if (const auto card = std::exchange(slot->Card, {})) {
            cards[card->Skill().get()] = card;
            before[slot->SlotIndex] = card->Skill();
        }
    for (const auto& slot : Slots()) {
        if (!HasCard(*slot)) continue;
        const model::SkillPointer& skill = facade_->GetSlot(slot->SlotIndex).Skill();
        const model::SkillPointer& old = before[slot->SlotIndex];
        // Answers with the whole arsenal or army replace all skills. The slot then keeps its card, which the player may
        // be dragging. A card that is hidden during a question appears again, since its sale may have failed.
        const bool isNew = !cards.contains(skill.get());
        Handle<ui::SkillView>& card = cards[isNew ? old.get() : skill.get()];
        if (!isNew || card != aside_) slot->Card = std::exchange(card, {});
        ShowCard(*slot, skill);
        if (isNew && old && model::ArmyNews::HasEvolved(old->Data(), *skill)) slot->Celebrate();
    }
    for (const auto& [skill, card] : cards)
        if (card) card->Object().Destroy();
    CardsShown.Raise();
}

bool SkillsGridsManager::HasCard(const SkillSlotView& slot) const {
    return !slot.IsLocked() && !facade_->IsSlotEmpty(slot.SlotIndex);
}

void SkillsGridsManager::ShowCard(SkillSlotView& slot, const model::SkillPointer& skill) {
    if (!slot.Card) slot.Card = CreateCard(slot);
    ui::SkillView& card = *slot.Card;
    card.Initialize(skill);
    const model::Army& army = model::ThePlayer().Army;
    card.ShowEvolutionTimer(skill->IsInEvolution() ? army.Evolution() : nullptr);
    if (soldierGrid_)
        card.SetAvailable(IsAvailable(skill->Name()),
                          GetRequiredSoldierLevel(facade_->Soldier.Class, skill->Name()));
    card.SetHighlighted(IsMarked(slot));
    card.Object().SetActive(!slot.IsBehindDoors() && aside_ != slot.Card);
    const bool isHome = card.Object().Parent() == Handle<SceneObject>(slot.Object());
    if (!isHome && !card.IsHeld() && aside_ != slot.Card) card.GlideTo(slot.Object());
}

Handle<ui::SkillView> SkillsGridsManager::CreateCard(SkillSlotView& slot) {
    const Handle<ui::SkillView> card = Card.Create<ui::SkillView>(slot.Object());
    card->IsDraggable = true;
    Listen(card->Selected, [this](ui::SkillView& selected) { SetDraggedCard(selected); });
    Listen(card->Tapped, [this](const ui::SkillView& tapped) {
        SetDraggedCard({});
        ShowSkillInfo(*this, tapped.Skill()->Slot()->Index);
    });
    Listen(card->Dropped, &SkillsGridsManager::DropSkill);
    return card;
}

void SkillsGridsManager::ShowDoors(bool isInstant) {
    if (!soldierGrid_) return;
    const std::vector<int> waiting = facade_->GetSlotsWaitingForSkills();
    for (const auto& slot : soldierGrid_->Slots())
        slot->SetWaiting(std::ranges::count(waiting, slot->SlotIndex) > 0, isInstant);
}

/// Whether the slot's card is highlighted. While the player drags a card, the cards that can merge with it are
/// highlighted, otherwise the new cards.
bool SkillsGridsManager::IsMarked(const SkillSlotView& slot) const {
    if (!carried_) return newCards_.contains(slot.SlotIndex);
    return carried_ != slot.Card && slot.Card->Skill()->CanMerge(*carried_->Skill());
}

void SkillsGridsManager::SetDraggedCard(const Handle<ui::SkillView>& card) {
    carried_ = card;
    newCards_.clear();
    for (const auto& slot : Slots())
        if (slot->Card) slot->Card->SetHighlighted(IsMarked(*slot));
}

static bool IsSlotForBattle(int index) {
    return index >= Constants::SoldierActiveSlotsStartIndex && index < Constants::ArsenalSlotsStartIndex;
}

static std::string DescribeDrop(const ui::SkillView& card, const SkillDrop& drop) {
    const int source = card.Skill()->Slot()->Index;
    switch (drop.Target) {
        case SkillViewDropTarget::Skill:
            return Format("Skill dropped to SkillView. From slot {0} to slot {1}", source,
                          drop.DestinationSlotIndex);
        case SkillViewDropTarget::Slot:
            return Format(
                "Skill dropped to {2}. From slot {0} to slot {1}", source, drop.DestinationSlotIndex,
                IsSlotForBattle(drop.DestinationSlotIndex)                       ? "ActiveSkillSlotView"
                : drop.DestinationSlotIndex >= Constants::ArsenalSlotsStartIndex ? "ArsenalSkillSlotView"
                                                                                 : "SkillSlotView");
        case SkillViewDropTarget::SkillsGrid:
            return Format("Skill dropped to grid. Skill slot index - {0}", source);
        case SkillViewDropTarget::Emptiness: break;
    }
    if (!Ui::Get().Screen().Contains(glm::vec2(card.Object().World().Position)))
        return "Skill dropped outside the screen.";
    return drop.Below ? Format("Skill dropped on unknown collider {0}", drop.Below->Name)
                      : "Skill dropped on NOTHING";
}

void SkillsGridsManager::DropSkill(ui::SkillView& card) {
    SetDraggedCard({});
    // While the server hasn't sent a bought card yet, it would reject a new arrangement, since that would lack the
    // card.
    if (!facade_->GetSlotsWaitingForSkills().empty()) return ShowCards();
    const SkillDrop drop = FindDrop(card);
    Logger::Log(DescribeDrop(card, drop), DebugGroup::SKILLS);
    if (drop.Target == SkillViewDropTarget::Emptiness && !card.Skill()->IsInEvolution())
        return AskToSell(card);
    if (drop.Target == SkillViewDropTarget::Slot) DropToSlot(card, drop.DestinationSlotIndex);
    if (drop.Target == SkillViewDropTarget::Skill) DropToSkill(card, drop.DestinationSlotIndex);
    facade_->Synchronize();  // otherwise the next answer that contains the army would undo the change
    ShowCards();
}

/// The sound of a chest's cards, but louder, because a dropped card is heard alone.
static void PlayCardSound() { AudioController::PlayUISfx(AudioKeys::UISfx::ChestCardNext, {.Volume = 1.4f}); }

void SkillsGridsManager::DropToSlot(ui::SkillView& card, int destination) {
    const Handle<SkillSlotView> slot = FindSlot(destination);
    if (!slot || slot->IsWaiting()) return;
    // Cards are a little smaller than their slots. A drop on the edge of a slot counts as a drop on the slot's card.
    if (slot->Card && slot->Card != Handle(card)) return DropToSkill(card, destination);
    const model::Skill& skill = *card.Skill();
    switch (facade_->TryMoveSkill(skill.Slot()->Index, destination)) {
        case model::SkillMoveResult::Moved: return PlayCardSound();
        case model::SkillMoveResult::Rejected: return ShowUnavailableHint(skill.Name());
        case model::SkillMoveResult::Failed: return;
    }
}

void SkillsGridsManager::DropToSkill(ui::SkillView& card, int destination) {
    int source = card.Skill()->Slot()->Index;
    // If the player drops a card from a battle slot on a card in a common slot of the soldier, both merge in the battle
    // slot. Otherwise the soldier would have no weapon there.
    if (IsSlotForBattle(source) && destination < Constants::SoldierActiveSlotsStartIndex)
        std::swap(source, destination);
    const model::SkillPointer dropped = facade_->GetSlot(source).Skill(),
                              other = facade_->GetSlot(destination).Skill();
    const int levelBefore = std::max(dropped->Level(), other->Level());
    switch (facade_->Merge(source, destination).Type) {
        case SkillsMergeResultType::Full: return ShowMerged(*other, levelBefore);
        case SkillsMergeResultType::Partial:
            if (const auto slot = FindSlot(destination))
                ShowHintOn(*slot, GetTranslation("Hints", "SkillsMergeMaxLevel"), "orange");
            return;
        case SkillsMergeResultType::Rejected:
            if (!IsAvailable(other->Name())) ShowUnavailableHint(other->Name());
            else if (!IsAvailable(dropped->Name())) ShowUnavailableHint(dropped->Name());
            return;
        case SkillsMergeResultType::Failed:
            if (facade_->TrySwapSkills(source, destination)) PlayCardSound();
            return;
        case SkillsMergeResultType::EvolutionRequired: break;
    }
    const bool isDroppedHeavier =
        std::pair(dropped->Weight(), dropped->Grade()) > std::pair(other->Weight(), other->Grade());
    AskToEvolve(card, isDroppedHeavier ? *dropped : *other);
}

void SkillsGridsManager::ShowMerged(const model::Skill& merged, int levelBefore) {
    const Handle<SkillSlotView> slot = FindSlot(merged.Slot()->Index);
    if (!slot || !slot->Card) return;
    constexpr double meets = 0.5;  // seconds until the two stars of the effect collide
    MergeEffect.Create(slot->Object());
    slot->CallAfter(meets, [slot] { slot->Celebrate(); });
    if (merged.IsMaxLevelOnGrade())
        return ShowHintOn(*slot, GetTranslation("Hints", "SkillsMergeMaxLevel"), "orange");
    if (merged.Level() > levelBefore)
        ShowHintOn(*slot, GetTranslation("Hints", "SkillsMergeLevelUp"), "green");
    if (merged.GetOverweightAtCurrentLevel() > 0)
        ShowHintOn(
            *slot,
            GetFormattedTranslation("Hints", "SkillsMergeStarsLeft", merged.GetWeightRequiredToNextLevel()),
            "paper", 0.15f);
}

void SkillsGridsManager::AskToEvolve(ui::SkillView& card, const model::Skill& evolving) {
    HideDuringQuestion(card);
    const GameConfigProvider rules;
    ShowSkillEvolutionConfirmationDialog(
        rules.GetGradeUpTime(evolving.Grade()), Price::FromMoney(rules.GetGradeUpPrice(evolving.Grade())),
        [self = Handle(this), slot = evolving.Slot()->Index](SkillEvolutionChoice choice) {
            if (!self || !self->facade_) return;
            self->ShowHiddenCard();
            if (choice == SkillEvolutionChoice::Instant) {
                self->facade_->SkillInstantEvolutionRequest(slot);
                ui::BlockInputUntilAnswer();
            } else if (choice == SkillEvolutionChoice::OverTime) {
                StartSkillEvolution(*self->facade_, slot);
            }
        });
}

void SkillsGridsManager::AskToSell(ui::SkillView& card) {
    HideDuringQuestion(card);
    const model::Skill& skill = *card.Skill();
    ui::ShowActionConfirmationDialog(
        {.Title = GetTranslation("PopupConfirm", "SellStatTitle"),
         .Message = GetFormattedTranslation("PopupConfirm", "SellSkillMessage",
                                            ui::GetSkillName(skill.Name()), skill.GetSellPrice()),
         .ButtonText = GetTranslation("PopupConfirm", "DefaultSellButton"),
         .IsCaution = true,
         .Picture = ui::GetSpriteName(skill.Name())},
        [self = Handle(this), slot = skill.Slot()->Index](ui::DialogResult result) {
            if (!self || !self->facade_) return;
            if (result == ui::DialogResult::Yes && !self->facade_->IsSlotEmpty(slot)) self->Sell(slot);
            else self->ShowHiddenCard();
        });
}

void SkillsGridsManager::Sell(int slotIndex) {
    using namespace AnalyticLogger;
    const model::Skill& skill = *facade_->GetSlot(slotIndex).Skill();
    LogSkillSold(skill.Level(), skill.Name());
    LogStarsIncome(StarsIncomeType::SkillSold, skill.GetSellPrice());
    LogStarCurrency(EnumName(CurrencySourceItemId::SkillSold), skill.GetSellPrice(),
                    CurrencySourceCategory::Skill, GetScreenContext());
    facade_->SellSkillRequest(slotIndex);
    ui::BlockInputUntilAnswer();
}

void SkillsGridsManager::HideDuringQuestion(ui::SkillView& card) {
    aside_ = card;
    card.Object().SetActive(false);
}

void SkillsGridsManager::ShowHiddenCard() {
    if (const auto card = std::exchange(aside_, {})) card->Object().SetActive(true);
    ShowCards();
}

void SkillsGridsManager::Buy(int slotIndex) {
    const int price = GameConfigProvider().NewSkillPrice();
    ui::RunIfAffordable({PriceType::Stars, price}, [self = Handle(this), soldier = soldier_, slotIndex] {
        const bool isShown = self && self->soldier_ == soldier;
        const bool isSent = isShown ? self->facade_->TrySendBySkillRequest(slotIndex)
                                    : soldier->TrySendBuySkillRequest(slotIndex);
        if (isShown && isSent) self->ShowDoors(false);
    });
}

bool SkillsGridsManager::IsAvailable(SkillName skill) const {
    return GameConfigProvider().CanAssignSkill(facade_->Soldier.Class, facade_->Soldier.Level, skill);
}

void SkillsGridsManager::ShowUnavailableHint(SkillName skill) const {
    const std::string soldierClass = ui::GetSoldierClassName(facade_->Soldier.Class);
    if (const auto level = GetRequiredSoldierLevel(facade_->Soldier.Class, skill))
        ui::UIHintController::ShowHint(GetFormattedTranslation(
            "Hints", "SkillCannotBeUsedBySoldierWithSmallLavel", soldierClass, *level));
    else
        ui::UIHintController::ShowHint(
            GetFormattedTranslation("Hints", "SkillCannotBeUsedByClass", soldierClass));
}

}  // namespace kestrova::soldier_ui
