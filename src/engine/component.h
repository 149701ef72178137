#pragma once

#include "engine/handle.h"
#include "engine/routine.h"
#include "foundation/event.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace kestrova {

class Component;
class SceneObject;

/// What the engine knows about a component class.
struct ComponentType {
    std::unique_ptr<Component> (*Create)();
    int Order;
    bool HasFrame;  // whether the class overrides Frame; if not, the engine never calls it
    bool HasLateFrame;
    bool (*HasInstance)();  // whether the class is a persistent singleton that exists already

    static const ComponentType* Find(std::string_view name);  // null if the name is not registered
    static void Register(std::string_view name, const ComponentType& type);
};

/// A piece of behaviour on a scene object. Override the hooks that you need, as public functions; none has to call its
/// base. A constructor must not use the scene: Object() is only valid after it.
class Component : public Tracked {
public:
    /// Redeclare Order in a class to run its hooks before (lower value) or after the hooks of other classes.
    static constexpr int Order = 0;

    virtual ~Component();
    /// Called once, when the object is first active. If Created throws, the component is disabled.
    virtual void Created() {}
    /// Called each time the component starts to run, after all Created hooks of the same activation.
    virtual void Enabled() {}
    virtual void FirstFrame() {}  // once, before its first Frame and before it is first drawn
    virtual void Frame() {}
    virtual void LateFrame() {}  // after the frame's routines, tweens, animation and physics
    virtual void Disabled() {}   // each time the component stops running
    virtual void Destroyed() {}  // once, at the end of the frame, if Created ran

    SceneObject& Object() const { return *object_; }
    /// The component's own setting, even if its object is inactive
    bool IsEnabled() const { return isEnabled_; }
    void SetEnabled(bool enabled);                 // false stops its frame hooks, but not its routines
    bool IsRunning() const { return isRunning_; }  // enabled on an active object
    void Remove();                                 // destroys only this component

    /// Routines and delayed calls end when the object is deactivated or destroyed.
    RoutineHandle StartRoutine(Routine routine);
    template <std::invocable F>
    RoutineHandle StartRoutine(F function) {
        return StartRoutine(KeepAndRun(std::move(function)));
    }
    RoutineHandle CallAfter(double seconds, std::function<void()> action);
    /// The first call comes after `seconds`.
    RoutineHandle CallEvery(double seconds, std::function<void()> action);
    void StopRoutines();

    /// Listens until the component is destroyed, also while it is disabled. The handler is a function or a member
    /// function of this class, and may leave the event's arguments out.
    template <class... Args, class F>
    void Listen(Event<Args...>& event, F handler) {
        if (isAlive_) connections_ += Connect(event, std::move(handler));
    }
    /// Listens until the component stops running. Call it in Enabled().
    template <class... Args, class F>
    void ListenWhileEnabled(Event<Args...>& event, F handler) {
        if (isAlive_) connectionsWhileEnabled_ += Connect(event, std::move(handler));
    }

protected:
    Component() = default;

private:
    friend class Engine;
    friend class Routines;
    friend class SceneObject;

    /// Singletons set Instance() here, before all Created hooks of the same activation.
    virtual void Register() {}

    template <class F>
    static Routine KeepAndRun(F function) {  // keeps the lambda alive while its coroutine uses the captures
        co_await function();
    }
    template <class... Args, class F>
    Connection Connect(Event<Args...>& event, F handler) {
        return event.Connect(std::move(handler));
    }
    template <class... Args, class Owner, class Method>
    Connection Connect(Event<Args...>& event, Method Owner::* method) {
        return event.Connect(static_cast<Owner*>(this), method);
    }

    void StartToRun();  // does nothing unless the component is enabled on an active object
    void StopRunning();
    void EndForGood();
    bool Call(void (Component::*hook)(), const char* name) noexcept;  // false if the hook has thrown
    std::string Describe(const char* what) const;  // e.g. "TrooperView Frame of /Battle/Squad/Trooper 3"

    SceneObject* object_ = nullptr;
    const ComponentType* type_ = nullptr;
    Connection connections_;
    Connection connectionsWhileEnabled_;
    std::uint16_t routines_ = 0;   // the number of running routines of this component
    std::uint8_t frameLists_ = 0;  // a bit for each FrameList that contains the component
    bool isAlive_ : 1 = true;
    bool isEnabled_ : 1 = true;
    bool isCreated_ : 1 = false;
    bool isRunning_ : 1 = false;
    bool awaitsFirstFrame_ : 1 = false;
    bool hadFirstFrame_ : 1 = false;
};

template <class T>
const ComponentType& TypeOf() {
    // If T doesn't override a hook, the address of T's hook has the type of a member of Component.
    constexpr bool isFramePlain =
        requires { requires std::same_as<decltype(&T::Frame), void (Component::*)()>; };
    constexpr bool isLateFramePlain =
        requires { requires std::same_as<decltype(&T::LateFrame), void (Component::*)()>; };
    constexpr auto hasInstance = [] {
        if constexpr (requires { T::IsPersistentSingleton; }) return bool(T::Instance());
        else return false;
    };
    static constexpr ComponentType type{[]() -> std::unique_ptr<Component> { return std::make_unique<T>(); },
                                        T::Order, !isFramePlain, !isLateFramePlain, hasInstance};
    return type;
}

}  // namespace kestrova
