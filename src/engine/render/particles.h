#pragma once

#include "engine/render/renderers.h"
#include "foundation/enum.h"
#include "foundation/random.h"

namespace kestrova {

/// Where particles start. From a Cone they fly along the object's forward axis, from the other shapes outwards.
ENUM(Source, Cone, Point, Ball, Disc, Box)
enum class Below { Included, Excluded };

/// Particles that fly, grow and fade: smoke, sparks, flashes. Fields with two numbers are limits, between which each
/// particle gets a random value.
class ParticleSystem : public QuadRenderer {
    COMPONENT(ParticleSystem, QuadRenderer)
    FIELD(int, Burst)          // number of particles at the start of each round
    FIELD(float, Rate)         // particles per second
    FIELD(float, Duration, 1)  // seconds of a round
    FIELD(bool, IsLooping)
    FIELD(bool, PlaysAtOnce, true)  // plays each time the component is enabled
    FIELD(glm::vec2, Life, 0.3f, 0.6f)
    FIELD(glm::vec2, Speed, 0.5f, 1.f)
    FIELD(glm::vec2, Size, 0.1f, 0.1f)
    FIELD(glm::vec2, Spin)  // degrees a second
    FIELD(Source, From)
    FIELD(float, Spread, 25)  // degrees between the cone's axis and its edge
    FIELD(glm::vec3, SourceScale, 1, 1, 1)
    FIELD(std::vector<Color>, Colors)  // spread evenly over a particle's life
    FIELD(Curve, SizeOverLife)         // factors for Size, from the start of the life (0) to its end (1)
    FIELD(float, Gravity)
    FIELD(float, Drag)     // how fast particles slow down: exponentially, at this rate per second
    FIELD(float, Stretch)  // lengthens particles along their way, in proportion to their speed, for sparks
    FIELD(bool, IsLocal)   // particles move with the object
    FIELD(int, Most, 100)  // largest number at a time; beyond it, a new particle replaces the oldest
    bool IsEmitting = true;
    kestrova::Random Random;

    void Play(Below below = Below::Included);  // Included: also the particle systems of child objects
    void Stop(Below below = Below::Included);  // existing particles stay until the end of their life
    bool IsPlaying() const { return isPlaying_ || !flying_.empty(); }

    void Enabled() override;
    void Disabled() override;
    void LateFrame() override;

private:
    struct Particle {
        glm::vec3 Place, Speed;
        float Age, Life, Turn, Spin, Size;
    };
    float RandomBetween(glm::vec2 range) { return Random.Range(range.x, range.y); }
    glm::vec3 RandomDirection();
    void Emit();
    void Move(float seconds);
    void EmitDueParticles(float seconds);
    void Show(const Particle& particle, const Transform& from, const Transform& eye);
    Color ColorAt(float share) const;

    std::vector<Particle> flying_;
    glm::vec3 place_{0};  // where the object was in the last frame
    float time_ = 0;      // seconds since the round began
    float owed_ = 0;      // number of particles to emit, with a fraction
    bool isPlaying_ = false;
};

}  // namespace kestrova
