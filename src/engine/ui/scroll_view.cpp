#include "engine/ui/scroll_view.h"

#include "engine/templates/register_component.h"
#include "engine/tween/ease.h"
#include "engine/ui/ui.h"

namespace kestrova {

REGISTER_COMPONENT(ScrollView)

namespace {

constexpr float near = 0.5f;        // units; smaller distances are not visible
constexpr float slowest = 5;        // units per second
constexpr float resistance = 0.4f;  // factor for a drag beyond the ends
// Rate per second at which the finger's present speed replaces the measured speed.
constexpr float freshness = 20;
constexpr float lookEvery = 0.1f;  // seconds between two measurements, which are slow for long lists
constexpr int framesOfLayout = 5;  // frames until new contents are laid out

/// The bounds of a list's contents, relative to its origin. Cached for `lookEvery` seconds, unless an object appears or
/// disappears.
Box ContentsOf(const SceneObject& list) {
    static struct {
        const SceneObject* List = nullptr;
        std::uint32_t Hierarchy = 0;
        double Time = 0;
        Box Contents;
    } last;
    const double now = GameClock().RealNow;
    const bool isKnown = last.List == &list && last.Hierarchy == SceneObject::HierarchyVersion &&
                         now >= last.Time && now < last.Time + lookEvery;
    if (!isKnown) last = {&list, SceneObject::HierarchyVersion, now, BoundsOf(list, list)};
    return last.Contents;
}

}  // namespace

void ScrollView::Move(float way) {
    restedFor_ = lookEvery;
    Object().SetLocalPosition(Object().Local().Position + glm::vec3(Along(way), 0));
    Window().ClipOffset -= Along(way);
}

Box ScrollView::Room() const {
    const Panel& window = Window();
    const glm::vec2 edge = window.Clip == Clipping::Soft ? window.Softness : glm::vec2(0);
    return {window.LocalBox().Min + edge, window.LocalBox().Max - edge};
}

ScrollView::Ends ScrollView::Hidden() const {
    const Box room = Room(), contents = newFor_ > 0 ? BoundsOf(Object(), Object()) : ContentsOf(Object());
    return IsVertical ? Ends{contents.Max.y - room.Max.y, room.Min.y - contents.Min.y}
                      : Ends{room.Min.x - contents.Min.x, contents.Max.x - room.Max.x};
}

bool ScrollView::FitsScreen() const { return Hidden().All() == 0; }

float ScrollView::DistanceBack(Ends hidden) const {
    if (hidden.All() == 0)  // the contents are shorter than the room
        return IsCentered ? (hidden.After - hidden.Before) / 2 : -hidden.Before;
    if (hidden.Before < 0) return -hidden.Before;
    return std::min(hidden.After, 0.f);
}

float ScrollView::GlideTarget() const {
    const glm::vec2 place = Object().Local().Position;
    return Hidden().Before + (strength_ > 0 ? Forward(target_ - place) : 0);
}

float ScrollView::Speed() const {
    const glm::vec2 left = target_ - glm::vec2(Object().Local().Position);
    return std::abs(strength_ > 0 ? Forward(left) * strength_ : speed_);
}

void ScrollView::Stop() {
    strength_ = speed_ = 0;
    newFor_ = 0;
}

void ScrollView::JumpTo(float amount) {
    Stop();
    newFor_ = framesOfLayout;
    const Ends hidden = Hidden();
    Move(hidden.All() > 0 ? hidden.All() * amount - hidden.Before : DistanceBack(hidden));
}

void ScrollView::GlideTo(float before, float strength) {
    Stop();
    const Ends hidden = Hidden();
    const float way =
        hidden.All() > 0 ? glm::clamp(before, 0.f, hidden.All()) - hidden.Before : DistanceBack(hidden);
    if (std::abs(way) < near) return Move(way);
    target_ = glm::vec2(Object().Local().Position) + Along(way);
    strength_ = strength;
}

void ScrollView::Enabled() { newFor_ = framesOfLayout; }

void ScrollView::Hold(bool isHeld) {
    isHeld_ = isHeld;
    dragged_ = 0;
    if (isHeld) Stop();
}

void ScrollView::Drag(glm::vec2 step) {
    const float way = Forward(step) * (std::abs(DistanceBack(Hidden())) > near ? resistance : 1);
    Move(way);
    dragged_ += way;
}

void ScrollView::LateFrame() {
    const float seconds = GameClock().RealDelta;
    if (seconds <= 0) return;
    if (isHeld_) {  // measures the speed for the time after the release
        speed_ = glm::mix(speed_, dragged_ / seconds, ShareIn(seconds, freshness));
        dragged_ = 0;
        return;
    }
    const bool wasMoving = IsMoving();
    if (strength_ > 0) Glide(seconds);
    else if (newFor_ > 0) Settle();
    else Coast(seconds);
    if (wasMoving && !IsMoving()) Stopped.Raise();
}

/// Moves new contents to their place at once, without an animation.
void ScrollView::Settle() {
    --newFor_;
    Ui::Get().Arrange();
    Move(DistanceBack(Hidden()));
}

void ScrollView::Glide(float seconds) {
    const float left = Forward(target_ - glm::vec2(Object().Local().Position));
    const bool isThere = std::abs(left) < near;
    Move(isThere ? left : left * ShareIn(seconds, strength_));
    if (isThere) strength_ = 0;
}

void ScrollView::Coast(float seconds) {
    if (speed_ == 0 && (restedFor_ += seconds) < lookEvery) return;
    restedFor_ = 0;
    if (speed_ != 0) Move(speed_ * ShareIn(seconds, Friction) / Friction);
    speed_ -= speed_ * ShareIn(seconds, Friction);
    if (const float back = DistanceBack(Hidden()); back != 0) {
        speed_ -= speed_ * ShareIn(seconds, Spring);
        Move(std::abs(back) < near ? back : back * ShareIn(seconds, Spring));
    }
    if (std::abs(speed_) < slowest) speed_ = 0;
}

}  // namespace kestrova
