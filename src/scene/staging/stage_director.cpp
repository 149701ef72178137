#include "scene/staging/stage_director.h"

#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/audio/audio.h"
#include "engine/tween/tween.h"
#include "foundation/json/register_record.h"
#include "scene/soldiers/gradual_turn.h"

namespace kestrova::scene {

REGISTER_RECORD(StageCue)

namespace {

constexpr float turnSeconds = 0.35f;
constexpr float poseSeconds = 1;  // seconds to skip, so that an actor is in his new pose at once

/// The animation for actors who move slower than `Below` units per second.
struct Gait {
    float Below;
    const char* Trigger;
    float Speed;   // the animator's "speed"
    float Stride;  // the length of two paces
};
constexpr std::array gaits{Gait{0.95f, "walk", 0, 0.5f}, Gait{1.9f, "moveForward", 0.07f, 0.73f},
                           Gait{std::numeric_limits<float>::max(), "moveForward", 0.15f, 1}};

std::vector<std::string> Words(const std::string& text) {
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

void PlayAnimation(SceneObject& actor, const std::string& what) {
    const Handle<Animator> body = actor.Get<Animator>();
    if (body && body->HasParameter(std::string_view(what))) body->SetTrigger(std::string_view(what));
    else if (const Handle<ClipPlayer> clips = actor.Get<ClipPlayer>()) clips->Play(what);
    else EngineLog::Write(LogKind::Warning, actor.Path() + " has nothing that is called \"" + what + "\".");
}

/// Puts the actor into the pose at once, without a fade.
void TakePose(SceneObject& actor, const std::string& what) {
    if (!what.empty()) PlayAnimation(actor, what);
    if (const Handle<Animator> body = actor.Get<Animator>()) body->Advance(poseSeconds);
}

void Join(SceneObject& actor, SceneObject& seat) {
    const glm::vec3 size = actor.World().Scale;
    actor.SetParent(seat, Keep::Nothing);
    actor.SetLocalScale(size / seat.World().Scale);
}

void TurnTo(SceneObject& actor, glm::vec3 place) {
    const glm::vec3 way = place - actor.World().Position;
    const float angle = glm::degrees(std::atan2(way.x, way.z));
    Tweens::Turn(actor, FromEuler({0, angle, 0}), {.Time = turnSeconds});
}

void StartWalking(Animator& body, float speed) {
    const Gait& gait = *std::ranges::find_if(gaits, [=](const Gait& each) { return speed < each.Below; });
    body.SetFloat("speed", gait.Speed);
    body.SetFloat("stride", speed / (gait.Stride * body.Object().World().Scale.y));
    body.SetTrigger(std::string_view(gait.Trigger));
}

}  // namespace

void StageDirector::Play(float now) {
    while (next_ < cues_.size() && cues_[next_].At <= now) {
        const StageCue& cue = cues_[next_++];
        RunGuarded([&] { RunCue(cue); }, [&] { return fmt::format("what happens at {} s", cue.At); });
    }
}

void StageDirector::RunCue(const StageCue& cue) {
    for (const auto& each : FindAll(cue.Hides)) each->SetActive(false);
    for (const auto& each : FindAll(cue.Shows)) {
        each->SetActive(true);
        // The animation of this frame has already run, and the picture would show them without a pose.
        for (const Handle<Animator>& body : each->GetAllBelow<Animator>()) body->Advance(0);
    }
    for (const auto& each : FindAll(cue.Who)) {
        if (!cue.Joins.empty()) Join(*each, Find(cue.Joins));
        if (!cue.Goes.empty()) MoveActor(*each, cue);
        else if (!cue.Does.empty()) (cue.Joins.empty() ? PlayAnimation : TakePose)(*each, cue.Does);
        if (!cue.Faces.empty()) TurnTo(*each, Find(cue.Faces).World().Position);
    }
    if (!cue.Sound.empty())
        Audio::Get().Play(cue.Sound, {.At = cue.From.empty() ? nullptr : &Find(cue.From)});
}

void StageDirector::MoveActor(SceneObject& actor, const StageCue& cue) {
    const std::vector<Handle<SceneObject>> marks = FindAll(cue.Goes);
    const Transform end = marks.back()->World();
    const Handle<Animator> body = actor.Get<Animator>();
    const std::string stance = !cue.Does.empty() ? cue.Does : body ? "ready" : "";
    Tweens::Stop(actor);
    if (cue.In <= 0) {
        actor.SetWorld({end.Position, end.Rotation, actor.World().Scale});
        return TakePose(actor, stance);
    }
    std::vector<glm::vec3> places{actor.World().Position};
    for (const auto& mark : marks) places.push_back(mark->World().Position);
    const Path path(places);
    if (body) StartWalking(*body, path.Length() / cue.In);
    Tweens::MoveAlong(actor, path,
                      {.Time = cue.In,
                       .Ease = body ? Ease::Linear : Ease::InOutSine,
                       .FacesPath = true,
                       .Step = TurnGradually(actor, cue.In),
                       .Done = [&actor, stance, turn = end.Rotation] {
                           Tweens::Turn(actor, turn, {.Time = turnSeconds});
                           if (!stance.empty()) PlayAnimation(actor, stance);
                       }});
}

std::vector<Handle<SceneObject>> StageDirector::FindAll(const std::string& names) {
    std::vector<Handle<SceneObject>> found;
    for (const std::string& name : Words(names)) found.push_back(Find(name));
    return found;
}

static SceneObject* FindBelow(SceneObject& above, std::string_view name) {
    std::vector<SceneObject*> nearestFirst{&above};
    for (std::size_t i = 0; i < nearestFirst.size(); ++i)
        for (SceneObject* child : nearestFirst[i]->Children()) {
            if (child->Name == name) return child;
            nearestFirst.push_back(child);
        }
    return nullptr;
}

SceneObject& StageDirector::Find(const std::string& name) {
    Handle<SceneObject>& known = known_[name];
    if (known) return *known;
    const std::size_t slash = name.rfind('/');
    const std::string last = name.substr(slash == std::string::npos ? 0 : slash + 1);
    if (slash != std::string::npos) known = FindBelow(Find(name.substr(0, slash)), last);
    else if (stage_) known = FindBelow(*stage_, name);
    else
        for (const Handle<SceneObject>& root : Engine::Get().RootObjects()) {
            if (known) break;
            known = root->Name == name ? &*root : FindBelow(*root, name);
        }
    if (!known) throw InvalidOperationError("The stage has no " + name + ".");
    return *known;
}

}  // namespace kestrova::scene
