#pragma once

#include "engine/engine.h"

namespace kestrova {

// Bases of services that exist once: class MapScanner : public Singleton<MapScanner>. They differ in when the service
// comes and goes. Instance() answers from before the first Created hook of what comes with it, and reads as none without
// one.

/// Comes and goes with the scene that holds it. A second one takes the place of the first and is reported.
template <class T>
class Singleton : public Component {
public:
    static Handle<T> Instance() { return instance_; }

private:
    void Register() final {
        if (instance_ && instance_ != Handle<T>(static_cast<T*>(this)))
            EngineLog::Write(LogKind::Error, "There is another instance of " + ClassName(typeid(T)) +
                                                 " object in the scene.");
        instance_ = static_cast<T*>(this);
    }
    static inline Handle<T> instance_;
};

/// Comes with the first scene that holds it and stays until the game quits. Later ones destroy their object before any
/// of its Created hooks runs: what every load must do belongs on another object of the scene.
template <class T>
class PersistentSingleton : public Component {
public:
    static constexpr bool IsPersistentSingleton = true;
    static Handle<T> Instance() { return instance_; }

private:
    void Register() final {
        if (instance_ && instance_ != Handle<T>(static_cast<T*>(this))) {
            EngineLog::Write(LogKind::Warning, "There is another instance of the " + Object().Name +
                                                   " in the scene. Destroying excess object.");
            Object().Destroy();
            return;
        }
        instance_ = static_cast<T*>(this);
        Object().KeepAcrossScenes();
    }
    static inline Handle<T> instance_;
};

/// Found or made when somebody first asks; goes with the scene.
template <class T>
class LazySingleton : public Component {
public:
    static Handle<T> Instance() {
        if (!instance_) instance_ = Engine::Get().Find<T>();
        if (!instance_) instance_ = CreateObject(ClassName(typeid(T)))->template Add<T>();
        return instance_;
    }

private:
    static inline Handle<T> instance_;
};

/// Found or made when somebody first asks; stays until the game quits.
template <class T>
class LazyPersistentSingleton : public LazySingleton<T> {
    void Register() final { this->Object().KeepAcrossScenes(); }
};

}  // namespace kestrova
