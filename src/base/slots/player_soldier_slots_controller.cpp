#include "base/slots/player_soldier_slots_controller.h"

#include "engine/templates/register_component.h"
#include "model/army/army_news.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "platform/vibration.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/show/hints.h"
#include "ui/show/progress.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::base {

using model::Soldier;
using scene::MilitaryBaseCameraManager;

REGISTER_COMPONENT(PlayerSoldierSlotsController)

RoomName GetRoom(SoldierState state) {
    switch (state) {
        case SoldierState::InSquad: return RoomName::Headquarters;
        case SoldierState::Healing: return RoomName::Hospital;
        case SoldierState::Training: return RoomName::Gym;
        case SoldierState::NotBusy: break;
    }
    return RoomName::Warehouse;
}

void PlayerSoldierSlotsController::Created() {
    slots_ = Object().GetAllBelow<SoldierSlot>(Inactive::Included);
    for (const Handle<SoldierSlot>& each : slots_) {
        Listen(each->Selected, &PlayerSoldierSlotsController::Slot_Selected);
        Listen(each->PushedAway, &PlayerSoldierSlotsController::Slot_PushedAway);
    }
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    army_ = &player->Army;
    Listen(army_->Updated, &PlayerSoldierSlotsController::UpdateSlots);
    Listen(army_->SoldierRecruited, &PlayerSoldierSlotsController::UpdateSlots);
    Listen(army_->SoldierStatusChanged, &PlayerSoldierSlotsController::Army_SoldierStatusChanged);
}

void PlayerSoldierSlotsController::FirstFrame() {
    if (!army_) return;
    SetupSlots();
    usage_.emplace();
}

void PlayerSoldierSlotsController::UpdateSlots() {
    update_.Stop();
    update_ = StartRoutine(UpdateSlotsWhenAllowed());
}

Routine PlayerSoldierSlotsController::UpdateSlotsWhenAllowed() {
    co_await Until([this] { return !ArePlacesKept(); });
    SetupSlots();
    SlotsUpdated.Raise();
}

void PlayerSoldierSlotsController::SetupSlots() {
    ClearSlots();
    for (const RoomName room : EnumValues<RoomName>())
        if (room == RoomName::Headquarters) SetupSlotsForFightingSquad();
        else SetupSlotsForRoom(room);
}

/// Empties the slots whose soldiers need another slot, the squad's slots, and the slots of soldiers who have finished
/// their training.
void PlayerSoldierSlotsController::ClearSlots() {
    for (const Handle<SoldierSlot>& slot : slots_) {
        if (slot->IsEmpty()) continue;
        const auto soldier = army_->GetSoldier(slot->Soldier()->Id);
        const bool stays = soldier && slot->IsAtWork() && slot->Room != RoomName::Headquarters &&
                           GetRoom(soldier->State()) == slot->Room && !slot->IsLocked() &&
                           CanStayInSlot(*slot);
        if (!stays) slot->RemoveSoldier();
    }
}

static DateTime HealingEnd(const std::shared_ptr<Soldier>& soldier) {
    const QuickTimer& healing = soldier->Data().Wound->Timer();
    return healing.StartTime + healing.Duration;
}

/// The soldiers whose state belongs to this room. In the hospital those with the longest healing time come first.
std::vector<std::shared_ptr<Soldier>> PlayerSoldierSlotsController::GetSoldiersForRoom(RoomName room) const {
    auto soldiers = army_->GetSoldiers([room](const Soldier& each) { return GetRoom(each.State()) == room; });
    if (room == RoomName::Hospital) std::ranges::stable_sort(soldiers, std::greater(), HealingEnd);
    return soldiers;
}

