#include "engine/ui/scroll_view.h"

#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(ScrollView)

namespace {

constexpr float near = 0.5f;        // units that nobody sees
constexpr float slowest = 5;        // units per second
constexpr float resistance = 0.4f;  // beyond the ends

/// The share of a way that is covered when it shrinks by `rate` a second.
float ShareIn(float seconds, float rate) { return 1 - std::exp(-rate * seconds); }

}  // namespace

void ScrollView::Move(glm::vec2 way) {
    Object().SetLocalPosition(Object().Local().Position + glm::vec3(way, 0));
    Window().ClipOffset -= way;
}

Box ScrollView::Room() const {
    const Panel& window = Window();
    const glm::vec2 edge = window.Clip == Clipping::Soft ? window.Softness : glm::vec2(0);
    return {window.LocalBox().Min + edge, window.LocalBox().Max - edge};
}

float ScrollView::WayToStart() const {
    const Box room = Room(), contents = BoundsOf(Object(), Object());
    return IsVertical ? room.Max.y - contents.Max.y : room.Min.x - contents.Min.x;
}

float ScrollView::WayToEnd() const {
    const Box room = Room(), contents = BoundsOf(Object(), Object());
    return IsVertical ? room.Min.y - contents.Min.y : room.Max.x - contents.Max.x;
}

bool ScrollView::FitsScreen() const {
    return BoundsOf(Object(), Object()).Size()[IsVertical] <= Room().Size()[IsVertical];
}

float ScrollView::WayBack() const {
    // Each frame asks this, and long lists are costly to measure: once is enough.
    const Box room = Room(), contents = BoundsOf(Object(), Object());
    const float toStart = IsVertical ? room.Max.y - contents.Max.y : room.Min.x - contents.Min.x;
    const float toEnd = IsVertical ? room.Min.y - contents.Min.y : room.Max.x - contents.Max.x;
    if (contents.Size()[IsVertical] <= room.Size()[IsVertical])  // short contents stay there
        return IsCentered ? (toStart + toEnd) / 2 : toStart;
    const float forward = IsVertical ? 1.f : -1.f;  // the way in which contents move when a list is read on
    if (toStart * forward > 0) return toStart;
    return toEnd * forward < 0 ? toEnd : 0;
}

void ScrollView::Stop() { strength_ = speed_ = 0; }

void ScrollView::SetDragAmount(float amount) {
    Stop();
    Move(Along(FitsScreen() ? WayBack() : glm::mix(WayToStart(), WayToEnd(), amount)));
}

void ScrollView::SpringTo(glm::vec2 objectPosition, float strength) {
    Stop();
    target_ = objectPosition;
    strength_ = strength;
}

void ScrollView::Hold(bool isHeld) {
    isHeld_ = isHeld;
    dragged_ = 0;
    if (isHeld) Stop();
}

void ScrollView::Drag(glm::vec2 step) {
    const float way = step[IsVertical] * (std::abs(WayBack()) > near ? resistance : 1);
    Move(Along(way));
    dragged_ += way;
}

void ScrollView::LateFrame() {
    const float seconds = GameClock().RealDelta;
    if (seconds <= 0) return;
    if (isHeld_) {  // the speed that a release will leave
        speed_ = glm::mix(speed_, dragged_ / seconds, 0.5f);
        dragged_ = 0;
        return;
    }
    const bool wasMoving = IsMoving();
    if (strength_ > 0) Glide(seconds);
    else Coast(seconds);
    if (wasMoving && !IsMoving()) Stopped.Raise();
}

void ScrollView::Glide(float seconds) {
    const glm::vec2 left = target_ - glm::vec2(Object().Local().Position);
    const bool isThere = glm::length(left) < near;
    Move(isThere ? left : left * ShareIn(seconds, strength_));
    if (isThere) strength_ = 0;
}

void ScrollView::Coast(float seconds) {
    if (speed_ != 0) Move(Along(speed_ * seconds));
    speed_ -= speed_ * ShareIn(seconds, Friction);
    if (const float back = WayBack(); back != 0) {
        speed_ -= speed_ * ShareIn(seconds, Spring);
        Move(Along(std::abs(back) < near ? back : back * ShareIn(seconds, Spring)));
    }
    if (std::abs(speed_) < slowest) speed_ = 0;
}

}  // namespace kestrova
