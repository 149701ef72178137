#include "engine/scene_object.h"

#include "engine/engine.h"

namespace kestrova {

// ---- hierarchy --------------------------------------------------------------------------------------------------

Handle<SceneObject> SceneObject::Parent() const {
    return parent_ && !parent_->isHiddenRoot_ ? parent_ : nullptr;
}

void SceneObject::SetParent(Handle<SceneObject> parent, Keep keep) {
    if (!isAlive_) return;
    SceneObject* target = parent.GetIfGiven();
    for (const SceneObject* each = target; each; each = each->parent_)
        if (each == this) throw InvalidOperationError("An object cannot move below itself: " + Path());
    // Without a parent, the object becomes a root object. If it was kept across scenes, it still is.
    if (!target) {
        target = parent_;
        while (!target->isHiddenRoot_) target = target->parent_;
    }
    MoveBelow(*target, keep);
}

void SceneObject::KeepAcrossScenes() {
    if (isAlive_) MoveBelow(*Engine::Get().kept_, Keep::World);
}

void SceneObject::MoveBelow(SceneObject& parent, Keep keep) {
    const Transform world = World();
    parent.Adopt(Detach());
    if (keep == Keep::World) SetWorld(world);
    if (keep == Keep::Nothing) SetLocal({});
    RefreshActive();
}

void SceneObject::Adopt(std::unique_ptr<SceneObject> child) {
    ++HierarchyVersion;
    child->parent_ = this;
    child->InvalidateWorld();
    children_.push_back(std::move(child));
}

std::unique_ptr<SceneObject> SceneObject::Detach() {
    ++HierarchyVersion;
    const auto place = parent_->children_.begin() + SiblingIndex();
    std::unique_ptr<SceneObject> self = std::move(*place);
    parent_->children_.erase(place);
    parent_ = nullptr;
    return self;
}

std::vector<SceneObject*> SceneObject::Children() const {
    std::vector<SceneObject*> children;
    children.reserve(children_.size());
    for (const auto& child : children_) children.push_back(child.get());
    return children;
}

Handle<SceneObject> SceneObject::FindChild(std::string_view path) const {
    const std::size_t slash = std::min(path.find('/'), path.size());
    for (const auto& child : children_)
        if (child->Name == path.substr(0, slash))
            return slash == path.size() ? Handle<SceneObject>(*child)
                                        : child->FindChild(path.substr(slash + 1));
    return {};
}

int SceneObject::SiblingIndex() const {
    if (!parent_) return 0;
    const auto& siblings = parent_->children_;
    return int(std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get) - siblings.begin());
}

std::string SceneObject::Path() const {
    const Handle<SceneObject> parent = Parent();
    return (parent ? parent->Path() : "") + '/' + Name;
}

void SceneObject::CollectObjects(Inactive inactive, std::vector<SceneObject*>& all) {
    if (inactive == Inactive::Excluded && !isActive_) return;
    all.push_back(this);
    for (const auto& child : children_) child->CollectObjects(inactive, all);
}

// ---- pose -------------------------------------------------------------------------------------------------------

const Transform& SceneObject::World() const {
    if (!isWorldKnown_) {
        world_ = parent_ ? parent_->World() * local_ : local_;
        isWorldKnown_ = true;
        ++worldVersion_;
    }
    return world_;
}

std::uint32_t SceneObject::WorldVersion() const {
    World();
    return worldVersion_;
}

void SceneObject::SetLocal(const Transform& pose) {
    local_ = pose;
    InvalidateWorld();
}

void SceneObject::SetWorld(const Transform& pose) {
    SetLocal(parent_ ? parent_->World().Relative(pose) : pose);
}

void SceneObject::InvalidateWorld() {
    if (!isWorldKnown_) return;  // then the children's world poses are outdated, too
    isWorldKnown_ = false;
    for (const auto& child : children_) child->InvalidateWorld();
}

// ---- components and activity ------------------------------------------------------------------------------------

Component& SceneObject::Attach(const ComponentType& type) {
    Component& added = *components_.emplace_back(type.Create());
    added.object_ = this;
    added.type_ = &type;
    return added;
}

void SceneObject::StartAdded(Component& component) {
    if (IsActive()) Engine::StartComponents({&component});
}

void SceneObject::SetActive(bool active) {
    isActiveSelf_ = active;
    RefreshActive();
}

void SceneObject::RefreshActive() {
    const bool active = isActiveSelf_ && !isLeaving_ && parent_ && parent_->isActive_;
    if (active == isActive_) return;
    std::vector<Component*> changed;
    SpreadActive(active, changed);
    if (active) {
        Engine::StartComponents(std::move(changed));
        return;
    }
    for (Component* each : changed) {
        if (each->object_->isActive_) continue;  // an earlier hook has activated the object again
        each->StopRunning();
        each->StopRoutines();
    }
}

void SceneObject::SpreadActive(bool active, std::vector<Component*>& changed) {
    ++HierarchyVersion;
    isActive_ = active;
    for (const auto& component : components_) changed.push_back(component.get());
    for (const auto& child : children_)
        if (child->isActiveSelf_) child->SpreadActive(active, changed);
}

void SceneObject::Destroy() { Engine::Get().Destroy({this}); }
void SceneObject::DestroyChildren() { Engine::Get().Destroy(Children()); }
void SceneObject::DestroyAfter(double seconds) {
    Engine::Get().dyingLater_.emplace_back(GameClock().Now + seconds, this);
}

Event<CallArgument>& SceneObject::Called(std::string_view name) {
    if (!calls_) calls_ = std::make_unique<std::map<std::string, Event<CallArgument>, std::less<>>>();
    const auto known = calls_->find(name);
    return known == calls_->end() ? (*calls_)[std::string(name)] : known->second;
}

}  // namespace kestrova