/// Whether the slot's soldier can keep it. In the hospital the soldiers with the longest healing time get the beds, the
/// others stand.
bool PlayerSoldierSlotsController::CanStayInSlot(const SoldierSlot& slot) const {
    if (slot.Room != RoomName::Hospital) return true;
    const auto beds = GetSlotsInRoom(
        slot.Room, [](const SoldierSlot& each) { return each.IsPriority && !each.IsLocked(); });
    const auto wounded = GetSoldiersForRoom(slot.Room);
    const auto worst = std::span(wounded).first(std::min(beds.size(), wounded.size()));
    const bool needsBed =
        std::ranges::any_of(worst, [&](const auto& each) { return slot.Holds(each->Id()); });
    return slot.IsPriority == needsBed;
}

/// Puts the soldier into the slot, in the clothes of the last grade that the player has seen. SoldierParametersScreen
/// presents a new grade.
static void Place(SoldierSlot& slot, const Soldier& soldier) {
    slot.SetSoldier(soldier.Data());
    const SoldierGrade seen = model::ArmyNews::GetSeenGrade(soldier);
    if (seen != soldier.Data().Grade) slot.Dress(seen);
}

void PlayerSoldierSlotsController::SetupSlotsForRoom(RoomName room) {
    Slots free =
        GetSlotsInRoom(room, [](const SoldierSlot& slot) { return slot.IsEmpty() && !slot.IsLocked(); });
    for (const auto& soldier : GetSoldiersForRoom(room)) {
        const auto holdsHim = [&](const Handle<SoldierSlot>& slot) { return slot->Holds(soldier->Id()); };
        if (std::ranges::any_of(slots_, holdsHim)) continue;
        if (const Handle<SoldierSlot> slot = TakeSlot(free)) Place(*slot, *soldier);
    }
}

/// Removes a slot from `free` and returns it: the slot that the player has tapped, otherwise a random one, if possible
/// with IsPriority. Null if `free` is empty.
Handle<SoldierSlot> PlayerSoldierSlotsController::TakeSlot(Slots& free) {
    if (free.empty()) return {};
    auto chosen = std::ranges::find(free, selectedSlot_);
    if (selectedSlot_ && chosen != free.end()) {
        selectedSlot_ = {};
    } else {
        const auto others =
            std::ranges::stable_partition(free, [](const auto& slot) { return slot->IsPriority; });
        const auto best = int(free.size() - others.size());
        chosen = free.begin() + Random.Range(0, best > 0 ? best : int(free.size()));
    }
    const Handle<SoldierSlot> slot = *chosen;
    free.erase(chosen);
    return slot;
}

/// Puts the squad into the middle of the line, in its order.
void PlayerSoldierSlotsController::SetupSlotsForFightingSquad() {
    const auto fighters = GetSoldiersForRoom(RoomName::Headquarters);
    const Slots line = GetSlotsInRoom(RoomName::Headquarters);
    const SceneObject& pivot = fighters.size() % 2 == 0 ? *EvenSquadPivot : *OddSquadPivot;
    SquadPivot->SetWorld(pivot.World());
    const int first = (int(line.size()) - int(fighters.size())) / 2;
    for (const auto& fighter : fighters)
        for (const Handle<SoldierSlot>& slot : line)
            if (slot->SlotIndex == fighter->Data().FightingSquadIndex + first && slot->IsEmpty()) {
                Place(*slot, *fighter);
                break;
            }
}

PlayerSoldierSlotsController::Slots PlayerSoldierSlotsController::GetSlotsInRoom(
    RoomName room, const std::function<bool(const SoldierSlot&)>& condition) const {
    Slots found;
    for (const Handle<SoldierSlot>& each : slots_)
        if (each->Room == room && (!condition || condition(*each))) found.push_back(each);
    return found;
}

Handle<SoldierSlot> PlayerSoldierSlotsController::FindSlotWithSoldier(int soldierId) const {
    const auto holdsHim = [soldierId](const Handle<SoldierSlot>& slot) { return slot->Holds(soldierId); };
    const auto found = std::ranges::find_if(slots_, holdsHim);
    return found == slots_.end() ? Handle<SoldierSlot>() : *found;
}

