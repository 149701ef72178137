#include "battle/camera/battle_camera_manager.h"

#include "battle/field/battle_visualizer.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "foundation/constants.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "scene/cameras/per_position_shaker.h"
#include "ui/popups/open_popups.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleCameraManager)

using enum CameraControllingState;

bool IsInPicture(glm::vec3 place) {
    constexpr float edge = 0.03f, buttons = 0.15f;
    const Handle<Camera> camera = Camera::Main();
    if (!camera) return true;
    const glm::vec3 seen = camera->WorldToViewport(place);
    return seen.x > edge && seen.y > buttons && std::max(seen.x, seen.y) < 1 - edge;
}

float DistanceToEdge(glm::vec3 place) {
    const Handle<Camera> camera = Camera::Main();
    if (!camera) return 1;
    const glm::vec3 seen = camera->WorldToViewport(place);
    return std::min({seen.x, 1 - seen.x, seen.y, 1 - seen.y});
}

void BattleCameraManager::FirstFrame() {
    if (!BattleVisualizer::Instance()) return;  // the scene has no battle
    BattleVisualizer& visualizer = *BattleVisualizer::Instance();
    const bool isPrepared = visualizer.CurrentBattle()->Preparation() != nullptr;
    CountEmptyRows();
    pose_ = isPrepared ? PoseOfPreparation() : Pose{ViewAt(0)};
    ApplyPose();
    if (!isPrepared) {
        SetCameraControllingState(AutoFocus);
        Listen(visualizer.SoldiersArranged,
               [this] { SetCameraControllingState(AutoFocusPlusManualControlling); });
    }
    if (isPrepared)
        Listen(visualizer.Arrangement->PlayerArmyStartedMovement,
               &BattleCameraManager::TweenCameraToPreparationPhase);
    Listen(Gestures::PinchBegan, [this] {
        isPinching_ = true;
        PauseAutoFocus();
    });
    Listen(Gestures::PinchMoved, [this](glm::vec2, glm::vec2, float change) {
        constexpr float sharePerScreen = 1.44f;
        if (IsPlayerControlling())
            zoom_ = std::clamp(zoom_ + change / Input::Screen.y * sharePerScreen, 0.f, 1.f);
    });
    Listen(Gestures::PinchEnded, [this] { isPinching_ = false; });
    drag_.emplace([this](glm::vec2 step) {
        constexpr float degreesPerPixel = 0.045f;
        PauseAutoFocus();
        if (IsPlayerControlling())
            pose_.Yaw = std::clamp(pose_.Yaw - step.x * degreesPerPixel, -MaxYaw, MaxYaw);
    });
}

void BattleCameraManager::SetCameraControllingState(CameraControllingState state) {
    state_ = state;
    hold_ = 0;
}

void BattleCameraManager::ShakeCamera(float seconds, float strength) {
    if (const auto shaker = Eye->Object().Get<scene::PerPositionShaker>())
        shaker->StartShake(strength, seconds);
}

void BattleCameraManager::PauseAutoFocus() {
    if (state_ == Static || state_ == AutoFocus || ui::IsCommonPopupOpen()) return;
    hold_ = FreezeTime;
}

Transform BattleCameraManager::TransformOf(const Pose& pose) const {
    const float angle = glm::radians(pose.View.y);
    const glm::vec3 back(0, std::sin(angle), -std::cos(angle));
    return {glm::vec3(0, pose.View.z, Middle) + back * pose.View.x, FromEuler({pose.View.y, pose.Yaw, 0})};
}

void BattleCameraManager::ApplyPose() {
    const Transform place = TransformOf(pose_);
    Object().SetLocalPosition(place.Position);
    Object().SetLocalRotation(place.Rotation);
}

std::optional<glm::vec2> BattleCameraManager::Project(const Pose& pose, glm::vec3 point) const {
    const Transform eye = Object().Parent()->World() * TransformOf(pose);
    const glm::vec3 seen = glm::inverse(eye.Rotation) * (point - eye.Position);
    if (seen.z < Eye->Near) return {};
    const glm::mat4 lens = Eye->Projection();
    return glm::vec2(seen.x * lens[0][0], seen.y * lens[1][1]) / seen.z;
}

