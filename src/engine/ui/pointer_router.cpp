#include "engine/ui/pointer_router.h"

#include "engine/ui/ui.h"

namespace kestrova {

namespace {

constexpr float longestTap = 10;  // units that a finger may move and still tap
constexpr float samePlace = 40;   // of a thumb that taps twice

/// Calls everybody on the object who listens. They may destroy anything, each other included. False: nobody does.
template <class Notice>
bool Tell(Handle<SceneObject> object, Notice notice) {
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

/// No click follows: nothing lies under the pointer.
void LetGo(Pointer& pointer) {
    Tell(std::exchange(pointer.Over, {}), [](PointerEvents& each) { each.Hovered(false); });
    Tell(std::exchange(pointer.Pressed, {}), [&](PointerEvents& each) { each.Pressed(pointer, false); });
}

ScrollView* ListAround(Handle<SceneObject> object) {
    ScrollView* const list = object ? object->GetAbove<ScrollView>().Get() : nullptr;
    return list && list->IsRunning() ? list : nullptr;
}

/// Empty: a tap on it costs nothing.
std::optional<double> PricedAt(Handle<SceneObject> object) {
    const Handle<Hitbox> box = object ? object->Get<Hitbox>() : nullptr;
    return box ? box->PricedAt : std::nullopt;
}

}  // namespace

Pointer& PointerRouter::Find(int finger) {
    for (Pointer& each : pointers_)
        if (each.Finger == finger) return each;
    pointers_.emplace_back().Finger = finger;
    return pointers_.back();
}

void PointerRouter::Step() {
    if (Input::Touches().empty()) Move(Find(0), Input::Pointer());  // a mouse hovers
    for (const Touch& touch : std::vector(Input::Touches())) {
        Pointer& pointer = Find(touch.Finger);
        Move(pointer, touch.Position);
        if (touch.Now == Touch::Phase::Began) Press(pointer);
        if (touch.Now == Touch::Phase::Ended) Release(pointer);
    }
}

void PointerRouter::Move(Pointer& pointer, glm::vec2 pixels) {
    const glm::vec2 position = ui_.ToUnits(pixels);
    pointer.Step = position - pointer.Position;
    pointer.Position = position;
    Hover(pointer);
    // A card may go while the list that it was in follows the finger.
    if ((pointer.Pressed || pointer.list_) && pointer.Step != glm::vec2(0)) Drag(pointer);
}

void PointerRouter::Hover(Pointer& pointer) {
    const Handle<SceneObject> over = pointer.list_ ? nullptr : ui_.Pick(pointer.Position);
    if (over == pointer.Over) return;
    // Under a finger that has moved there it may have been for long.
    if (pointer.Step == glm::vec2(0)) pointer.overSince_ = GameClock().RealNow;
    else if (glm::distance(pointer.Start, pointer.Position) >= samePlace) pointer.overSince_ = -1;
    Tell(std::exchange(pointer.Over, over), [](PointerEvents& each) { each.Hovered(false); });
    Tell(over, [](PointerEvents& each) { each.Hovered(true); });
}

void PointerRouter::Drag(Pointer& pointer) {
    if (!pointer.IsDragged) {
        if (glm::distance(pointer.Start, pointer.Position) <= longestTap) return;
        pointer.IsDragged = true;
        pointer.Step = pointer.Position - pointer.Start;  // nothing of the way is lost
        // No tap: whoever flicks a list twice means both.
        pointer.meantAt_ = -1;
        if (!pointer.isCaptured_ && ListAround(pointer.Pressed)) BeginScrolling(pointer);
    }
    if (pointer.list_) pointer.list_->Drag(pointer.Step);
    else Tell(pointer.Pressed, [&](PointerEvents& each) { each.Dragged(pointer); });
}

/// The list takes the finger. What was pressed hears that it is let go, with nothing under the pointer: no click.
void PointerRouter::BeginScrolling(Pointer& pointer) {
    pointer.list_ = ListAround(pointer.Pressed);
    pointer.list_->Hold(true);
    Hover(pointer);
    Tell(pointer.Pressed, [&](PointerEvents& each) { each.Pressed(pointer, false); });
}

/// Whoever taps twice has not seen yet what the first tap has brought under his finger.
bool PointerRouter::IsMeant(Pointer& pointer) {
    constexpr double doubleTap = 0.3;
    const double now = GameClock().RealNow;
    if (now - pointer.meantAt_ < doubleTap && glm::distance(pointer.Start, pointer.Position) < samePlace)
        return pointer.Over == pointer.meant_;
    pointer.meant_ = pointer.Over;
    pointer.meantAt_ = now;
    return true;
}

/// The answer to a tap may bring a price to the place where the player is still tapping. Whoever has paid there taps on
/// for the same again, and sees late that it has become something else.
bool PointerRouter::IsPriceRead(Pointer& pointer) {
    constexpr double reading = 0.7, readingWhilePaying = 3;  // seconds
    constexpr float reach = 100;                             // of a thumb that taps fast
    const std::optional<double> pricedAt = PricedAt(pointer.Over);
    const bool hasTappedHere =
        pointer.meantAt_ >= 0 && glm::distance(pointer.Start, pointer.Position) < reach;
    if (!hasTappedHere) pointer.isPaying_ = false;
    if (!pricedAt || !hasTappedHere) return true;
    const double now = GameClock().RealNow;
    const bool isOwn = pointer.Over == pointer.used_;
    if (isOwn && pricedAt < pointer.usedAt_) return true;  // he goes on
    // What a tap on a price brings at once is a question, or an offer of what he lacks: nothing was paid yet.
    const bool isQuestion = !isOwn && pricedAt == pointer.usedAt_ && PricedAt(pointer.used_);
    const bool isNew = pricedAt >= pointer.usedAt_ && !isQuestion;
    return now - pointer.overSince_ >= reading &&
           now - *pricedAt >= (pointer.isPaying_ && isNew ? readingWhilePaying : reading);
}

void PointerRouter::Press(Pointer& pointer) {
    const bool isPressed =
        IsPriceRead(pointer) && IsMeant(pointer) && pointer.Over && ui_.IsOpen(*pointer.Over);
    pointer.Pressed = isPressed ? pointer.Over : nullptr;
    pointer.Start = pointer.Position;
    pointer.IsDragged = pointer.isCaptured_ = false;
    if (ScrollView* const list = ListAround(pointer.Pressed)) {
        constexpr float readable = 200;  // units per second
        const bool isPriceCutOff = PricedAt(pointer.Pressed) && !ui_.IsInView(*pointer.Pressed);
        // He wants to stop or to move it, and means nothing that rushes by.
        if (isPriceCutOff || list->Speed() > readable) pointer.Pressed = list->Object();
        list->Stop();
    }
    const Handle<SceneObject> pressed = pointer.Pressed;
    const bool isPriced = PricedAt(pressed).has_value();
    if (!Tell(pressed, [&](PointerEvents& each) { each.Pressed(pointer, true); })) return;
    pointer.used_ = pressed;
    pointer.usedAt_ = GameClock().RealNow;
    pointer.isPaying_ |= isPriced;
}

void PointerRouter::Release(Pointer& pointer) {
    const Handle<SceneObject> pressed = pointer.Pressed;
    if (const Handle<ScrollView> list = std::exchange(pointer.list_, {})) {
        list->Hold(false);
    } else {
        Tell(pressed, [&](PointerEvents& each) { each.Pressed(pointer, false); });
        if (pressed && pressed == pointer.Over && ui_.IsOpen(*pressed)) {
            if (Tell(pressed, [&](PointerEvents& each) { each.Clicked(pointer); }))
                pointer.usedAt_ = GameClock().RealNow;
            // What other fingers lie on may be something else by now.
            for (Pointer& other : pointers_)
                if (&other != &pointer && !other.IsDragged) LetGo(other);
        }
    }
    pointer.Pressed = {};
    pointer.IsDragged = false;
}

}  // namespace kestrova
