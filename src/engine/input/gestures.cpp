#include "engine/input/gestures.h"

namespace kestrova {

constexpr double Rounding = 1e-6;  // seconds; a press of exactly the longest allowed time still counts

SwipeDirection DirectionOf(glm::vec2 travel) {
    if (std::abs(travel.x) > std::abs(travel.y))
        return travel.x > 0 ? SwipeDirection::Right : SwipeDirection::Left;
    return travel.y > 0 ? SwipeDirection::Up : SwipeDirection::Down;
}

Gestures::Gestures() {
    fingers_.clear();
    isEnabled_ = true;
    isPinching_ = false;
    notches_ = 0;
    connections_ += Engine::Get().Input.Connect(&Gestures::Step);
    connections_ += Input::Scrolled.Connect([](glm::vec2, float notches) {
        if (isEnabled_) notches_ += notches;
    });
}

Gestures::Finger* Gestures::Find(int finger) {
    const auto found = std::ranges::find(fingers_, finger, &Finger::Index);
    return found == fingers_.end() ? nullptr : &*found;
}

float Gestures::ToPixels(float length) { return length * Input::Screen.x / 1024; }

bool Gestures::IsSwipe(glm::vec2 travel, double seconds) {
    return glm::length(travel) >= ToPixels(SwipeTravel) && seconds <= SwipeTime + Rounding;
}

bool Gestures::HasSlidOff(glm::vec2 from, glm::vec2 to) {
    constexpr float edge = 5;  // the last report of a moving finger may come from this far inside
    const glm::vec2 inside = glm::min(to, Input::Screen - to);
    return std::min(inside.x, inside.y) <= ToPixels(edge) && glm::distance(from, to) >= ToPixels(DragStart);
}

bool Gestures::HasPinched(int finger) {
    const Finger* const found = Find(finger);
    return found && found->HasPinched;
}

void Gestures::SetEnabled(bool enabled) {
    isEnabled_ = enabled;
    if (enabled) return;
    EndDrag();
    EndPinch();
    fingers_.clear();
    notches_ = 0;
}

// Event handlers may call SetEnabled(false), which clears fingers_. So no pointer into it is used after an event.
void Gestures::Step() {
    const std::vector<Touch> touches = Input::Touches();
    for (const Touch& touch : touches)
        if (touch.Now != Touch::Phase::Began) Move(touch);
    // Before a finger is lifted: in slow frames, a whole pinch may come together with its end.
    if (fingers_.size() == 2) StepPinch();
    for (const Touch& touch : touches) {
        if (!isEnabled_) return;
        if (touch.Now == Touch::Phase::Began) Press(touch);
        if (touch.Now == Touch::Phase::Ended) Lift(touch);
    }
    if (isEnabled_ && fingers_.size() < 2) StepWheel();
}

void Gestures::Press(const Touch& touch) {
    EndDrag();
    EndPinch();
    fingers_.push_back({touch.Finger, touch.Position, touch.Position, touch.Time});
    if (fingers_.size() > 1)
        for (Finger& each : fingers_) each.WasAlone = false;
    if (fingers_.size() == 2) spread_ = Spread();
    FingerDown.Raise(touch.Finger, touch.Position);
}

void Gestures::Move(const Touch& touch) {
    Finger* finger = Find(touch.Finger);
    if (!finger) return;
    finger->Position = touch.Position;
    if (fingers_.size() > 1 || touch.Step == glm::vec2(0)) return;
    if (finger->IsDragging) {
        DragMoved.Raise(touch.Finger, touch.Position, touch.Step);
    } else if (glm::distance(touch.Position, finger->Start) >= ToPixels(DragStart)) {
        finger->IsDragging = true;
        DragBegan.Raise(touch.Finger, touch.Position, finger->Start);
    }
}

void Gestures::Lift(const Touch& touch) {
    EndDrag();
    EndPinch();
    const Finger* finger = Find(touch.Finger);
    if (!finger) return;
    const Finger lifted = *finger;
    std::erase_if(fingers_, [&](const Finger& each) { return each.Index == touch.Finger; });
    // The remaining finger may start a drag from here.
    for (Finger& each : fingers_) each.Start = each.Position;
    if (fingers_.size() == 2) spread_ = Spread();

    const double held = std::max(touch.Time - lifted.Since, 0.0);
    const glm::vec2 travel = touch.Position - lifted.Start;
    if (lifted.WasAlone && !touch.IsCancelled && IsSwipe(travel, held))
        Swiped.Raise(lifted.Start, DirectionOf(travel),
                     glm::length(travel) / std::max(static_cast<float>(held), 0.001f));
    FingerUp.Raise(touch.Finger, touch.Position, static_cast<float>(held));
}

void Gestures::EndDrag() {
    for (Finger& each : fingers_) {
        if (!std::exchange(each.IsDragging, false)) continue;
        DragEnded.Raise(each.Index, each.Position);
        return;  // only one finger can drag at a time
    }
}

void Gestures::StepPinch() {
    const glm::vec2 first = fingers_[0].Position, second = fingers_[1].Position;
    const float change = Spread() - spread_;
    if (change == 0 || (!isPinching_ && std::abs(change) < ToPixels(DragStart))) return;
    spread_ += change;
    for (Finger& each : fingers_) each.HasPinched = true;
    if (!std::exchange(isPinching_, true)) PinchBegan.Raise();
    if (isPinching_) PinchMoved.Raise(first, second, change);
}

// The mouse wheel raises the events of a pinch by two fingers beside the pointer.
void Gestures::StepWheel() {
    constexpr double pause = 0.25;  // seconds without a notch after which the pinch ends
    if (notches_ == 0) {
        if (GameClock().RealNow - lastNotch_ > pause) EndPinch();
        return;
    }
    const float change = std::exchange(notches_, 0.f) * ToPixels(WheelPinch);
    const glm::vec2 apart{ToPixels(100), 0};
    lastNotch_ = GameClock().RealNow;
    if (!std::exchange(isPinching_, true)) PinchBegan.Raise();
    if (isPinching_) PinchMoved.Raise(Input::Pointer() - apart, Input::Pointer() + apart, change);
}

void Gestures::EndPinch() {
    if (std::exchange(isPinching_, false)) PinchEnded.Raise();
}

static bool IsOutside(glm::vec2 place) {
    return place.x < 0 || place.y < 0 || place.x > Input::Screen.x || place.y > Input::Screen.y;
}

SingleFingerGestures::SingleFingerGestures()
    : input_(Engine::Get().Input.Connect(&SingleFingerGestures::Step)) {
    IsEnabled = true;
    isFollowing_ = false;
}

void SingleFingerGestures::Step() {
    if (!IsEnabled) isFollowing_ = false;
    if (!IsEnabled || Input::Touches().empty() || Input::Touches()[0].Finger != 0) return;
    const Touch touch = Input::Touches()[0];
    const glm::vec2 at = touch.Position;
    hasPinched_ = touch.Now != Touch::Phase::Began && (hasPinched_ || Gestures::HasPinched(touch.Finger));
    if (touch.Now == Touch::Phase::Began) {
        isFollowing_ = !IsOutside(at);
        if (!isFollowing_) return;
        start_ = at;
        since_ = touch.Time;
        Pressed.Raise(at);
    } else if (touch.Now == Touch::Phase::Ended && std::exchange(isFollowing_, false)) {
        Lift(touch);
    }
}

bool SingleFingerGestures::IsTap(glm::vec2 travel, double pressedAt, double liftedAt) {
    const double held = liftedAt - pressedAt;
    // On desktops, an event gets the time of the frame that reads it. So the finger may have been lifted right after the
    // last frame, and the press is a tap unless it was too long by then.
    const double surelyHeld = std::min(held, GameClock().Now - GameClock().Delta - pressedAt);
    const float longestTravel = held <= SlowTapTime + Rounding ? TapTravel : SlowTapTravel;
    return glm::length(travel) < Gestures::ToPixels(longestTravel) && surelyHeld < TapTime - Rounding;
}

void SingleFingerGestures::Lift(const Touch& touch) {
    const Swipe swipe{touch.Position, touch.Position - start_};
    const bool isTap = IsTap(swipe.Travel, since_, touch.Time) && !IsOutside(swipe.End) &&
                       !Gestures::HasSlidOff(start_, swipe.End);
    Released.Raise(swipe.End);
    if (hasPinched_ || touch.IsCancelled) return;
    if (isTap) Tap.Raise(swipe.End);
    else if (Gestures::IsSwipe(swipe.Travel, touch.Time - since_)) Swiped.Raise(swipe);
}

}  // namespace kestrova
