#include "battle/soldiers/visible_step.h"

#include "battle/soldiers/animated_soldier.h"
#include "engine/tween/ease.h"

#include <numbers>

namespace kestrova::battle {

/// Turns the bone so that a point of its limb that is at `from` comes to lie in the direction of `to`.
static void Swing(SceneObject& bone, glm::vec3 from, glm::vec3 to) {
    const Transform& joint = bone.World();
    bone.SetRotation(glm::quat(glm::normalize(from - joint.Position), glm::normalize(to - joint.Position)) *
                     joint.Rotation);
}

/// Moves the foot without turning it. The knee bends in its own direction.
static void MoveFoot(SceneObject& thigh, SceneObject& calf, SceneObject& foot, glm::vec3 by) {
    constexpr float stretched = 0.995f;
    const glm::quat sole = foot.World().Rotation;
    const glm::vec3 hip = thigh.World().Position, ankle = foot.World().Position, goal = ankle + by;
    const float upper = glm::distance(hip, calf.World().Position),
                lower = glm::distance(calf.World().Position, ankle),
                length = std::min(glm::distance(hip, goal), (upper + lower) * stretched);
    const glm::vec3 ahead = glm::normalize(goal - hip);
    Swing(thigh, ankle, goal);
    const glm::vec3 knee = calf.World().Position - hip,
                    out = glm::normalize(knee - ahead * glm::dot(knee, ahead));
    const float along = (upper * upper + length * length - lower * lower) / (2 * length);
    const float aside = std::sqrt(std::max(upper * upper - along * along, 0.f));
    Swing(thigh, calf.World().Position, hip + ahead * along + out * aside);
    Swing(calf, foot.World().Position, hip + ahead * length);
    foot.SetRotation(sole);
}

void VisibleStep::Begin(glm::vec3 to) {
    constexpr float speed = 0.8f, shortest = 0.35f;
    const Transform& body = soldier_.Body()->World();
    for (Foot& each : feet_)
        each.From = each.To = each.Now = (IsShown() && to_ ? *to_ + each.Now : body.Position) - to;
    to_ = to;
    from_ = body.Position - to;
    facing_ = body.Rotation;
    seconds_ = std::max(glm::length(from_) / speed, shortest);
    passed_ = 0;
    pace_ = -1;
    PlanPaces();
}

/// The rear foot moves first, but in a step aside the foot on that side. A foot that is still in the air goes on.
void VisibleStep::PlanPaces() {
    constexpr float mostlyAside = 0.7f, longestPace = 0.38f;
    const glm::vec3 way = -from_ / std::max(glm::length(from_), 0.001f);
    const auto ahead = [&](const Foot& foot) {
        return glm::dot(soldier_.Bone("Trooper_Foot_" + foot.Side)->World().Position, way);
    };
    const bool isAside = std::abs(glm::dot(soldier_.Object().World().Right(), way)) > mostlyAside;
    const float higher = feet_[1].Now.y - feet_[0].Now.y;
    if (higher != 0 ? higher > 0 : (ahead(feet_[1]) > ahead(feet_[0])) == isAside)
        std::swap(feet_[0], feet_[1]);
    const float pace = ahead(feet_[0]) + glm::length(feet_[0].Now) - ahead(feet_[1]);
    paces_ = 2 + std::max(int(pace / longestPace), 0);
}

void VisibleStep::Interrupt() {
    constexpr float seconds = 0.3f;
    if (!IsShown() || !to_) return;
    for (Foot& each : feet_) each.Now -= BodyAt(passed_ / seconds_);
    from_ = soldier_.Body()->World().Position - soldier_.Object().World().Position;
    to_.reset();
    seconds_ = seconds;
    passed_ = 0;
}

void VisibleStep::End() {
    if (IsShown()) soldier_.Body()->SetLocal({});
    seconds_ = 0;
}

glm::vec3 VisibleStep::BodyAt(float share) const { return from_ * (1 - Eased(Ease::InOutSine, share)); }

void VisibleStep::Show() {
    constexpr float turnsQuickly = 12;
    passed_ += GameClock().Delta;
    if (passed_ >= seconds_) return End();
    const float share = passed_ / seconds_;
    const Transform& soldier = soldier_.Object().World();
    facing_ = glm::slerp(facing_, soldier.Rotation, 1 - std::exp(-turnsQuickly * GameClock().Delta));
    soldier_.Body()->SetWorld({to_.value_or(soldier.Position) + BodyAt(share),
                               glm::slerp(facing_, soldier.Rotation, share), soldier.Scale});
    if (to_) return MovePaces(share);
    for (const Foot& each : feet_) Move(each, each.Now * (1 - share));
}

void VisibleStep::MovePaces(float share) {
    constexpr float highest = 0.045f, steepness = 0.3f, sinks = 0.1f, pi = std::numbers::pi_v<float>;
    const float height = std::min(glm::length(from_) * steepness, highest);
    SceneObject& hips = *soldier_.Bone("Trooper_Hips");
    const glm::vec3 down(0, -sinks * std::min(glm::length(from_), Longest) * std::sin(pi * share), 0);
    hips.SetPosition(hips.World().Position + down);
    const float paces = share * float(paces_), moved = paces - std::floor(paces);
    while (pace_ < int(paces)) {
        for (Foot& each : feet_) each.Now = each.To;
        ++pace_;
        Foot& next = feet_[std::size_t(pace_ % 2)];
        next.From = next.Now;
        next.To = BodyAt(pace_ + 2 < paces_ ? (float(pace_) + 1.5f) / float(paces_) : 1);
    }
    Foot& moving = feet_[std::size_t(pace_ % 2)];
    moving.Now = glm::mix(moving.From, moving.To, Eased(Ease::InOutSine, moved)) +
                 glm::vec3(0, height * std::sin(pi * moved), 0);
    for (const Foot& each : feet_) Move(each, each.Now - BodyAt(share) - down);
}

void VisibleStep::Move(const Foot& foot, glm::vec3 by) const {
    MoveFoot(*soldier_.Bone("Trooper_Thigh_" + foot.Side), *soldier_.Bone("Trooper_Calf_" + foot.Side),
             *soldier_.Bone("Trooper_Foot_" + foot.Side), by);
}

}  // namespace kestrova::battle
