#include "base/rooms/military_base_presenter.h"

#include "base/decorations/watch_view.h"
#include "base/room_screen.h"
#include "base/slots/soldier_slots_navigation_controller.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "engine/ui/widgets.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/popups/open_popups.h"
#include "ui/rewards/name_ribbon.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/shop.h"
#include "ui/show/skills.h"
#include "ui/text/loc.h"

namespace kestrova::base {

using scene::MilitaryBaseCameraManager;
using ui::MenuScreensController;

REGISTER_COMPONENT(MilitaryBasePresenter)
REGISTER_COMPONENT(RoomImprovementSoldierSlotLock)

ScopedInvisibility::ScopedInvisibility(const SceneObject& thing) {
    for (const auto& part : thing.GetAllBelow<Renderer>()) {
        if (!part->IsEnabled()) continue;
        part->SetEnabled(false);
        parts_.push_back(part);
    }
}

ScopedInvisibility::~ScopedInvisibility() {
    for (const auto& part : parts_)
        if (part) part->SetEnabled(true);
}

void MilitaryBasePresenter::Created() {
    parts_ = Engine::Get().FindAll<RoomImprovementPartView>(Inactive::Included);
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    rooms_ = &player->MilitaryBase;
    Listen(player->Authorization.LoginSucceeded, &MilitaryBasePresenter::ShowParts);
    Listen(player->MilitaryBase.RoomUpgraded, &MilitaryBasePresenter::Room_Upgraded);
    Listen(player->Army.Arsenal.ArsenalExtraSlotsUnlocked, [this] {
        const std::string gain = "+" + std::to_string(GameConfigProvider().GetArsenalExtraSlotsCount());
        const std::string cards = ui::Loc::GetTranslation("Rooms", "Improvement11Parameter2DisplayName");
        StartRoutine(PresentObject(RoomImprovementName::Arsenal, ArsenalExtraSlots,
                                   ui::Loc::GetTranslation("PopupShop", "ArsenalExtraSlotsName"),
                                   ui::Loc::GetFormattedTranslation("Common", "NameAndText", cards, gain)));
    });
}

/// While the camera moves, hides soldiers who are so near that they would fill the picture.
void MilitaryBasePresenter::LateFrame() {
    constexpr float tooNear = 0.8f;
    const auto cameras = MilitaryBaseCameraManager::Instance();
    if (!cameras || !cameras->CameraRig->IsInTransition()) return passed_.clear();
    const glm::vec3 eye = cameras->CameraRig->CurrentPivot().Position;
    for (const auto& slot : Engine::Get().FindAll<SoldierSlot>()) {
        if (!slot->Avatar()) continue;
        const glm::vec3 way = slot->Avatar()->World().Position - eye;
        if (glm::length(glm::vec2(way.x, way.z)) > tooNear) passed_.erase(&*slot);
        else passed_.try_emplace(&*slot, *slot->Avatar());
    }
}

void MilitaryBasePresenter::ShowParts() const {
    if (!rooms_) return;
    for (const Handle<RoomImprovementPartView>& each : parts_)
        if (each->IsPartOf(rooms_->LevelOf(each->Improvement))) each->Show();
        else each->Hide();
    ArsenalExtraSlots->Object().SetActive(model::ThePlayer().Army.IsArsenalExtraSlotsUnlocked());
}

bool MilitaryBasePresenter::IsImprovementPartVisible(const RoomImprovementPartIdentity& part) const {
    if (!rooms_) return true;
    return std::ranges::any_of(parts_, [&](const Handle<RoomImprovementPartView>& each) {
        return each->ImprovementPartIdentity() == part && each->IsPartOf(rooms_->LevelOf(part.Improvement));
    });
}

void MilitaryBasePresenter::Room_Upgraded(const model::RoomUpgradedEventArgs& upgrade) {
    const auto& [improvement, level] = upgrade;
    // A popup would cover the new object: then the object is presented. Some improvements have no visible object.
    const bool isHidden = ui::IsAnyPopupOpen() && NewestPartOf(improvement);
    StartRoutine(isHidden ? PresentImprovement(improvement)
                          : PlayImprovementUpgradeAnimation(improvement, level, UpgradeDelay));
}

/// Flies the camera to `place`, turned to `thing`.
static void FlyTo(glm::vec3 place, glm::vec3 thing) {
    SoldierSlotsNavigationController::Instance()->SoldierCamera->TweenCameraTransform(
        {.Position = place, .Rotation = LookAlong(thing - place)},
        SoldierSwitcherCameraController::Way::Flight);
}

/// Flies the camera above the squad, so that it doesn't pass through the soldiers on its way to an object behind them.
static void FlyOverSquad(glm::vec3 thing) {
    constexpr float above = 1.5f, before = -0.9f;
    FlyTo({thing.x, above, before}, thing);
}

/// Presents a bought object: closes all popups, flies the camera to the object, lets it appear, and returns to its
/// room.
Routine MilitaryBasePresenter::PresentObject(RoomImprovementName improvement,
                                             Handle<AnimatedAppearingGameObject> thing, std::string name,
                                             std::string gain) {
    constexpr float looks = 2.4f;  // seconds
    const RoomName room = rooms_->GetContainingRoom(improvement).Name;
    MilitaryBaseCameraManager& cameras = *MilitaryBaseCameraManager::Instance();
    co_await cameras.ClearStage();
    ui::Attention hold = cameras.Hold();
    StartRoutine(PlayImprovementUpgradeAnimation(improvement, rooms_->LevelOf(improvement), UpgradeDelay));
    if (room == RoomName::Headquarters) FlyOverSquad(thing->Object().World().Position);
    co_await Seconds(UpgradeDelay / 3);
    FlyCloseTo(room, thing->Object());
    co_await Seconds(UpgradeDelay * 2 / 3);
    thing->Appear();
    ui::ShowNameRibbon(MenuScreensController::Instance()->Object(), name, gain)->DestroyAfter(looks);
    co_await Seconds(looks);
    if (room == RoomName::Headquarters) {
        constexpr double rises = 0.4;
        FlyOverSquad(thing->Object().World().Position);
        co_await Seconds(rises);
    }
    hold.reset();
    co_await cameras.ShowPlace(scene::ToAnchorId(room));
    hidden_.clear();
    MenuScreensController::ShowScreen<RoomScreen>();
}

/// Presents a bought improvement, then opens the shop or the arsenal again, where the player bought it.
Routine MilitaryBasePresenter::PresentImprovement(RoomImprovementName improvement) {
    const bool isFromShop = ui::IsShopShown();
    using ui::Loc::GetTranslation, ui::Loc::GetFormattedTranslation;
    co_await PresentObject(
        improvement, NewestPartOf(improvement),
        GetTranslation("Rooms", Format("Improvement{0}DisplayName", int(improvement))),
        GetFormattedTranslation("MilitaryBase", "ArsenalRowLabel", rooms_->LevelOf(improvement)));
    // Opens the shop or the arsenal in the same frame, so that the room's buttons aren't visible for a moment. After
    // his first extra beds the player stays in the room, since he will want to recruit soldiers for them.
    const int firstBought = GameConfigProvider().GetImprovementInitialLevel(improvement) + 1;
    const bool isFirstHome =
        improvement == RoomImprovementName::LivingSpace && rooms_->LevelOf(improvement) == firstBought;
    if (!isFromShop) {
        if (improvement == RoomImprovementName::Arsenal) ui::ShowArsenal();
    } else if (!isFirstHome) ui::ShowShop(ui::ShopProductType::Upgrade);
}

Handle<RoomImprovementPartView> MilitaryBasePresenter::NewestPartOf(RoomImprovementName improvement) const {
    Handle<RoomImprovementPartView> newest;
    for (const auto& each : parts_)
        if (each->Improvement == improvement && each->IsPartOf(rooms_->LevelOf(improvement)) &&
            (!newest || each->FromLevel > newest->FromLevel))
            newest = each;
    return newest;
}

/// The bounds of an object, even if it's inactive. For objects that stand on the ground, ignores parts below it.
static Bounds BoundsOf(const SceneObject& thing) {
    Bounds space;
    space.Add(thing.World().Position);
    for (const auto& each : thing.GetAllBelow<MeshRenderer>(Inactive::Included)) {
        space.Add(each->WorldBounds().Min);
        space.Add(each->WorldBounds().Max);
    }
    constexpr float hangs = 0.1f;
    const float foot = thing.World().Position.y;
    if (space.Max.y > foot + hangs) space.Min.y = std::max(space.Min.y, foot);
    return space;
}

/// Flies the camera close to `thing`, to a position from which nothing covers it: behind the squad, near the middle of
/// the room because of its pillars, below the ceiling's beam, but above lower objects in front. For things on the roof,
/// it stays above the squad.
void MilitaryBasePresenter::FlyCloseTo(RoomName room, const SceneObject& thing) {
    constexpr float distance = 1.5f, distancePerHeight = 1.6f, squad = -0.5f;
    constexpr float above = 0.48f, beam = 1.08f, aside = 0.35f;
    const Bounds space = BoundsOf(thing);
    const glm::vec3 place = space.Centre();
    const scene::CameraAnchor& anchor =
        MilitaryBaseCameraManager::Instance()->GetAnchor(scene::ToAnchorId(room));
    const float centre = anchor.Object().World().Position.x;
    const bool isInside = space.Min.y < beam;
    const float away = std::max(distance, distancePerHeight * 2 * space.Half().y);
    const glm::vec3 from{glm::mix(centre, place.x, aside),
                         isInside ? std::min(place.y + above, beam) : place.y + above,
                         isInside ? std::max(place.z - away, squad) : place.z - away};
    HideObstacles(from, place);
    FlyTo(from, place);
}

/// Hides soldiers, bought furniture and the clock between the camera and `thing`, unless they are lower.
void MilitaryBasePresenter::HideObstacles(glm::vec3 eye, glm::vec3 thing) {
    constexpr float view = 0.6f;  // half the width of the picture per unit of distance
    constexpr float shoulders = 0.2f;
    hidden_.clear();
    const auto onGround = [](glm::vec3 place) { return glm::vec2(place.x, place.z); };
    const glm::vec2 from = onGround(eye), way = onGround(thing) - from;
    const glm::vec2 ahead = glm::normalize(way);
    const auto hide = [&](const SceneObject& each) {
        if (BoundsOf(each).Max.y < thing.y) return;
        const glm::vec2 to = onGround(each.World().Position) - from;
        const float depth = glm::dot(to, ahead), aside = std::abs(to.x * ahead.y - to.y * ahead.x);
        if (depth < 0 || depth > glm::length(way) - shoulders || aside > view * depth + shoulders) return;
        hidden_.emplace_back(each);
    };
    for (const auto& slot : Engine::Get().FindAll<SoldierSlot>())
        if (slot->Avatar()) hide(*slot->Avatar());
    for (const auto& furniture : Engine::Get().FindAll<AnimatedAppearingGameObject>())
        hide(furniture->Object());
    for (const auto& clock : Engine::Get().FindAll<WatchView>()) hide(clock->Object());
}

Routine MilitaryBasePresenter::PlayImprovementUpgradeAnimation(RoomImprovementName improvement, int level,
                                                               float delay) {
    co_await Frames(2);
    const auto isMeant = [improvement](const Handle<RoomImprovementPartView>& part) {
        return part->Improvement == improvement;
    };
    for (const auto& each : parts_)
        if (isMeant(each) && !each->IsPartOf(level)) each->Hide();
    co_await Seconds(delay);
    for (const auto& each : parts_)
        if (isMeant(each) && each->IsPartOf(level)) each->Appear();
    if (const auto soldiers = PlayerSoldierSlotsController::Instance()) soldiers->UpdateSlots();
}

bool RoomImprovementSoldierSlotLock::IsLocked() const {
    const Handle<MilitaryBasePresenter> rooms = MilitaryBasePresenter::Instance();
    return rooms &&
           !std::ranges::all_of(RequiredImprovementParts, [&](const RoomImprovementPartIdentity& part) {
               return rooms->IsImprovementPartVisible(part);
           });
}

}  // namespace kestrova::base
