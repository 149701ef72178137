#include "battle/soldiers/visible_step.h"

#include "battle/soldiers/animated_soldier.h"
#include "engine/animation/figure.h"
#include "engine/tween/ease.h"

#include <numbers>

namespace kestrova::battle {

static Transform Mix(const Transform& from, const Transform& to, float share) {
    return {glm::mix(from.Position, to.Position, share), glm::slerp(from.Rotation, to.Rotation, share),
            from.Scale};
}

/// Turns the bone so that a point of its limb that is at `from` comes to lie in the direction of `to`.
static void Swing(SceneObject& bone, glm::vec3 from, glm::vec3 to) {
    const Transform& joint = bone.World();
    bone.SetRotation(glm::quat(glm::normalize(from - joint.Position), glm::normalize(to - joint.Position)) *
                     joint.Rotation);
}

/// Moves the foot to the goal, as far as the leg reaches. The knee bends in its own direction.
static void MoveFoot(SceneObject& thigh, SceneObject& calf, SceneObject& foot, const Transform& goal) {
    constexpr float stretched = 0.995f;
    const glm::vec3 hip = thigh.World().Position, ankle = foot.World().Position, way = goal.Position - hip;
    const float upper = glm::distance(hip, calf.World().Position),
                lower = glm::distance(calf.World().Position, ankle);
    const glm::vec3 reach = way * std::min((upper + lower) * stretched / glm::length(way), 1.f);
    Swing(thigh, ankle, goal.Position);
    const glm::vec3 knee = calf.World().Position;
    Swing(thigh, knee, hip + PlaceOfJoint(reach, upper, lower, knee - hip));
    Swing(calf, foot.World().Position, hip + reach);
    foot.SetRotation(goal.Rotation);
}

/// Finds the bones again if the soldier has a new body.
void VisibleStep::FindBones() {
    if (hips_) return;
    hips_ = soldier_.Bone("Trooper_Hips");
    for (Foot& each : feet_) {
        each.Thigh = soldier_.Bone("Trooper_Thigh_" + each.Side);
        each.Calf = soldier_.Bone("Trooper_Calf_" + each.Side);
        each.Ankle = soldier_.Bone("Trooper_Foot_" + each.Side);
    }
}

void VisibleStep::Begin(const Transform& to, float seconds) {
    constexpr float speed = 0.8f, shortest = 0.35f;
    const Transform& body = soldier_.Body()->World();
    for (Foot& each : feet_) each.From = each.To = each.Now = IsShown() ? each.Now : body;
    from_ = body;
    to_ = to;
    facing_ = body.Rotation;
    seconds_ = std::max({glm::distance(from_.Position, to_.Position) / speed, shortest, seconds});
    passed_ = 0;
    pace_ = -1;
    isInterrupted_ = false;
    FindBones();
    PlanPaces();
}

/// The rear foot moves first, but in a step or turn aside the foot on that side. A foot that is still in the air goes
/// on.
void VisibleStep::PlanPaces() {
    constexpr float mostlyAside = 0.7f, longestPace = 0.38f, onTheSpot = 0.05f;
    const glm::vec3 line = to_.Position - from_.Position;
    const float length = glm::length(line);
    const glm::vec3 way = length < onTheSpot ? to_.Forward() : line / length;
    const auto ahead = [&](const Foot& foot) { return glm::dot(foot.Ankle->World().Position, way); };
    const bool isAside = std::abs(glm::dot(from_.Right(), way)) > mostlyAside;
    const float higher = feet_[1].Now.Position.y - feet_[0].Now.Position.y;
    if (higher != 0 ? higher > 0 : (ahead(feet_[1]) > ahead(feet_[0])) == isAside)
        std::swap(feet_[0], feet_[1]);
    const Transform goal = to_ * feet_[0].Now.Relative(feet_[0].Ankle->World());
    const float pace = glm::dot(goal.Position, way) - ahead(feet_[1]);
    paces_ = 2 + std::max(int(pace / longestPace), 0);
}

void VisibleStep::Interrupt() {
    constexpr float seconds = 0.3f;
    if (!IsShown() || isInterrupted_) return;
    const Transform& body = soldier_.Body()->World();
    for (Foot& each : feet_) each.From = body.Relative(each.Now);
    from_ = soldier_.Object().World().Relative(body);
    isInterrupted_ = true;
    seconds_ = seconds;
    passed_ = 0;
}

void VisibleStep::End() {
    if (IsShown()) soldier_.Body()->SetLocal({});
    seconds_ = 0;
}

Transform VisibleStep::BodyAt(float share) const { return Mix(from_, to_, Eased(Ease::InOutSine, share)); }

void VisibleStep::Show() {
    constexpr float almost = 0.998f;  // cosine of half the angle that needs no further step
    FindBones();
    passed_ += GameClock().Delta;
    const float share = passed_ / seconds_;
    if (share < 1) return isInterrupted_ ? CatchUp(share) : MoveBody(share);
    const Transform soldier = soldier_.Object().World();
    if (isInterrupted_ || std::abs(glm::dot(soldier.Rotation, to_.Rotation)) > almost) return End();
    MoveBody(1);
    Begin(soldier);  // the soldier has turned further since the last Begin
}

void VisibleStep::CatchUp(float share) {
    const Transform body = soldier_.Object().World() * Mix(from_, {}, Eased(Ease::InOutSine, share));
    soldier_.Body()->SetWorld(body);
    for (Foot& each : feet_) {
        each.Now = body * Mix(each.From, {}, share);
        Place(each, {});
    }
}

void VisibleStep::MoveBody(float share) {
    constexpr float turnsQuickly = 12;
    const Transform& soldier = soldier_.Object().World();
    facing_ = glm::slerp(facing_, soldier.Rotation, ShareIn(GameClock().Delta, turnsQuickly));
    soldier_.Body()->SetWorld(
        {BodyAt(share).Position, glm::slerp(facing_, soldier.Rotation, share), soldier.Scale});
    MoveFeet(share);
}

void VisibleStep::MoveFeet(float share) {
    constexpr float highest = 0.045f, steepness = 0.3f, sinks = 0.1f, pi = std::numbers::pi_v<float>;
    const float way = std::min(glm::distance(from_.Position, to_.Position), Longest);
    const glm::vec3 down(0, -sinks * way * std::sin(pi * share), 0);
    hips_->SetPosition(hips_->World().Position + down);
    const float paces = share * float(paces_), moved = paces - std::floor(paces);
    while (pace_ < int(paces)) {
        for (Foot& each : feet_) each.Now = each.To;
        ++pace_;
        Foot& next = feet_[std::size_t(pace_ % 2)];
        next.From = next.Now;
        next.To = BodyAt(pace_ + 2 < paces_ ? (float(pace_) + 1.5f) / float(paces_) : 1);
        constexpr glm::vec3 usualPlace(0.1f, 0, 0.1f);  // of a foot
        const float length =
            glm::distance(next.From.TransformPoint(usualPlace), next.To.TransformPoint(usualPlace));
        height_ = std::min(length * steepness, highest);
    }
    Foot& moving = feet_[std::size_t(pace_ % 2)];
    moving.Now = Mix(moving.From, moving.To, Eased(Ease::InOutSine, moved));
    moving.Now.Position.y += height_ * std::sin(pi * moved);
    for (const Foot& each : feet_) Place(each, down);
}

/// `down`: how far the hips have sunk. The feet don't sink with them.
void VisibleStep::Place(const Foot& foot, glm::vec3 down) const {
    Transform stands = foot.Ankle->World();
    stands.Position -= down;
    MoveFoot(*foot.Thigh, *foot.Calf, *foot.Ankle, foot.Now * soldier_.Body()->World().Relative(stands));
}

}  // namespace kestrova::battle