Handle<SoldierSlot> PlayerSoldierSlotsController::GetSlotWithSoldier(int soldierId) {
    const auto soldier = army_ ? army_->GetSoldier(soldierId) : nullptr;
    if (!soldier) return {};
    usage_->UseSoldier(soldierId);
    if (const Handle<SoldierSlot> slot = FindSlotWithSoldier(soldierId)) return slot;
    const Slots taken =
        GetSlotsInRoom(GetRoom(soldier->State()), [](const SoldierSlot& slot) { return !slot.IsEmpty(); });
    const auto longestAgo = std::ranges::min_element(taken, {}, [this](const Handle<SoldierSlot>& slot) {
        return usage_->GetSoldierUsageTimestamp(slot->Soldier()->Id);
    });
    if (longestAgo == taken.end()) return {};
    (*longestAgo)->RemoveSoldier();
    Place(**longestAgo, *soldier);
    return *longestAgo;
}

bool PlayerSoldierSlotsController::IsCameraInRoomOf(const SoldierSlot& slot) const {
    const Handle<MilitaryBaseCameraManager> cameras = MilitaryBaseCameraManager::Instance();
    return cameras && cameras->IsAt(scene::ToAnchorId(slot.Room));
}

void PlayerSoldierSlotsController::Slot_Selected(SoldierSlot& slot) {
    if (!IsCameraInRoomOf(slot)) return;
    if (!slot.IsEmpty()) SoldierSelected.Raise(slot);
    else selectedSlot_ = slot;
}

void PlayerSoldierSlotsController::Slot_PushedAway(SoldierSlot& slot) {
    if (slot.IsEmpty() || !IsCameraInRoomOf(slot) ||
        MilitaryBaseCameraManager::Instance()->IsCameraInTransition())
        return;
    const auto soldier = army_->GetSoldier(slot.Soldier()->Id);
    if (!soldier) return;
    const bool isSquadFull = army_->IsSquadFull();
    const char* hint = "SoldierIsTraining";
    switch (soldier->State()) {
        case SoldierState::NotBusy: hint = isSquadFull ? "Hint3" : "SoldierSentToSquad"; break;
        case SoldierState::InSquad: hint = "SoldierSentToLiving"; break;
        case SoldierState::Healing: hint = "SoldierIsHealing"; break;
        case SoldierState::Training: break;
    }
    ui::UIHintController::ShowHint(
        ui::Loc::GetFormattedTranslation("Hints", hint, ToText(soldier->Data().FullName)));
    const bool isReady = soldier->State() == SoldierState::InSquad ||
                         (soldier->State() == SoldierState::NotBusy && !isSquadFull);
    if (isReady) ChangeSquadMembership(slot, soldier->Id());
}

void PlayerSoldierSlotsController::ChangeSquadMembership(SoldierSlot& slot, int soldierId) {
    platform::Vibrate();
    slot.ShowDustEffect();
    AudioController::PlayUISfx(AudioKeys::UISfx::ThreeDTouch);
    CallAfter(DelayBeforeChangeStatus, [this, soldierId] {
        const auto soldier = army_->GetSoldier(soldierId);
        if (!soldier) return;
        soldier->SendChangeFighterStatusRequest();
        ui::BlockInputUntilAnswer();
    });
}

void PlayerSoldierSlotsController::Army_SoldierStatusChanged(Soldier& soldier, SoldierState previousState) {
    const auto isBusy = [](SoldierState state) {
        return state == SoldierState::Healing || state == SoldierState::Training;
    };
    if (isBusy(previousState) && !isBusy(soldier.State())) {
        ui::UIHintController::ShowHint(
            ui::Loc::GetFormattedTranslation("Hints", "Hint1", ToText(soldier.Data().FullName)));
        if (soldier.State() == SoldierState::NotBusy && army_->IsSquadFull()) ui::ShowHint("Hint3");
    }
    // SoldierSlotsNavigationController listens to this event and moves the soldier to another room.
    SoldierStatusHasChanged.Raise(soldier);
}

}  // namespace kestrova::base
