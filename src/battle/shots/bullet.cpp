#include "battle/shots/bullet.h"

#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/particles.h"
#include "engine/templates/register_component.h"
#include "engine/tween/path.h"
#include "foundation/asset_names.h"
#include "foundation/random.h"

namespace kestrova::battle {

REGISTER_COMPONENT(Bullet)
REGISTER_COMPONENT(BulletTrail)

constexpr float gravity = 9.8f;

float Bullet::Vanish() {
    float seconds = 0;
    for (SceneObject* const part : Object().Children())
        if (const Handle<ParticleSystem> smoke = part->Get<ParticleSystem>()) {
            smoke->Stop(Below::Excluded);
            seconds = std::max(seconds, smoke->Life.y);
        } else part->SetActive(false);
    return seconds;
}

void Bullet::OnRecycle() {
    for (SceneObject* const part : Object().Children()) part->SetActive(true);
    collidesWithScenery_ = false;
    struck_.reset();
}

Routine Bullet::FlyTo(glm::vec3 target, float speed) {
    const glm::vec3 way = target - Object().World().Position;
    if (glm::length(way) < 0.01f) co_return;
    Object().SetRotation(LookAlong(way));
    switch (Flight) {
        case FlightKind::Thrown: co_return co_await FlyInArc(target);
        case FlightKind::Wavy: co_return co_await FlyInWaves(target);
        default: co_return co_await FlyStraight(target, speed);
    }
}

static std::optional<Bullet::Impact> FindScenery(glm::vec3 from, glm::vec3 to) {
    static const LayerMask scenery = LayerMask::FromNames("BulletCollision");
    const glm::vec3 way = to - from;
    if (glm::length(way) < 1e-4f) return {};
    if (const auto hit = Physics::Cast({from, way}, glm::length(way), scenery))
        return Bullet::Impact{hit->Point, hit->Normal};
    if (to.y >= 0 || from.y <= to.y) return {};
    return Bullet::Impact{from + way * (from.y / (from.y - to.y)), {0, 1, 0}};
}

bool Bullet::MoveTo(glm::vec3 place) {
    if (collidesWithScenery_ && !struck_) struck_ = FindScenery(Object().World().Position, place);
    Object().SetPosition(struck_ ? struck_->Point : place);
    if (struck_) return false;
    const glm::vec3 axis = glm::cross({0, 1, 0}, velocity_);
    if (Spin != 0 && glm::length(axis) > 0.01f) {
        const float angle = glm::radians(Spin) * GameClock().Delta;
        Object().SetRotation(glm::angleAxis(angle, glm::normalize(axis)) * Object().World().Rotation);
    }
    return true;
}

Routine Bullet::FlyStraight(glm::vec3 target, float speed) {
    const glm::vec3 start = Object().World().Position, way = target - start;
    const float seconds = glm::length(way) / std::max(speed, 1.f);
    velocity_ = way / seconds;
    for (float time = 0; time < seconds; time += GameClock().Delta) {
        if (!MoveTo(start + velocity_ * time)) co_return;
        co_await NextFrame();
    }
    MoveTo(target);
}

/// A parabola that starts at an angle of 30 degrees.
Routine Bullet::FlyInArc(glm::vec3 target) {
    constexpr float slope = 0.57735f, cosine = 0.866025f;
    const glm::vec3 start = Object().World().Position, way = target - start, flat(way.x, 0, way.z);
    const float distance = std::max(glm::length(flat), 0.1f), drop = distance * slope - way.y;
    const float speed = distance * std::sqrt(gravity / (2 * std::max(drop, 0.01f))) / cosine;
    velocity_ = flat / distance * speed * cosine + glm::vec3(0, speed / 2, 0);
    const float seconds = distance / (speed * cosine);
    for (float time = 0; time < seconds; time += GameClock().Delta) {
        if (!MoveTo(start + velocity_ * time - glm::vec3(0, gravity / 2 * time * time, 0))) co_return;
        co_await NextFrame();
    }
    MoveTo(target);
}

/// A curve through random points around the straight line, for rockets.
Routine Bullet::FlyInWaves(glm::vec3 target) {
    constexpr float seconds = Constants::WeaponProperties::ROCKET2_FLIGHT_TIME, bend = 0.9f, deviation = 0.3f;
    const glm::vec3 start = Object().World().Position, way = target - start;
    const float length = glm::length(way);
    velocity_ = way / seconds;
    Random random;
    std::vector<glm::vec3> points{start};
    for (float done = bend; done + bend < length; done += bend)
        points.push_back(start + way * (done / length) +
                         glm::vec3(0, random.Range(0.f, deviation), random.Range(-deviation, deviation)));
    points.push_back(target);
    const Path path(points);
    for (float time = 0; time < seconds; time += GameClock().Delta) {
        const glm::vec3 place = path.At(time / seconds),
                        ahead = path.At(std::min(time / seconds + 0.02f, 1.f));
        Object().SetRotation(LookAlong(ahead - place));
        if (!MoveTo(place)) co_return;
        co_await NextFrame();
    }
    MoveTo(target);
}

Routine Bullet::FlyOn(float seconds) {
    if (Flight == FlightKind::Thrown) co_return co_await Seconds(seconds);
    const glm::vec3 start = Object().World().Position;
    for (float time = 0; time < seconds; time += GameClock().Delta) {
        if (!MoveTo(start + velocity_ * time)) co_return;
        co_await NextFrame();
    }
}

void BulletTrail::Enabled() {
    QuadRenderer::Enabled();
    start_ = Object().World().Position;
    Clear();
}

void BulletTrail::LateFrame() {
    Clear();
    const Handle<Camera> camera = Camera::Main();
    const glm::vec3 head = Object().World().Position;
    const float length = std::min(Length, glm::distance(start_, head));
    if (!camera || length < 0.01f) return;
    const glm::vec3 forward = Object().World().Forward(), middle = head - forward * (length / 2);
    const glm::vec3 side = glm::cross(forward, camera->Object().World().Position - middle);
    if (glm::length(side) > 0.001f)
        Add(middle, forward * (length / 2), glm::normalize(side) * (Width / 2), Color());
}

}  // namespace kestrova::battle
