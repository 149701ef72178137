#include "soldier_ui/skills/popup_temporary_storage.h"

#include "engine/templates/register_component.h"
#include "model/player/player.h"
#include "ui/lists/scrolling.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/hints.h"
#include "ui/show/shop.h"
#include "ui/show/skills.h"
#include "ui/skills/skill_view.h"
#include "ui/text/names.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(TemporaryStorageItemView)
REGISTER_COMPONENT(PopupTemporaryStorage)

static model::SkillTemporaryStorage& Storage() { return model::ThePlayer().Army.SkillTemporaryStorage; }

/// Whether the arsenal has a free slot, or the player can enlarge it now without upgrading another room first.
static bool IsRoomInReach() {
    const model::Arsenal& arsenal = model::ThePlayer().Army.Arsenal;
    return arsenal.HasEmptySlots() || (arsenal.CanGrow() && arsenal.IsUpgradeRequirementSatisfied());
}

/// Moves the card to the arsenal. If that is full, offers to enlarge it and moves the card afterwards. Ignores expired
/// cards, which disappear by themselves.
static void MoveToArsenal(const std::shared_ptr<model::TemporarySkill>& item) {
    if (!item->IsInProgress()) return;
    using enum model::CollectTemporarySkillResult;
    const model::CollectTemporarySkillResult result = Storage().TryCollectSkill(item);
    if (result == Ok) return;
    ui::ShowHint(
        result == ArsenalIslocked ? "TakeItemFailArsenalLocked" : "TakeItemFailNotEnoughSpaceInArsenal",
        "red");
    if (!model::ThePlayer().Army.Arsenal.CanGrow()) return;
    ui::BuyImprovement(RoomImprovementName::Arsenal, [card = item->Item] {
        // Searches again, since the purchase may have replaced the profile.
        const auto& items = Storage().Skills();
        const auto same = std::ranges::find_if(items, [&](const auto& each) { return *each->Item == *card; });
        if (same != items.end()) Storage().TryCollectSkill(std::shared_ptr(*same));
    });
}

void TemporaryStorageItemView::Created() {
    // A copy, since taking the card may destroy this row.
    Listen(TakeButton->Click, [this] { MoveToArsenal(std::shared_ptr(item_)); });
    Listen(Skill->Tapped, [this](const auto&) { ui::ShowSkillInfo(item_->Item); });
}

void TemporaryStorageItemView::Show(const std::shared_ptr<model::TemporarySkill>& item) {
    item_ = item;
    Skill->Initialize(item->Item);
    SkillName->Text = ui::GetSkillName(item->Item->Name());
    TakeButton->Object().Get<Sprite>()->IsGrey = !IsRoomInReach();
    Timer->Show(item, ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
}

void PopupTemporaryStorage::Show() {
    if (IsActive()) return;
    Popup::Show();
    const auto refresh = [this] { ShowItems(); };
    whileShown_ = Storage().ItemExpired.Connect(refresh);
    whileShown_ += Storage().StorageUpdated.Connect(refresh);
    whileShown_ += Storage().SkillCollected.Connect(refresh);
    ShowItems();
    ui::ResetLists(*View);
}

/// The stored cards, the best first. Among equally good cards, the newest come first: the player may have just bought
/// them.
static model::TemporarySkills SortCards() {
    const auto& stored = Storage().Skills();
    model::TemporarySkills cards(stored.rbegin(), stored.rend());
    std::ranges::stable_sort(cards, std::greater(), [](const auto& each) {
        return std::pair(each->Item->Grade(), each->Item->Weight());
    });
    return cards;
}

void PopupTemporaryStorage::ShowItems() {
    const model::TemporarySkills cards = SortCards();
    FillRows<TemporaryStorageItemView>(*Rows, Row, cards,
                                       [](auto& row, const auto& item) { row.Show(item); });
    const std::size_t count = cards.size();
    constexpr std::size_t inOneRow = 2;
    Window->Resize({count == 1 ? 600 : 1000, count <= inOneRow ? 304 : 452});
    if (count == 0) Hide();
}

}  // namespace kestrova::soldier_ui

void kestrova::ui::ShowTemporaryStorage() { ShowPopup<soldier_ui::PopupTemporaryStorage>(); }
