#include "base/recruitment/soldier_recruitment_controller.h"
#include "base/slots/player_soldier_slots_controller.h"
#include "base/slots/soldier_switcher_camera_controller.h"
#include "foundation/logger.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/scene_object_tag.h"
#include "scene/touch/tap_interactive_object.h"
#include "shop/products/room_improvement_product.h"
#include "shop/screens/product_card.h"
#include "tutorial/skill_pairs.h"
#include "tutorial/tutorial_location.h"
#include "tutorial/wait_kinds.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/places.h"

namespace kestrova::tutorial {

using base::PlayerSoldierSlotsController;
using base::SoldierSlot;
using scene::MilitaryBaseCameraAnchorId;
using scene::MilitaryBaseCameraManager;
using enum configuration::TutorialWaitUserActionName;

// Heights above a soldier's position at which the hand points, in world units. Lower for a soldier in training, who
// sits or lies, and for a recruit, whose price is shown above his head.
constexpr float aboveSoldier = 0.88f, aboveTrainee = 0.44f, atRecruit = 0.55f;

static PlayerSoldierSlotsController::Slots SlotsWithSoldiers(RoomName room) {
    const auto controller = PlayerSoldierSlotsController::Instance();
    return controller
               ? controller->GetSlotsInRoom(room, [](const SoldierSlot& each) { return !each.IsEmpty(); })
               : PlayerSoldierSlotsController::Slots();
}
/// The soldier in this room at whom the hand points: preferably one with two equal cards to merge, otherwise the one
/// with the lowest id. Null if the room has no soldier.
static Handle<SoldierSlot> FirstSoldierIn(RoomName room) {
    const auto slots = SlotsWithSoldiers(room);
    const auto first = std::ranges::min_element(slots, {}, [](const auto& each) {
        const int id = each->Soldier()->Id;
        const auto soldier = model::ThePlayer().Army.GetSoldier(id);
        return std::pair(!soldier || !FindCardsToMerge(*soldier), id);
    });
    return first == slots.end() ? Handle<SoldierSlot>() : *first;
}

template <RoomName room>
static void WaitRoomSoldierSelected(WaitUserAction& wait) {
    const Handle<SoldierSlot> first = FirstSoldierIn(room);
    if (!first) return wait.Interrupt();
    for (const auto& each : SlotsWithSoldiers(room)) wait.CompleteOn(each->Selected);
    wait.PointAt(first->Object(), room == RoomName::Gym ? aboveTrainee : aboveSoldier);
}

/// Completes the wait when the player selects any of `slots`. The hand points at slots[chosen].
template <class Slots>
static void CompleteOnSelection(const Slots& slots, std::size_t chosen, float height, WaitUserAction& wait) {
    std::vector<Handle<SceneObject>> free;
    for (const auto& each : slots) {
        wait.CompleteOn(each->Selected);
        free.emplace_back(each->Object());
    }
    wait.Lock(free);
    wait.PointAtOneOf(std::move(free), chosen, height);
}

static void WaitWoundedSoldierSelected(WaitUserAction& wait) {
    const auto slots = SlotsWithSoldiers(RoomName::Hospital);
    if (slots.empty()) return wait.Interrupt();
    const int chosen = PlayerSoldierSlotsController::Instance()->Random.Range(0, int(slots.size()));
    CompleteOnSelection(slots, std::size_t(chosen), aboveSoldier, wait);
    wait.On(model::ThePlayer().Army.SoldierStatusChanged, [&wait] {
        if (SlotsWithSoldiers(RoomName::Hospital).empty()) wait.Interrupt();
    });
}

static void WaitRookieSelected(WaitUserAction& wait) {
    const auto controller = base::SoldierRecruitmentController::Instance();
    const auto rookies = controller ? controller->OccupiedSlots() : decltype(controller->OccupiedSlots())();
    if (rookies.empty()) {
        Logger::LogError("There is no rookies available.");
        return wait.Interrupt();
    }
    CompleteOnSelection(rookies, std::min<std::size_t>(1, rookies.size() - 1), atRecruit, wait);
}

static void WaitFocusCameraOnFirstSoldierInRoom(WaitUserAction& wait) {
    const auto cameras = MilitaryBaseCameraManager::Instance();
    const auto flight = Engine::Get().Find<base::SoldierSwitcherCameraController>();
    const Handle<SoldierSlot> first = FirstSoldierIn(RoomName::Hospital);
    if (!cameras || !cameras->IsAt(MilitaryBaseCameraAnchorId::Hospital) || !first || !flight)
        return wait.Interrupt();
    wait.InterruptOn(cameras->NavigationStarted);
    // Shared, because `wait` may be destroyed before the camera arrives.
    const auto hasArrived = std::make_shared<bool>(false);
    wait.CompleteWhen([hasArrived] { return *hasArrived; });
    flight->TweenCameraTransform(first->CameraPivot->World(),
                                 base::SoldierSwitcherCameraController::Way::Flight,
                                 [hasArrived] { *hasArrived = true; });
}

/// After a tap anywhere, the camera moves to the step's anchor. The wait completes when it arrives there.
static void WaitNavigateToCameraAnchor(WaitUserAction& wait) {
    const auto id = MilitaryBaseCameraAnchorId(wait.Integer(TutorialParameterName::CameraAnchorId));
    wait.OnTap([&wait, id] {
        const auto cameras = MilitaryBaseCameraManager::Instance();
        if (!cameras || cameras->IsCameraInTransition())
            return;  // the camera is already moving, perhaps because a battle begins
        ui::PopupManager::HideActivePopups();
        wait.On(cameras->CameraAnchored, [&wait, id](scene::CameraAnchor& reached) {
            if (reached.Id == id) wait.Complete();
            else wait.Interrupt();
        });
        cameras->TravelTo(id);
    });
}

static void WaitHQOverview(WaitUserAction& wait) {
    wait.CompleteWhen([] { return IsAt("HQOverview"); });
}

static Handle<shop::ProductCard> FindCard(RoomImprovementName improvement) {
    const auto cards =
        scene::SceneObjectTag::GetObject(scene::SceneObjectTagName::ImprovementsShopItemsParent);
    if (!cards) return {};
    for (const auto& each : cards->GetAllBelow<shop::ProductCard>(Inactive::Included)) {
        const auto* const product = dynamic_cast<const shop::RoomImprovementProduct*>(each->Product().get());
        if (product && product->ImprovementName == improvement) return each;
    }
    return {};
}
template <RoomImprovementName improvement>
static void WaitSelectImprovement(WaitUserAction& wait) {
    const Handle<shop::ProductCard> card = FindCard(improvement);
    if (!card) {
        Logger::LogError(Format("Cannot find item with id {0} in improvement shop.", EnumName(improvement)));
        return wait.Interrupt();
    }
    wait.CompleteOn(card->Tapped);
    if (improvement == RoomImprovementName::BattleHealing) wait.Lock({card->Object()});
    wait.PointAt(card->Object());
}

static void WaitObjectInteraction(WaitUserAction& wait) {
    const Handle<SceneObject> object = wait.FindTaggedOrInterrupt(TutorialParameterName::ObjectTag);
    if (!object) return;
    const auto touch = object->GetBelow<scene::TapInteractiveObject>();
    if (!touch) return wait.Interrupt();
    wait.CompleteOn(touch->Tap);
    wait.Lock({object});
    wait.PointAt(*object);
}

/// For actions that the game no longer has: a step that asks for one is interrupted at once.
static void InterruptAtOnce(WaitUserAction& wait) { wait.Interrupt(); }

const WaitKinds& BaseWaits() {
    static const WaitKinds kinds{
        {SelectHQSoldier, "WaitRoomSoldierSelected", WaitRoomSoldierSelected<RoomName::Headquarters>},
        {SelectHospitalSoldier, "WaitRoomSoldierSelected", WaitRoomSoldierSelected<RoomName::Hospital>},
        {SelectGymSoldier, "WaitRoomSoldierSelected", WaitRoomSoldierSelected<RoomName::Gym>},
        {SelectWoundedSoldier, "WaitWoundedSoldierSelected", WaitWoundedSoldierSelected},
        {SelectRookie, "WaitRookieSelected", WaitRookieSelected},
        {FocusCameraOnFirstSoldierInHospital, "WaitFocusCameraOnFirstSoldierInRoom",
         WaitFocusCameraOnFirstSoldierInRoom},
        {NavigateToCameraAnchor, "WaitNavigateToCameraAnchor", WaitNavigateToCameraAnchor},
        {OpenHeadquartersOverview, "WaitHQOverview", WaitHQOverview},
        {SelectAidKitInShop, "WaitSelectAidKitImprovement",
         WaitSelectImprovement<RoomImprovementName::BattleHealing>},
        {SelectLivingSpaceUpgradeInShop, "WaitSelectLivingSpaceImprovement",
         WaitSelectImprovement<RoomImprovementName::LivingSpace>},
        {InteractWithObject, "WaitObjectInteraction", WaitObjectInteraction},
        {FinishTraining, "WaitTrainingFinish", InterruptAtOnce},
        {SelectTrainingStats, "WaitTrainingStatSelection", InterruptAtOnce}};
    return kinds;
}

}  // namespace kestrova::tutorial
