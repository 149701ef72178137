#include "engine/component.h"

#include "engine/engine.h"

namespace kestrova {

namespace {

std::map<std::string_view, const ComponentType*>& KnownTypes() {
    static std::map<std::string_view, const ComponentType*> types;
    return types;
}

Routine RunAfter(double seconds, std::function<void()> action) {
    co_await Seconds(seconds);
    action();
}

Routine RunEvery(double seconds, std::function<void()> action) {
    for (;;) {
        co_await Seconds(seconds);
        action();
    }
}

}  // namespace

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto found = KnownTypes().find(name);
    return found == KnownTypes().end() ? nullptr : found->second;
}

void ComponentType::Register(std::string_view name, const ComponentType& type) {
    KnownTypes().emplace(name, &type);
}

Component::~Component() = default;

void Component::SetEnabled(bool enabled) {
    isEnabled_ = enabled;
    if (enabled) StartToRun();
    else StopRunning();
}

void Component::Remove() {
    StopRunning();
    if (!isAlive_) return;  // the Disabled hook may have removed the component already
    EndForGood();
    auto& siblings = object_->components_;
    const auto self = std::ranges::find(siblings, this, &std::unique_ptr<Component>::get);
    Engine::Get().dyingComponents_.push_back(std::move(*self));
    siblings.erase(self);
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (isAlive_ && object_->IsActive()) return Engine::Get().routines_.Start(*this, std::move(routine));
    EngineLog::Write(LogKind::Warning, "A routine was not started: its object is not active.",
                     Describe("routine"));
    return {};
}

RoutineHandle Component::CallAfter(double seconds, std::function<void()> action) {
    return StartRoutine(RunAfter(seconds, std::move(action)));
}

RoutineHandle Component::CallEvery(double seconds, std::function<void()> action) {
    return StartRoutine(RunEvery(seconds, std::move(action)));
}

void Component::StopRoutines() { Engine::Get().routines_.StopAll(*this); }

void Component::StartToRun() {
    const bool mayRun = isAlive_ && isCreated_ && isEnabled_ && object_->IsActive();
    if (isRunning_ || !mayRun) return;
    isRunning_ = true;
    ++SceneObject::HierarchyVersion;
    Call(&Component::Enabled, "Enabled");
    if (hadFirstFrame_) Engine::Get().EnterFrameLists(*this);
    else if (!awaitsFirstFrame_) Engine::Get().awaitingFirstFrame_.push_back(this);
    awaitsFirstFrame_ = !hadFirstFrame_;
}

void Component::StopRunning() {
    if (!isRunning_) return;
    isRunning_ = false;
    ++SceneObject::HierarchyVersion;
    Call(&Component::Disabled, "Disabled");
    connectionsWhileEnabled_.Disconnect();
}

void Component::EndForGood() {
    isAlive_ = false;
    EndLife();
    StopRunning();  // again, because a Disabled hook may have enabled the component
    StopRoutines();
    connections_.Disconnect();
    connectionsWhileEnabled_.Disconnect();
}

bool Component::Call(void (Component::*hook)(), const char* name) noexcept {
    return RunGuarded([&] { (this->*hook)(); }, [&] { return Describe(name); });
}

std::string Component::Describe(const char* what) const {
    return fmt::format("{} {} of {}", ClassName(typeid(*this)), what, object_->Path());
}

}  // namespace kestrova
