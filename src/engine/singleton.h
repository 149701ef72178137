#pragma once

#include "engine/engine.h"

namespace kestrova {

// Base classes of services that exist once: class MapScanner : public Singleton<MapScanner>. They differ in when the
// service is created and destroyed. Instance() is set before the Created hooks of the same activation run. The bases
// that don't create the service return null if there is none.

/// Exists as long as its scene. A second instance replaces the first one and is logged as an error.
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

/// Created with the first scene that contains it and kept until the game quits. Later instances destroy their object
/// before its Created hooks run, so code for every load of a scene belongs on another object.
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

/// Instance() finds or creates the service. It is destroyed with the scene.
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

/// Instance() finds or creates the service. It is kept until the game quits.
template <class T>
class LazyPersistentSingleton : public LazySingleton<T> {
    void Register() final { this->Object().KeepAcrossScenes(); }
};

}  // namespace kestrova