/// Whether a soldier on the cell is visible between the panels at the top and bottom of the screen. On wide screens
/// only the part counts that a 16:9 screen shows, in case the window becomes narrower.
bool BattleCameraManager::IsSeen(const Pose& pose, Position cell, Camp camp) const {
    constexpr float width = 0.4f, height = 1.1f, usualAspect = Constants::Ratios::A16x9;
    constexpr float sideMargin = 0.9f, top = 0.66f, bottom = -0.63f;
    const float side = sideMargin / std::max(1.f, Input::Screen.x / Input::Screen.y / usualAspect);
    const BattleGrid& grid = *BattleGrid::Instance();
    const float lead = grid.Object().World().Position.x - Object().Parent()->World().Position.x;
    const float outward = camp == Camp::Attacker ? -width : width;
    const glm::vec3 feet = grid.GetCellPosition(cell) + glm::vec3(outward - lead, 0, 0);
    return std::ranges::all_of(std::array{feet, feet + glm::vec3(0, height, 0)}, [&](glm::vec3 point) {
        const auto place = Project(pose, point);
        return place && std::abs(place->x) < side && place->y < top && place->y > bottom;
    });
}

static BattleSquad::Soldiers SoldiersOfBothSides() {
    const Battle& battle = *BattleVisualizer::Instance()->CurrentBattle();
    BattleSquad::Soldiers soldiers = battle.PlayerSquad().AllSoldiers();
    const BattleSquad::Soldiers& opponents = battle.OpponentSquad().AllSoldiers();
    soldiers.insert(soldiers.end(), opponents.begin(), opponents.end());
    return soldiers;
}

void BattleCameraManager::CountEmptyRows() {
    int rows = Constants::DefaultArenaDepth / 2;
    for (const auto& each : SoldiersOfBothSides()) rows = std::min(rows, each->InitialPosition.Y);
    lift_ = LiftPerRow * float(rows);
}

/// The usual view, moved back until all soldiers are visible. Fallen soldiers count, too, because they may be revived.
BattleCameraManager::Pose BattleCameraManager::PoseOfPreparation() const {
    constexpr float narrow = Constants::Ratios::A4x3, wide = Constants::Ratios::A16x9;
    constexpr float step = 0.1f, farthest = 8;
    const float share = (Input::Screen.x / Input::Screen.y - narrow) / (wide - narrow);
    Pose pose{glm::mix(NarrowPreparation, WidePreparation, std::clamp(share, 0.f, 1.f))};
    const BattleSquad::Soldiers soldiers = SoldiersOfBothSides();
    const auto isSeen = [&](const auto& each) {
        return IsSeen(pose, each->InitialPosition, each->Identity.Camp);
    };
    while (pose.View.x < farthest && !std::ranges::all_of(soldiers, isSeen)) pose.View.x += step;
    return pose;
}

/// The largest zoom at which all living soldiers are visible on their start cells, minus a reserve.
float BattleCameraManager::ZoomForAll() const {
    constexpr float reserve = 0.12f, step = 0.02f;
    float zoom = 1;
    for (const auto& soldier : BattleGrid::Instance()->AliveSoldiers())
        while (zoom > 0 &&
               !IsSeen({ViewAt(zoom)}, soldier->InitialPositionOnGrid(), soldier->Identity().Camp))
            zoom -= step;
    return std::max(zoom - reserve, 0.f);
}

void BattleCameraManager::TweenCameraToPreparationPhase(float seconds) {
    CountEmptyRows();
    TweenTo(PoseOfPreparation(), seconds, Static);
}

void BattleCameraManager::TweenCameraToBattleInitialState(float seconds) {
    CountEmptyRows();
    zoom_ = ZoomForAll();
    TweenTo({ViewAt(zoom_)}, seconds, AutoFocusPlusManualControlling);
}

void BattleCameraManager::TweenTo(const Pose& to, float seconds, CameraControllingState then) {
    SetCameraControllingState(Static);
    if (to == pose_) {
        ApplyPose();
        SetCameraControllingState(then);
        return TweenFinished.Raise();
    }
    Tweens::Vary(Object(), 0, 1,
                 [this, from = pose_, to](float share) {
                     pose_ = {glm::mix(from.View, to.View, share), glm::mix(from.Yaw, to.Yaw, share)};
                     ApplyPose();
                 },
                 {.Name = "CAM_MOVE_TO", .Time = seconds, .Done = [this, then] {
                      SetCameraControllingState(then);
                      TweenFinished.Raise();
                  }});
}

bool BattleCameraManager::IsFocusing() const {
    return !IsPlayerControlling() && (state_ == AutoFocus || state_ == AutoFocusPlusManualControlling);
}

