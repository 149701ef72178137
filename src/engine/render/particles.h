#pragma once

#include "engine/render/renderers.h"
#include "foundation/enum.h"
#include "foundation/random.h"

namespace kestrova {

/// Where particles come from. A cone opens along the object's forward axis; from the others they fly outwards.
ENUM(Source, Cone, Point, Ball, Disc, Box)
enum class Below { Included, Excluded };

/// Small pictures that fly, grow and fade: smoke, sparks, flashes. [from, to] is drawn at random for each of them.
class ParticleSystem : public QuadRenderer {
    COMPONENT(ParticleSystem, QuadRenderer)
    FIELD(int, Burst)          // at once, at the start of every round
    FIELD(float, Rate)         // a second
    FIELD(float, Duration, 1)  // of a round
    FIELD(bool, IsLooping)
    FIELD(bool, PlaysAtOnce, true)  // each time it is activated
    FIELD(glm::vec2, Life, 0.3f, 0.6f)
    FIELD(glm::vec2, Speed, 0.5f, 1.f)
    FIELD(glm::vec2, Size, 0.1f, 0.1f)
    FIELD(glm::vec2, Spin)  // degrees a second
    FIELD(Source, From)
    FIELD(float, Spread, 25)  // degrees between the cone's axis and its edge
    FIELD(glm::vec3, SourceScale, 1, 1, 1)
    FIELD(std::vector<Color>, Colors)  // evenly over the life
    FIELD(Curve, SizeOverLife)         // factors, from 0 to 1
    FIELD(float, Gravity)
    FIELD(float, Drag)     // the share of its speed that a particle loses in a second
    FIELD(float, Stretch)  // seconds of its way that a particle covers: sparks
    FIELD(bool, IsLocal)   // they follow the object
    FIELD(int, Most, 100)  // the oldest gives way
    bool IsEmitting = true;
    kestrova::Random Random;

    void Play(Below below = Below::Included);  // with the systems below
    void Stop(Below below = Below::Included);  // those that fly live on to their end
    bool IsPlaying() const { return isPlaying_ || !flying_.empty(); }

    void Enabled() override;
    void Disabled() override;
    void LateFrame() override;

private:
    struct Particle {
        glm::vec3 Place, Speed;
        float Age, Life, Turn, Spin, Size;
    };
    float Between(glm::vec2 range) { return Random.Range(range.x, range.y); }
    glm::vec3 AnyDirection();
    void Emit();
    void Move(float seconds);
    void Continue(float seconds);
    void Show(const Particle& particle, const Transform& from, const Transform& eye);
    Color ColorAt(float share) const;

    std::vector<Particle> flying_;
    glm::vec3 place_{0};  // where the object was in the last frame
    float time_ = 0;      // of this round
    float owed_ = 0;      // particles, in parts
    bool isPlaying_ = false;
};

}  // namespace kestrova
