#include "tutorial/tutorial_hand.h"

#include "engine/input/input.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui.h"
#include "foundation/logger.h"
#include "scene/scene_object_tag.h"
#include "tutorial/spot.h"
#include "ui/popups/open_popups.h"
#include "ui/popups/popup.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(TutorialHand)

constexpr float upperBorder = 0.9f;  // share of the screen's height; above it the hand points upwards
// How far from the target's center the hand points, as a share of the target's height
constexpr float shiftMultiplier = 0.3f;
constexpr const char *normal = "hand_normal", *tapped = "hand_tapped";

void TutorialHand::ShowFlashing(SceneObject& target, float height, int pause) {
    Hide();
    from_ = to_ = target;
    height_ = height;
    pause_ = pause;
    touchedAt_ = GameClock().Now;
    Ui::Get().Arrange();  // a widget that has just appeared has no position yet
    motion_ = StartRoutine(Tap());
    Logger::Log("Show tutorial hand Tapping", DebugGroup::TUTORIAL);
}

void TutorialHand::ShowSwiping(SceneObject& from, SceneObject& to) {
    Hide();
    from_ = from;
    to_ = to;
    motion_ = StartRoutine(Swipe());
    Logger::Log("Show tutorial hand Swiping", DebugGroup::TUTORIAL);
}

void TutorialHand::Hide() {
    motion_.Stop();
    Tweens::Stop(Picture->Object());
    from_ = to_ = shown_ = {};
    height_ = 0;
    Picture->Alpha = 0;
    Picture->Image = normal;
}

/// False for an inactive object and for a grey button, which only explains why it can't be used yet.
static bool IsReady(const SceneObject& target) {
    const Handle<Sprite> sprite = target.Get<Sprite>();
    return target.IsActive() && !(sprite && sprite->IsGrey);
}

/// True if the player has opened a popup above the target. The hand is hidden until he closes it.
static bool IsCovered(const SceneObject& target) {
    const Handle<ui::Popup> top = ui::TopPopup();
    return top && target.GetAbove<ui::Popup>() != top;
}

static SceneObject& ObjectToTapFirst(SceneObject& target) {
    const Handle<scene::SceneObjectTag> tag = target.Get<scene::SceneObjectTag>();
    return tag && tag->FirstTap && !IsReady(target) ? *tag->FirstTap : target;
}

std::optional<TutorialHand::Gesture> TutorialHand::DueGesture() const {
    if (!from_ || !to_) return {};
    SceneObject &from = ObjectToTapFirst(*from_), &to = ObjectToTapFirst(*to_);
    if (!IsReady(from)) return {};
    return Gesture{Spot::Of(from).Center, Spot::Of(to).Center};
}

/// Where the hand points: at the upper part of the target, or at its lower part near the screen's upper edge.
glm::vec2 TutorialHand::PlaceOf(const SceneObject& target) const {
    const Spot spot = Spot::Of(target);
    const float up = ShareOfScreen(spot.Center).y < upperBorder ? 1.f : -1.f;
    if (height_ > 0) return Spot::Above(target, height_ * up);
    return spot.Center + glm::vec2(0, spot.HalfSize.y * 2 * shiftMultiplier * up);
}

void TutorialHand::LateFrame() {
    if (!to_ || from_ != to_) return;
    constexpr float seconds = 0.35f;  // duration of fading in, longer than the message needs to appear
    SceneObject& target = ObjectToTapFirst(*to_);
    shown_ = IsReady(target) && !IsCovered(target) ? Handle<SceneObject>(target) : nullptr;
    if (!Input::Touches().empty()) touchedAt_ = GameClock().Now;
    const bool isVisible = shown_ && GameClock().Now >= touchedAt_ + pause_;
    // A pressed button has a larger hitbox, from which the hand would jump away.
    const bool keepsPlace = Picture->Alpha > 0 && !Input::Touches().empty();
    Picture->Alpha = isVisible ? std::min(Picture->Alpha + GameClock().RealDelta / seconds, 1.f) : 0.f;
    if (keepsPlace) return;
    const glm::vec2 half = Spot::Of(target).HalfSize;
    const float endOfButton = half.x - half.y * 0.5f;
    constexpr float besideMiddle = 8;  // units; taps hit even a small soldier up to 30 beside his middle
    PointAt(PlaceOf(target), Side::Left, height_ > 0 ? besideMiddle : std::max(TipShift.x, endOfButton));
}

/// Moves the hand to `place`, and turns it by 90 degrees near the upper edge of the screen. At a wide button it points
/// at the end (`aside`), so that it doesn't cover the caption.
void TutorialHand::PointAt(glm::vec2 place, Side from, float aside) {
    constexpr float length = 116;  // of the hand with its sleeve, in interface units
    const glm::vec2 share = ShareOfScreen(place);
    const float toEdge = Ui::Get().Screen().Size().x * (from == Side::Left ? share.x : 1 - share.x);
    const bool hasRoom = toEdge > aside + length;
    const float side = (from == Side::Right) == hasRoom ? 1.f : -1.f;
    const float turn = share.y < upperBorder ? 0 : glm::radians(-90.f) * side;
    const glm::vec2 shift(aside * side, TipShift.y);
    const float size = std::abs(Picture->Object().Local().Scale.x);
    Picture->Object().SetLocal({glm::vec3(place + shift, 0), glm::angleAxis(turn, glm::vec3(0, 0, 1)),
                                glm::vec3(size * side, size, 1)});
}

Routine TutorialHand::Tap() {
    for (;;) {
        co_await Seconds(TAP_DELAY);
        Picture->Image = tapped;
        co_await Seconds(TAP_DURATION);
        Picture->Image = normal;
    }
}

Routine TutorialHand::Swipe() {
    for (;;) {
        if (from_ && to_) {
            const glm::vec2 start = PlaceOf(*from_), end = PlaceOf(*to_);
            PointAt(start, Side::Right, TipShift.x);
            FadeTo(*Picture, 1, {.Time = APPEAR_TIME});
            co_await Seconds(APPEAR_TIME + SwipeDelay);
            Picture->Image = tapped;
            for (float time = 0; time < SwipeDuration; time += GameClock().Delta) {
                PointAt(glm::mix(start, end, time / SwipeDuration), Side::Right, TipShift.x);
                co_await NextFrame();
            }
            PointAt(end, Side::Right, TipShift.x);
            Picture->Image = normal;
        }
        FadeTo(*Picture, MIN_HAND_ALPHA, {.Time = DISAPPEAR_TIME});
        co_await Seconds(DISAPPEAR_TIME);
    }
}

}  // namespace kestrova::tutorial