void BattleCameraManager::LateFrame() {
    if (const bool isFocusing = IsFocusing(); std::exchange(isFocusing_, isFocusing) != isFocusing)
        Logger::Log(Format("Camera auto-focusing has been {0}", isFocusing ? "started" : "stopped"),
                    DebugGroup::BATTLE);
    if (state_ == Static) return;
    if (isPinching_ || drag_->IsDragging()) PauseAutoFocus();
    else if (state_ != ManualControlling) hold_ = std::max(hold_ - GameClock().Delta, 0.f);
    const BattleGrid& grid = *BattleGrid::Instance();
    calm_ = grid.IsConfrontationInProgress() ? 0 : calm_ + GameClock().Delta;
    const BattleGrid::Soldiers soldiers = grid.AliveSoldiers();
    if (IsFocusing() && !soldiers.empty()) {
        constexpr float reachTarget = 0.8f, updateRotation = 1.5f, delayAfterBattleEnd = 1.3f;
        const float share = GameClock().Delta * FocusSpeed * reachTarget / updateRotation;
        if (calm_ > 0 && calm_ < delayAfterBattleEnd && !grid.DeadSoldiers().empty()) {
            LookAtLastFallen(grid.DeadSoldiers().back(), share);
        } else {
            Zoom(soldiers, std::min(share, 1.f));
            Turn(soldiers, share);
        }
    }
    pose_.View = ViewAt(zoom_);
    ApplyPose();
}

/// Zooms out when a soldier comes close to the screen's edge, and in when all are far from it.
void BattleCameraManager::Zoom(const BattleGrid::Soldiers& soldiers, float share) {
    // Offsets from the screen's edge, in pixels on a screen of this width.
    constexpr float screenWidth = 1024, leastOffset = 10, largestOffset = 40, soldierSize = 0.6f;
    const glm::vec3 side = Object().World().Rotation * glm::vec3(soldierSize, 0, 0);
    // From -1, the bottom of the screen, to 1. The buttons hide feet below `hidden`. Below `lowest` the camera stops
    // zooming in, as it would tremble otherwise.
    constexpr float hidden = -0.8f, lowest = -0.7f;
    bool isNearEnough = false;
    float offset = screenWidth;
    for (const auto& each : soldiers)
        for (const float direction : {-1.f, 1.f}) {
            const auto place = Project(pose_, each->Object().World().Position + side * direction);
            const bool isSeen = place && place->y > hidden && place->y < 1;
            offset = std::min(offset, isSeen ? (1 - std::abs(place->x)) * screenWidth / 2 : 0);
            isNearEnough |= isSeen && place->y < lowest;
        }
    if (offset > leastOffset && (offset < largestOffset || isNearEnough)) return;
    const float step = NormPositionMaxChangeStep * std::min(std::abs(offset / largestOffset - 1), 1.f);
    zoom_ = std::clamp(zoom_ + (offset <= leastOffset ? -step : step) * share, 0.f, 1.f);
}

/// Turns only until the fallen soldier is well inside the screen, so that the winners stay visible, too.
void BattleCameraManager::LookAtLastFallen(const Handle<BattleSoldierView>& fallen, float share) {
    constexpr float quickness = 6, startSeconds = 0.5f, wellInside = 0.35f, outside = 0.8f;
    const auto place = Project(pose_, fallen->RestingPlace().Position);
    const float off = place ? std::abs(place->x) : 1;
    const float need = std::clamp((off - wellInside) / (outside - wellInside), 0.f, 1.f);
    Turn({fallen}, share * quickness * need * std::min(calm_ / startSeconds, 1.f));
}

/// Turns the camera towards the middle of the soldiers.
void BattleCameraManager::Turn(const BattleGrid::Soldiers& soldiers, float share) {
    constexpr float turnShare = 0.33f, largestShare = 0.6f;
    const Transform& eye = Object().World();
    const glm::vec3 right = eye.Rotation * glm::vec3(1, 0, 0);
    float least = 1, most = -1;
    for (const auto& each : soldiers) {
        const glm::vec3 way = each->Object().World().Position - eye.Position;
        const float distance = glm::length(glm::vec2(way.x, way.z));
        if (distance <= 0) continue;
        const float sine = std::clamp(glm::dot(way, right) / distance, -1.f, 1.f);
        least = std::min(least, sine);
        most = std::max(most, sine);
    }
    if (least > most) return;
    const float yaw = glm::degrees(std::asin(least) + std::asin(most)) / 2;
    pose_.Yaw = std::clamp(pose_.Yaw + yaw * std::min(share * turnShare, largestShare), -MaxYaw, MaxYaw);
}

}  // namespace kestrova::battle
