#pragma once

#include "engine/clock.h"
#include "engine/scene_object.h"

#include <span>

namespace kestrova {

/// An authored component: its class and how its fields are written. References are looked up below `copy`, the root of
/// the new copy, which is complete by then.
struct ComponentTemplate {
    const ComponentType* Type = nullptr;
    std::function<void(Component& component, SceneObject& copy)> Fill;
};

/// An authored object with everything below it. The children of a scene's root become root objects.
struct ObjectTemplate {
    std::string Name;
    std::string Tag;
    int Layer = 0;
    bool IsActive = true;
    Transform Local;
    std::vector<ComponentTemplate> Components;
    std::vector<ObjectTemplate> Children;
    // Called when the components of the new copy have their fields.
    std::function<void(SceneObject& object)> Filled = {};
};

/// The running game: its scene, its frames, its time. There is one at a time; a test makes its own and steps it.
class Engine {
public:
    Engine();
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;
    ~Engine();
    static Engine& Get();

    /// One frame that took so long: FirstFrame of newcomers, Input, Frame, routines, Motion, LateFrame, Draw, routines that
    /// wait for the end of the frame, change of scene, Destroyed. Whoever comes before Draw has had all hooks by then.
    void RunFrame(double realSeconds);

    Clock Clock;
    Event<> Input;                          // touch, answers of the network and of other threads
    Event<> Motion;                         // tweens, animation, physics
    Event<> Draw;                           // layout, picture, sound
    Event<const std::string&> SceneLoaded;  // after the Enabled hooks, before the first frame
    Event<bool> FocusChanged;
    Event<bool> PauseChanged;
    Event<> Quitting;

    /// Replaces the scene at the end of the frame; await it to go on in the first frame of the new one. Several requests
    /// follow one another, one a frame.
    Wait LoadScene(const std::string& name);
    const std::string& SceneName() const { return sceneName_; }
    std::uint64_t ScenesLoaded() const { return scenesLoaded_; }
    /// Gives the authored scene of that name or throws.
    std::function<std::shared_ptr<const ObjectTemplate>(const std::string& name)> SceneSource;

    // In the scene, then among the kept objects.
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
    std::vector<Handle<SceneObject>> FindByTag(std::string_view tag) const;  // active ones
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
        void RunForNewcomers();  // of this frame, whom Run has not met
        void DropDead();

    private:
        void (Component::*hook_)();
        const char* name_;
        std::uint8_t bit_;  // of Component::frameLists_
        bool isSorted_ = true;
        std::vector<Component*> members_;  // whoever has stopped leaves when the list is next run
        std::size_t met_ = 0;              // so many of them have had their hook in this frame
    };
    struct SceneRequest {
        std::string Name;
        std::unique_ptr<SceneObject> Root;
    };

    static std::unique_ptr<SceneObject> Copy(const ObjectTemplate& authored);  // asleep, without a parent
    static std::unique_ptr<SceneObject> Build(const ObjectTemplate& authored);
    static void Fill(const ObjectTemplate& authored, SceneObject& object, SceneObject& copy);
    SceneObject& Place(std::unique_ptr<SceneObject> copy, Handle<SceneObject> parent, const Transform* world);
    static void SortByOrder(std::span<Component*> components);
    static void Wake(std::vector<Component*> components);
    void AdvanceClock(double realSeconds);
    void EnterFrameLists(Component& component);
    void RunFirstFrames();
    void StartNewcomers();
    void Destroy(std::vector<SceneObject*> objects);
    void DestroyTheOverdue();
    void ChangeScene();
    void Bury();

    std::unique_ptr<SceneObject> scene_;  // hidden roots, above all root objects
    std::unique_ptr<SceneObject> kept_;
    Routines routines_;
    std::vector<Component*> awaitingFirstFrame_;
    FrameList frames_{&Component::Frame, "Frame", 1};
    FrameList lateFrames_{&Component::LateFrame, "LateFrame", 2};

    std::vector<std::unique_ptr<SceneObject>> dying_;  // until the end of the frame
    std::vector<std::unique_ptr<Component>> dyingComponents_;
    std::vector<std::pair<double, Handle<SceneObject>>> dyingLater_;

    std::string sceneName_;
    std::vector<SceneRequest> sceneRequests_;
    std::uint64_t scenesLoaded_ = 0;
};

/// Copies an authored object below `parent`, or into the scene. If the copy is active, its Created and Enabled hooks run
/// before this returns. `world` takes the place of the authored pose.
Handle<SceneObject> Instantiate(const ObjectTemplate& authored, Handle<SceneObject> parent = {},
                                const Transform* world = nullptr);
/// A new, empty, active object.
Handle<SceneObject> CreateObject(std::string name, Handle<SceneObject> parent = {});

/// The name of a class without its namespaces.
std::string ClassName(const std::type_info& type);

}  // namespace kestrova
