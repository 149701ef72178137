#include "engine/engine.h"

#include <cxxabi.h>

namespace kestrova {

namespace {

Engine* running = nullptr;

template <class... Args>
void RaiseGuarded(const Event<Args...>& event, const char* name, const std::type_identity_t<Args>&... args) {
    RunGuarded([&] { event.Raise(args...); }, [&] { return name; });
}

}  // namespace

Engine::Engine() : scene_(new SceneObject), kept_(new SceneObject) {
    if (running) throw InvalidOperationError("There is an engine already.");
    running = this;
    for (SceneObject* root : {scene_.get(), kept_.get()}) root->isHiddenRoot_ = root->isActive_ = true;
}

Engine::~Engine() {
    RaiseGuarded(Quitting, "Quitting");
    // The scene is destroyed before the kept objects, as in a change of scene. Twice, because the last hooks may create
    // services again.
    for (int round = 0; round < 2; ++round)
        for (SceneObject* root : {scene_.get(), kept_.get()}) {
            root->DestroyChildren();
            FreeDestroyed();
        }
    running = nullptr;
}

Engine& Engine::Get() {
    if (!running) throw InvalidOperationError("There is no engine.");
    return *running;
}

Clock& GameClock() { return Engine::Get().Clock; }

// ---- a frame ----------------------------------------------------------------------------------------------------

void Engine::RunFrame(double realSeconds) {
    EngineLog::DeliverQueued();
    AdvanceClock(realSeconds);
    RunFirstFrames();
    RaiseGuarded(Input, "Input");
    frames_.Run();
    routines_.Advance(false);
    RaiseGuarded(Motion, "Motion");
    StartNewcomers();
    lateFrames_.Run();
    StartNewcomers();
    lateFrames_.RunForNewcomers();
    RaiseGuarded(Draw, "Draw");
    routines_.Advance(true);
    DestroyDelayed();
    ChangeScene();
    FreeDestroyed();
}

void Engine::AdvanceClock(double realSeconds) {
    Clock.RealDelta = float(realSeconds);
    Clock.RealNow += realSeconds;
    const float seen = std::min(Clock.RealDelta, Clock.LongestFrame);
    Clock.SeenNow += seen;
    Clock.Delta = seen * Clock.Scale;
    Clock.Now += Clock.Delta;
    ++Clock.Frame;
}

void Engine::FrameList::Enter(Component& component) {
    if (component.frameLists_ & bit_) return;
    component.frameLists_ |= bit_;
    isSorted_ = isSorted_ && (members_.empty() || members_.back()->type_->Order <= component.type_->Order);
    members_.push_back(&component);
}

void Engine::FrameList::Run() {
    if (!isSorted_) SortByOrder(members_);
    isSorted_ = true;
    const std::size_t count = members_.size();  // components that the hooks add are left to RunForNewcomers
    std::size_t staying = 0;
    for (std::size_t i = 0; i < count; ++i) {
        Component& each = *members_[i];
        if (each.isRunning_) each.Call(hook_, name_);
        if (each.isRunning_) members_[staying++] = &each;
        else each.frameLists_ &= std::uint8_t(~bit_);
    }
    members_.erase(members_.begin() + std::ptrdiff_t(staying), members_.begin() + std::ptrdiff_t(count));
    met_ = staying;
}

/// Components that these hooks add are left to the next call or the next frame.
void Engine::FrameList::RunForNewcomers() {
    const std::size_t count = members_.size();
    SortByOrder(std::span(members_).subspan(met_));
    for (; met_ < count; ++met_)
        if (Component& each = *members_[met_]; each.isRunning_) each.Call(hook_, name_);
}

void Engine::FrameList::RemoveDestroyed() {
    std::erase_if(members_, [](const Component* each) { return !each->isAlive_; });
}

void Engine::EnterFrameLists(Component& component) {
    if (component.type_->HasFrame) frames_.Enter(component);
    if (component.type_->HasLateFrame) lateFrames_.Enter(component);
}

void Engine::RunFirstFrames() {
    while (!awaitingFirstFrame_.empty()) {  // the hooks may create more components
        std::vector<Component*> newcomers = std::exchange(awaitingFirstFrame_, {});
        SortByOrder(newcomers);
        for (Component* each : newcomers) {
            each->awaitsFirstFrame_ = false;
            if (!each->isRunning_) continue;
            each->hadFirstFrame_ = true;
            each->Call(&Component::FirstFrame, "FirstFrame");
            if (each->isRunning_) EnterFrameLists(*each);
        }
    }
}

/// Runs FirstFrame and Frame of components that have appeared since the frame's Frame hooks. Otherwise they would be
/// drawn in the state of their template.
void Engine::StartNewcomers() {
    RunFirstFrames();
    frames_.RunForNewcomers();
    RunFirstFrames();
}

// ---- creating objects -------------------------------------------------------------------------------------------

std::unique_ptr<SceneObject> Engine::Copy(const ObjectTemplate& authored) {
    auto copy = Build(authored);
    SetFields(authored, *copy, *copy);
    return copy;
}

std::unique_ptr<SceneObject> Engine::Build(const ObjectTemplate& authored) {
    std::unique_ptr<SceneObject> object(new SceneObject);
    object->Name = authored.Name;
    object->Tag = authored.Tag;
    object->Layer = authored.Layer;
    object->isActiveSelf_ = authored.IsActive;
    object->local_ = authored.Local;
    for (const ComponentTemplate& each : authored.Components) object->Attach(*each.Type);
    for (const ObjectTemplate& each : authored.Children) object->Adopt(Build(each));
    return object;
}

void Engine::SetFields(const ObjectTemplate& authored, SceneObject& object, SceneObject& copy) {
    for (std::size_t i = 0; i < authored.Components.size(); ++i)
        if (const auto& fill = authored.Components[i].Fill) fill(*object.components_[i], copy);
    if (authored.Filled) authored.Filled(object);
    for (std::size_t i = 0; i < authored.Children.size(); ++i)
        SetFields(authored.Children[i], *object.children_[i], copy);
}

SceneObject& Engine::AddToScene(std::unique_ptr<SceneObject> copy, Handle<SceneObject> parent,
                                const Transform* world) {
    SceneObject* const above = parent ? parent.Get() : parent.GetIfGiven();
    SceneObject& placed = *copy;
    (above ? *above : *scene_).Adopt(std::move(copy));
    if (world) placed.SetWorld(*world);
    placed.RefreshActive();
    return placed;
}

void Engine::SortByOrder(std::span<Component*> components) {
    std::ranges::stable_sort(components, {}, [](const Component* each) { return each->type_->Order; });
}

/// Runs all Created hooks, then all Enabled hooks, of components whose objects have become active.
void Engine::StartComponents(std::vector<Component*> components) {
    SortByOrder(components);
    // Checked before each hook, because earlier hooks may change the answer.
    const auto isToCreate = [](const Component* each) {
        return !each->isCreated_ && each->isAlive_ && each->object_->IsActive();
    };
    // Singletons register first: Created hooks can find them, and a second PersistentSingleton is destroyed before its
    // own hooks run.
    for (Component* each : components)
        if (isToCreate(each)) each->Call(&Component::Register, "Register");
    for (Component* each : components) {
        if (!isToCreate(each)) continue;
        each->isCreated_ = true;
        // A component whose Created has thrown is disabled, because its other hooks would fail in every frame.
        if (!each->Call(&Component::Created, "Created")) each->isEnabled_ = false;
    }
    for (Component* each : components) each->StartToRun();
}

Handle<SceneObject> Instantiate(const ObjectTemplate& authored, Handle<SceneObject> parent,
                                const Transform* world) {
    return Engine::Get().AddToScene(Engine::Copy(authored), parent, world);
}

Handle<SceneObject> CreateObject(std::string name, Handle<SceneObject> parent) {
    return Instantiate({.Name = std::move(name)}, parent);
}

// ---- destroying objects -----------------------------------------------------------------------------------------

void Engine::Destroy(std::vector<SceneObject*> objects) {
    for (SceneObject* each : objects) {  // runs the Disabled hooks first, while all objects still exist
        each->isLeaving_ = true;
        each->RefreshActive();
    }
    // Removes objects that a hook has destroyed already.
    std::erase_if(objects, [](const SceneObject* each) { return !each->isAlive_; });
    std::vector<SceneObject*> all;
    for (SceneObject* each : objects) each->CollectObjects(Inactive::Included, all);
    std::vector<Component*> components;
    for (SceneObject* object : all) {
        object->isAlive_ = false;
        object->EndLife();
        for (const auto& each : object->components_) components.push_back(each.get());
    }
    for (SceneObject* each : objects) dying_.push_back(each->Detach());
    for (Component* each : components) each->EndForGood();
}

void Engine::DestroyDelayed() {
    for (std::size_t i = 0; i < dyingLater_.size(); ++i)  // by index, because the hooks may add more
        if (const auto [time, object] = dyingLater_[i]; object && time <= Clock.Now) object->Destroy();
    std::erase_if(dyingLater_, [](const auto& entry) { return !entry.second; });
}

void Engine::FreeDestroyed() {
    // Freed after all Destroyed hooks, which may still access the other objects.
    std::vector<std::unique_ptr<SceneObject>> objects;
    std::vector<std::unique_ptr<Component>> components;
    while (!dying_.empty() || !dyingComponents_.empty()) {  // hooks may destroy more
        std::vector<SceneObject*> all;
        for (const auto& each : dying_) each->CollectObjects(Inactive::Included, all);
        std::vector<Component*> dead;
        for (const SceneObject* object : all)
            for (const auto& each : object->components_) dead.push_back(each.get());
        for (const auto& each : dyingComponents_) dead.push_back(each.get());
        std::ranges::move(std::exchange(dying_, {}), std::back_inserter(objects));
        std::ranges::move(std::exchange(dyingComponents_, {}), std::back_inserter(components));
        for (Component* each : dead)
            if (each->isCreated_) each->Call(&Component::Destroyed, "Destroyed");
    }
    if (objects.empty() && components.empty()) return;
    std::erase_if(awaitingFirstFrame_, [](const Component* each) { return !each->isAlive_; });
    frames_.RemoveDestroyed();
    lateFrames_.RemoveDestroyed();
}

// ---- scenes -----------------------------------------------------------------------------------------------------

Wait Engine::LoadScene(const std::string& name) {
    sceneRequests_.push_back({name, Copy(*SceneSource(name))});
    return {.ScenesLoaded = scenesLoaded_ + sceneRequests_.size()};
}

void Engine::ChangeScene() {
    if (sceneRequests_.empty()) return;
    const SceneRequest request = std::move(sceneRequests_.front());
    sceneRequests_.erase(sceneRequests_.begin());
    scene_->DestroyChildren();
    FreeDestroyed();

    sceneName_ = request.Name;
    ++scenesLoaded_;
    std::vector<Component*> components;
    for (SceneObject* each : request.Root->Children()) {
        scene_->Adopt(each->Detach());
        if (each->isActiveSelf_) each->SpreadActive(true, components);
    }
    StartComponents(std::move(components));
    RaiseGuarded(SceneLoaded, "SceneLoaded", sceneName_);
}

std::vector<Handle<SceneObject>> Engine::FindByTag(std::string_view tag) const {
    std::vector<SceneObject*> all;
    for (SceneObject* root : {scene_.get(), kept_.get()}) root->CollectObjects(Inactive::Excluded, all);
    std::vector<Handle<SceneObject>> found;
    for (SceneObject* each : all)
        if (each->Tag == tag && !each->isHiddenRoot_) found.push_back(each);
    return found;
}

std::vector<Handle<SceneObject>> Engine::RootObjects() const {
    std::vector<Handle<SceneObject>> roots;
    for (const SceneObject* root : {scene_.get(), kept_.get()})
        for (SceneObject* each : root->Children()) roots.push_back(each);
    return roots;
}

std::string ClassName(const std::type_info& type) {
    const std::unique_ptr<char, decltype(&std::free)> full(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    const std::string name = full ? full.get() : type.name();
    const std::size_t colon = name.rfind(':', name.find('<'));
    return colon == name.npos ? name : name.substr(colon + 1);
}

}  // namespace kestrova
