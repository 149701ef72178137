#pragma once

#include "engine/clock.h"
#include "engine/scene_object.h"

#include <span>

namespace kestrova {

/// A component of a template: its class and a function that sets its fields. References to other objects are searched
/// among the children of `copy`, the root of the template's new copy. All objects and components of the copy exist by
/// then.
struct ComponentTemplate {
    const ComponentType* Type = nullptr;
    std::function<void(Component& component, SceneObject& copy)> Fill;
};

/// The template of an object with its components and children. The children of a scene's root become root objects.
struct ObjectTemplate {
    std::string Name;
    std::string Tag;
    int Layer = 0;
    bool IsActive = true;
    Transform Local;
    std::vector<ComponentTemplate> Components;
    std::vector<ObjectTemplate> Children;
    // Called for each new copy after the fields of its own components are set.
    std::function<void(SceneObject& object)> Filled = {};
};

/// Runs the scene, the frames and the clock. Only one engine can exist at a time. A test creates its own and calls
/// RunFrame.
class Engine {
public:
    Engine();
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;
    ~Engine();
    static Engine& Get();

    /// Runs one frame, `realSeconds` after the last frame: FirstFrame of new components, Input, Frame, routines,
    /// Motion, LateFrame, Draw, routines that wait for the end of the frame, change of scene, Destroyed. A component
    /// that is created before Draw runs its frame hooks before it is drawn.
    void RunFrame(double realSeconds);

    Clock Clock;
    Event<> Input;                          // touches, responses of the server, results of other threads
    Event<> Motion;                         // tweens, animation, physics
    Event<> Draw;                           // layout, rendering, sound
    Event<const std::string&> SceneLoaded;  // after the Enabled hooks, before the first frame
    Event<bool> FocusChanged;
    Event<bool> PauseChanged;
    Event<> Quitting;

    /// Replaces the scene at the end of the frame. co_await it to continue in the first frame of the new scene. Several
    /// requests are carried out one after another, one each frame.
    Wait LoadScene(const std::string& name);
    const std::string& SceneName() const { return sceneName_; }
    std::uint64_t ScenesLoaded() const { return scenesLoaded_; }
    /// Returns the template of the scene with that name, or throws.
    std::function<std::shared_ptr<const ObjectTemplate>(const std::string& name)> SceneSource;

    // The Find functions search the scene first, then the objects that are kept across scenes.
    template <class T>
    Handle<T> Find(Inactive inactive = Inactive::Excluded) const {
        const Handle<T> inScene = scene_->GetBelow<T>(inactive);
        return inScene ? inScene : kept_->GetBelow<T>(inactive);
    }
    template <class T>
    std::vector<Handle<T>> FindAll(Inactive inactive = Inactive::Excluded) const {
        std::vector<Handle<T>> found;
        for (const SceneObject* root : {scene_.get(), kept_.get()}) root->Collect(inactive, found);
        return found;
    }
    std::vector<Handle<SceneObject>> FindByTag(std::string_view tag) const;  // only active objects
    std::vector<Handle<SceneObject>> RootObjects() const;

private:
    friend class Component;
    friend class Routines;
    friend class SceneObject;
    friend Handle<SceneObject> Instantiate(const ObjectTemplate&, Handle<SceneObject>, const Transform*);

    /// The running components that override one of the frame hooks, by Order.
    class FrameList {
    public:
        FrameList(void (Component::*hook)(), const char* name, std::uint8_t bit)
            : hook_(hook), name_(name), bit_(bit) {}
        void Enter(Component& component);
        void Run();
        void RunForNewcomers();  // runs the hook of components that were added since Run
        void RemoveDestroyed();

    private:
        void (Component::*hook_)();
        const char* name_;
        std::uint8_t bit_;  // this list's bit in Component::frameLists_
        bool isSorted_ = true;
        std::vector<Component*> members_;  // the next Run removes components that have stopped running
        std::size_t met_ = 0;              // the number of members whose hook has run in this frame
    };
    struct SceneRequest {
        std::string Name;
        std::unique_ptr<SceneObject> Root;
    };

    /// Returns an inactive object without a parent.
    static std::unique_ptr<SceneObject> Copy(const ObjectTemplate& authored);
    static std::unique_ptr<SceneObject> Build(const ObjectTemplate& authored);
    static void SetFields(const ObjectTemplate& authored, SceneObject& object, SceneObject& copy);
    SceneObject& AddToScene(std::unique_ptr<SceneObject> copy, Handle<SceneObject> parent,
                            const Transform* world);
    static void SortByOrder(std::span<Component*> components);
    static void StartComponents(std::vector<Component*> components);
    void AdvanceClock(double realSeconds);
    void EnterFrameLists(Component& component);
    void RunFirstFrames();
    void StartNewcomers();
    void Destroy(std::vector<SceneObject*> objects);
    void DestroyDelayed();
    void ChangeScene();
    void FreeDestroyed();

    /// scene_ is the hidden parent of the scene's root objects, kept_ the hidden parent of objects kept across scenes.
    std::unique_ptr<SceneObject> scene_;
    std::unique_ptr<SceneObject> kept_;
    Routines routines_;
    std::vector<Component*> awaitingFirstFrame_;
    FrameList frames_{&Component::Frame, "Frame", 1};
    FrameList lateFrames_{&Component::LateFrame, "LateFrame", 2};

    std::vector<std::unique_ptr<SceneObject>> dying_;  // destroyed objects, freed at the end of the frame
    std::vector<std::unique_ptr<Component>> dyingComponents_;
    std::vector<std::pair<double, Handle<SceneObject>>> dyingLater_;

    std::string sceneName_;
    std::vector<SceneRequest> sceneRequests_;
    std::uint64_t scenesLoaded_ = 0;
};

/// Creates an object from a template, as a child of `parent` or as a root object. If the object is active, its Created
/// and Enabled hooks run before this function returns. `world` replaces the template's pose.
Handle<SceneObject> Instantiate(const ObjectTemplate& authored, Handle<SceneObject> parent = {},
                                const Transform* world = nullptr);
/// A new, empty, active object.
Handle<SceneObject> CreateObject(std::string name, Handle<SceneObject> parent = {});

/// The name of a class without its namespaces.
std::string ClassName(const std::type_info& type);

}  // namespace kestrova
