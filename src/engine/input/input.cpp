#include "engine/input/input.h"

#include "engine/input/sdl_input.h"

namespace kestrova {

using Phase = Touch::Phase;

Event<> Input::Back;
Event<Key> Input::KeyPressed;
Event<const std::string&> Input::Typed;
Event<glm::vec2, float> Input::Scrolled;
std::function<std::string()> Input::ReadClipboard;
std::function<void(const std::string&)> Input::WriteClipboard;
std::deque<Input::Waiting> Input::waiting_;
std::vector<Touch> Input::touches_;
std::string Input::clipboard_;

Input::Input() : input_(Engine::Get().Input.Connect(&Input::Step)) {
    touches_.clear();
    waiting_.clear();
    IsMouseUsed = true;
    ForgetSdlPresses();
}

bool Input::IsPressed() {
    const Touch* first = Find(0);
    return first && first->Now != Phase::Ended;
}

std::string Input::Clipboard() { return ReadClipboard ? ReadClipboard() : clipboard_; }

void Input::SetClipboard(const std::string& text) {
    if (WriteClipboard) WriteClipboard(text);
    else clipboard_ = text;
}

void Input::QueueEvent(InputEvent event) { waiting_.push_back({std::move(event)}); }

Touch* Input::Find(int finger) {
    const auto found = std::ranges::find(touches_, finger, &Touch::Finger);
    return found == touches_.end() ? nullptr : &*found;
}

void Input::Step() {
    // Converts the event's age to game time, in proportion to the frame's real and game durations. They differ in slow
    // motion and after a hitch.
    const Clock& clock = GameClock();
    for (Waiting& each : waiting_) {
        if (each.Time >= 0) continue;
        const double share = clock.RealDelta > 0 ? std::clamp(each.Event.Age / clock.RealDelta, 0.0, 1.0) : 0;
        each.Time = clock.Now - share * clock.Delta;
    }
    std::erase_if(touches_, [](const Touch& touch) { return touch.Now == Phase::Ended; });
    for (Touch& touch : touches_) touch.Now = Phase::Resting, touch.Step = {0, 0};
    while (!waiting_.empty() && !MustWait(waiting_.front().Event)) {
        const Waiting next = std::move(waiting_.front());
        waiting_.pop_front();  // now, because an event whose handler throws must not be processed again
        Process(next);
    }
}

// Whether the event must wait for the next frame. A press and its release never come in the same frame, so that the
// game notices a click within a slow frame. A move waits, too, so that the press is seen at its own position.
bool Input::MustWait(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    const Touch* touch = event.What <= Kind::Up ? Find(event.Finger) : nullptr;
    if (!touch) return false;
    return touch->Now == Phase::Ended || (touch->Now == Phase::Began && event.What != Kind::Down);
}

void Input::Process(const Waiting& waiting) {
    using Kind = InputEvent::Kind;
    const InputEvent& event = waiting.Event;
    const bool hasPlace = event.What >= Kind::Down && event.What <= Kind::Wheel;
    if (hasPlace && event.Finger == 0) pointer_ = event.Position;
    switch (event.What) {
        case Kind::Down: Press(event, waiting.Time); break;
        case Kind::Move: Move(event); break;
        case Kind::Up:
        case Kind::Cancel: Release(event, waiting.Time); break;
        case Kind::Wheel: Scrolled.Raise(event.Position, event.Amount); break;
        case Kind::Press:
            manner_ = event.Modifiers;
            KeyPressed.Raise(event.Key);
            break;
        case Kind::KeyUp: manner_ = event.Modifiers; break;
        case Kind::Type: Typed.Raise(event.Text); break;
        case Kind::Back: Back.Raise(); break;
    }
}

void Input::Press(const InputEvent& event, double time) {
    if (Find(event.Finger)) return;  // another mouse button was pressed
    const auto place = std::ranges::upper_bound(touches_, event.Finger, {}, &Touch::Finger);
    touches_.insert(
        place, {.Finger = event.Finger, .Position = event.Position, .Pressure = event.Amount, .Time = time});
}

void Input::Move(const InputEvent& event) {
    Touch* touch = Find(event.Finger);
    if (!touch) return;  // the mouse moves while no button is pressed
    touch->Step += event.Position - touch->Position;
    touch->Position = event.Position;
    touch->Now = Phase::Moved;
}

void Input::Release(const InputEvent& event, double time) {
    Touch* touch = Find(event.Finger);
    if (!touch) return;
    touch->IsCancelled = event.What == InputEvent::Kind::Cancel;
    if (!touch->IsCancelled) Move(event);
    touch->Now = Phase::Ended;
    touch->Time = time;
}

}  // namespace kestrova
