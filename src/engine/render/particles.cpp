#include "engine/render/particles.h"

#include "engine/render/camera.h"
#include "engine/templates/register_component.h"

#include <glm/gtc/constants.hpp>

namespace kestrova {

REGISTER_COMPONENT(ParticleSystem)

void ParticleSystem::Play(Below below) {
    if (below == Below::Included) {
        for (const auto& each : Object().GetAllBelow<ParticleSystem>()) each->Play(Below::Excluded);
        return;
    }
    isPlaying_ = true;
    time_ = owed_ = 0;
    place_ = Object().World().Position;
    for (int i = 0; i < Burst; ++i) Emit();
}

void ParticleSystem::Stop(Below below) {
    isPlaying_ = false;
    if (below == Below::Excluded) return;
    for (const auto& each : Object().GetAllBelow<ParticleSystem>()) each->isPlaying_ = false;
}

void ParticleSystem::Enabled() {
    QuadRenderer::Enabled();
    if (PlaysAtOnce) Play(Below::Excluded);
}

void ParticleSystem::Disabled() {
    QuadRenderer::Disabled();
    flying_.clear();
    isPlaying_ = false;
}

glm::vec3 ParticleSystem::RandomDirection() {
    const float around = RandomBetween({0, glm::two_pi<float>()}), height = RandomBetween({-1, 1});
    const float flat = std::sqrt(1 - height * height);
    return {flat * std::cos(around), height, flat * std::sin(around)};
}

void ParticleSystem::Emit() {
    if (int(flying_.size()) >= Most) flying_.erase(flying_.begin());
    glm::vec3 way = RandomDirection(), place{0};
    switch (From) {
        case Source::Cone: {
            const float aside = glm::radians(Spread) * std::sqrt(RandomBetween({0, 1}));
            const float around = RandomBetween({0, glm::two_pi<float>()});
            way = {std::sin(aside) * std::cos(around), std::sin(aside) * std::sin(around), std::cos(aside)};
            break;
        }
        case Source::Point: break;
        case Source::Ball: place = way * std::cbrt(RandomBetween({0, 1})); break;
        case Source::Disc:
            way = glm::normalize(glm::vec3(way.x, 0, way.z));
            place = way * std::sqrt(RandomBetween({0, 1}));
            break;
        case Source::Box:
            place = {RandomBetween({-0.5f, 0.5f}), RandomBetween({-0.5f, 0.5f}),
                     RandomBetween({-0.5f, 0.5f})};
            break;
    }
    const Transform from = IsLocal ? Transform() : Object().World();
    flying_.push_back({.Place = from.TransformPoint(place * SourceScale),
                       .Speed = from.Rotation * way * RandomBetween(Speed),
                       .Age = 0,
                       .Life = RandomBetween(Life),
                       .Turn = RandomBetween({0, glm::two_pi<float>()}),
                       .Spin = glm::radians(RandomBetween(Spin)),
                       .Size = RandomBetween(Size)});
}

void ParticleSystem::LateFrame() {
    const float seconds = GameClock().Delta;
    Move(seconds);
    if (isPlaying_) EmitDueParticles(seconds);
    Clear();
    // Particles face the camera that films them.
    Handle<Camera> camera = Object().GetAbove<Camera>();
    if (!camera) camera = Camera::Main();
    if (!camera) return;
    const Transform from = IsLocal ? Object().World() : Transform();
    for (const Particle& each : flying_) Show(each, from, camera->Object().World());
}

void ParticleSystem::Move(float seconds) {
    const float kept = std::exp(-Drag * seconds);
    for (Particle& each : flying_) {
        each.Age += seconds;
        each.Speed = each.Speed * kept - glm::vec3(0, Gravity * seconds, 0);
        each.Place += each.Speed * seconds;
        each.Turn += each.Spin * seconds;
    }
    std::erase_if(flying_, [](const Particle& each) { return each.Age >= each.Life; });
}

/// Emits the particles of this frame. They are spread over the object's way since the last frame, so that the smoke of
/// a fast object has no gaps.
void ParticleSystem::EmitDueParticles(float seconds) {
    const glm::vec3 place = Object().World().Position, back = std::exchange(place_, place) - place;
    if (IsEmitting) owed_ += Rate * std::min(seconds, Duration - time_);
    for (const float due = owed_; owed_ >= 1; --owed_) {
        Emit();
        if (!IsLocal) flying_.back().Place += back * (owed_ / due);
    }
    time_ += seconds;
    if (time_ < Duration) return;
    if (IsLooping) Play(Below::Excluded);
    else isPlaying_ = false;
}

Color ParticleSystem::ColorAt(float share) const {
    if (Colors.empty()) return {};
    const float place = share * float(Colors.size() - 1);
    const auto first = std::size_t(place), second = std::min(first + 1, Colors.size() - 1);
    return glm::mix(glm::vec4(Colors[first]), glm::vec4(Colors[second]), place - float(first));
}

void ParticleSystem::Show(const Particle& particle, const Transform& from, const Transform& eye) {
    const float share = particle.Age / particle.Life;
    const float size = particle.Size * (SizeOverLife.Keys.empty() ? 1 : SizeOverLife.At(share));
    const glm::vec3 place = from.TransformPoint(particle.Place), speed = from.Rotation * particle.Speed;
    const float cosine = std::cos(particle.Turn), sine = std::sin(particle.Turn);
    glm::vec3 right = (eye.Right() * cosine + eye.Up() * sine) * size;
    glm::vec3 up = (eye.Up() * cosine - eye.Right() * sine) * size;
    const glm::vec3 aside = glm::cross(place - eye.Position, speed);
    if (Stretch > 0 && glm::dot(aside, aside) > 0) {
        up = speed * Stretch;
        right = glm::normalize(aside) * size;
    }
    Add(place, right, up, ColorAt(share));
}

}  // namespace kestrova
