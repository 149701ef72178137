#include "engine/ui/pointer_router.h"

#include "engine/input/gestures.h"
#include "engine/input/input.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui.h"
#include "foundation/logger.h"

namespace kestrova {

namespace {

/// Calls `notice` for each component of the object that is a PointerEvents. `notice` may destroy objects and
/// components. Returns false if there is no such component.
template <class Notice>
bool Notify(Handle<SceneObject> object, Notice notice) {
    if (!object) return false;
    bool isHeard = false;
    std::vector<Handle<Component>> listeners;
    for (const auto& each : object->Components())
        if (each->IsRunning()) listeners.push_back(each.get());
    for (const Handle<Component>& each : listeners)
        if (auto* const events = dynamic_cast<PointerEvents*>(each.Get())) {
            isHeard = true;
            RunGuarded([&] { notice(*events); },
                       [&] { return "a pointer on " + (object ? object->Path() : "it"); });
        }
    return isHeard;
}

/// Releases the pressed object without a click.
void ReleaseWithoutClick(Pointer& pointer) {
    Notify(std::exchange(pointer.Over, {}), [](PointerEvents& each) { each.Hovered(false); });
    Notify(std::exchange(pointer.Pressed, {}), [&](PointerEvents& each) { each.Pressed(pointer, false); });
}

bool IsPriced(Handle<SceneObject> object) {
    const Handle<Hitbox> box = object ? object->Get<Hitbox>() : nullptr;
    return box && box->IsPriced();
}

ScrollView* ListAround(Handle<SceneObject> object) {
    ScrollView* const list = object ? object->GetAbove<ScrollView>().Get() : nullptr;
    return list && list->IsRunning() ? list : nullptr;
}

}  // namespace

Pointer& PointerRouter::Find(int finger) {
    for (Pointer& each : pointers_)
        if (each.Finger == finger) return each;
    pointers_.emplace_back().Finger = finger;
    return pointers_.back();
}

void PointerRouter::Step() {
    // The mouse hovers without a pressed button.
    if (Input::Touches().empty()) Move(Find(0), Input::Pointer());
    for (const Touch& touch : std::vector(Input::Touches())) {
        Pointer& pointer = Find(touch.Finger);
        Move(pointer, touch.Position);
        if (touch.Now == Touch::Phase::Began) {
            pointer.since_ = touch.Time;
            Press(pointer);
        }
        if (touch.Now == Touch::Phase::Ended) Release(pointer, touch);
    }
}

void PointerRouter::Move(Pointer& pointer, glm::vec2 pixels) {
    const glm::vec2 position = ui_.ToUnits(pixels);
    pointer.Step = position - pointer.Position;
    pointer.Position = position;
    pointer.farthest_ = std::max(pointer.farthest_, glm::distance(pointer.Start, position));
    Hover(pointer);
    // The pressed card may be destroyed while its list still follows the finger.
    if ((pointer.Pressed || pointer.list_) && pointer.Step != glm::vec2(0)) Drag(pointer);
}

void PointerRouter::Hover(Pointer& pointer) {
    const Handle<SceneObject> over = pointer.list_ ? nullptr : ui_.Pick(pointer.Position);
    if (over == pointer.Over) return;
    if (pointer.Step == glm::vec2(0)) pointer.taps_.NoteNewObject();
    Notify(std::exchange(pointer.Over, over), [](PointerEvents& each) { each.Hovered(false); });
    Notify(over, [](PointerEvents& each) { each.Hovered(true); });
}

void PointerRouter::Drag(Pointer& pointer) {
    if (!pointer.IsDragged) {
        const float slip = Gestures::ToPixels(Gestures::DragStart) /
                           glm::distance(ui_.ToPixels(pointer.Start), ui_.ToPixels(pointer.Position));
        if (slip > 1) return;
        pointer.IsDragged = true;
        // Without the tolerance for taps, so that the dragged object starts without a jump
        pointer.Step = (pointer.Position - pointer.Start) * (1 - slip);
        if (!pointer.isCaptured_ && ListAround(pointer.Pressed)) BeginScrolling(pointer);
    }
    if (pointer.list_) pointer.list_->Drag(pointer.Step);
    else Notify(pointer.Pressed, [&](PointerEvents& each) { each.Dragged(pointer); });
}

/// From now on the list follows the finger. The pressed object is released without a click.
void PointerRouter::BeginScrolling(Pointer& pointer) {
    pointer.list_ = ListAround(pointer.Pressed);
    pointer.list_->Hold(true);
    Hover(pointer);
    Notify(pointer.Pressed, [&](PointerEvents& each) { each.Pressed(pointer, false); });
}

void PointerRouter::Press(Pointer& pointer) {
    constexpr float readable = 200;  // units per second; in a faster list nothing can be pressed
    pointer.Start = pointer.Position;
    pointer.IsDragged = pointer.isCaptured_ = pointer.movesCamera_ = pointer.isMissed_ = false;
    pointer.farthest_ = 0;
    const bool counts = pointer.taps_.CheckTap(pointer.Over, pointer.Position);
    const Handle<SceneObject> thing = pointer.Over && ui_.IsUnlocked(*pointer.Over) ? pointer.Over : nullptr;
    ScrollView* const list = ListAround(thing);
    // A tap stops a fast list, but must not press what is in it.
    const bool isRushing = list && list->Speed() > readable;
    pointer.Pressed = counts && !isRushing ? thing : list ? Handle(list->Object()) : nullptr;
    if (list) list->Stop();
    Notify(pointer.Pressed, [&](PointerEvents& each) { each.Pressed(pointer, true); });
    if (!counts && !isRushing) Notify(thing, [](PointerEvents& each) { each.TapIgnored(); });
}

/// Whether a finger that has moved a list only trembled. It is soon lifted near the place where it came down, and was a
/// little farther away before. The farthest place of a flick or a slow scroll is its end, so these never tap.
bool PointerRouter::HasTrembled(const Pointer& pointer, const Touch& touch) const {
    constexpr float returnedShare = 0.9f;  // of the largest distance
    const glm::vec2 travel = ui_.ToPixels(pointer.Position) - ui_.ToPixels(pointer.Start);
    const float farthest = ui_.ToPixels({pointer.farthest_, 0}).x - ui_.ToPixels({0, 0}).x;
    return farthest < Gestures::ToPixels(Gestures::SwipeTravel) &&
           glm::length(travel) < returnedShare * farthest &&
           glm::length(travel) < Gestures::ToPixels(SingleFingerGestures::SlowTapTravel) &&
           SingleFingerGestures::IsTap(travel, pointer.since_, touch.Time);
}

/// Whether the finger has swiped, pinched, moved the camera, left the screen or been cancelled, which must not click the
/// pressed object. A slow finger that has moved a little still taps.
bool PointerRouter::HasGestured(const Pointer& pointer, const Touch& touch) const {
    const glm::vec2 start = ui_.ToPixels(pointer.Start), end = ui_.ToPixels(pointer.Position);
    // Converts game time to real seconds, whatever the battle's speed.
    const double seconds = (touch.Time - pointer.since_) / std::max(GameClock().Scale, 1.f);
    const bool hasMovedCamera =
        pointer.movesCamera_ && !SingleFingerGestures::IsTap(end - start, pointer.since_, touch.Time);
    return Gestures::IsSwipe(end - start, seconds) || Gestures::HasSlidOff(start, end) || hasMovedCamera ||
           Gestures::HasPinched(touch.Finger) || touch.IsCancelled;
}

void PointerRouter::Release(Pointer& pointer, const Touch& touch) {
    const Handle<SceneObject> pressed = pointer.Pressed;
    const Handle<ScrollView> list = std::exchange(pointer.list_, {});
    if (list) list->Hold(false);
    if (list && !HasTrembled(pointer, touch)) {
        pointer.taps_ = {};
        Throw(*list, pointer, touch);
    } else {
        if (list) {
            list->Stop();
            Hover(pointer);
        }
        // BeginScrolling has already released the object
        const bool isHeard = Notify(pressed, [&](PointerEvents& each) {
            if (!list) each.Pressed(pointer, false);
        });
        const bool hasGestured = HasGestured(pointer, touch);
        const bool hasTapped = !hasGestured && pressed == pointer.Over;
        // Forgets the last tap, so that the next one counts at once
        if (hasGestured || (pointer.IsDragged && pressed && !hasTapped)) pointer.taps_ = {};
        if (hasTapped) pointer.taps_.RememberTap(isHeard ? pressed : nullptr, pointer.Position);
        if (hasTapped && pressed && ui_.IsUnlocked(*pressed)) Click(pointer, pressed);
    }
    pointer.Pressed = {};
    pointer.IsDragged = false;
    // Only the mouse, which is finger 0, hovers after the release
    if (pointer.Finger != 0)
        Notify(std::exchange(pointer.Over, {}), [](PointerEvents& each) { each.Hovered(false); });
}

void PointerRouter::Click(Pointer& pointer, Handle<SceneObject> pressed) {
    Logger::Log("Tapped " + pressed->Path(), DebugGroup::UI);
    if (!pointer.isMissed_) Notify(pressed, [&](PointerEvents& each) { each.Clicked(pointer); });
    if (pointer.isMissed_) Notify(pressed, [](PointerEvents& each) { each.TapIgnored(); });
    // The click may have changed the prices under other fingers, so these are released without a click. Objects
    // without a price can be tapped with two thumbs at the same time.
    for (Pointer& other : pointers_) {
        if (&other == &pointer || !IsPriced(other.Pressed)) continue;
        if (other.list_) other.Pressed = {};  // BeginScrolling has already released the object
        else ReleaseWithoutClick(other);
    }
}

/// Lets the list coast after a short flick. The list measures its speed in each frame, which takes more than three
/// frames. So the speed of a shorter flick is calculated from its whole distance and duration. Some systems report all
/// events of a slow frame with the same time, so a minimum duration is assumed.
void PointerRouter::Throw(ScrollView& list, const Pointer& pointer, const Touch& touch) const {
    const Clock& clock = GameClock();
    constexpr double shortestFlick = 0.06;  // seconds
    const double longestFlick = std::max(0.15, 3.0 * clock.RealDelta);
    const double pace = clock.Delta > 0 ? clock.RealDelta / clock.Delta : 1;
    const double held = (touch.Time - pointer.since_) * pace;
    const bool isPulledBeyondItsEnd = list.DistanceBack(list.Hidden()) != 0;
    if (held <= longestFlick && !isPulledBeyondItsEnd)
        list.speed_ = list.Forward(pointer.Position - pointer.Start) / float(std::max(held, shortestFlick));
}

}  // namespace kestrova
