#pragma once

#include "engine/animation/clip.h"
#include "foundation/dictionary.h"
#include "foundation/json/record.h"

namespace kestrova {

// What stands in assets/animation/<name>.json.

struct NamedKey {  // [0.16, "Hit"]
    float At = 0;
    std::string Name;
};

struct PoseRecord {
    RECORD(PoseRecord)
    FIELD(std::string, Base)                           // the pose from which this one differs
    FIELD((Dictionary<std::string, glm::vec3>), At)    // place of the hips, a palm, a sole, or "Weapon"
    FIELD((Dictionary<std::string, glm::vec3>), Face)  // direction, whatever the body does
    FIELD((Dictionary<std::string, glm::vec3>), Turn)  // turned from rest, relative to the parent
};

struct TrackRecord {  // keys are [seconds, x, y, z]
    RECORD(TrackRecord)
    FIELD(std::vector<glm::vec4>, At)
    FIELD(std::vector<glm::vec4>, Turn)
    FIELD(std::vector<glm::vec4>, Size)
    FIELD((Dictionary<std::string, std::vector<glm::vec2>>), Calls)  // "SetAlpha": [[0, 0], [0.5, 1]]
};

struct ClipRecord {
    RECORD(ClipRecord)
    FIELD(std::vector<NamedKey>, Keys)                                // poses of the figure
    FIELD((Dictionary<std::string, TrackRecord>), Tracks)             // objects below the animated one
    FIELD((Dictionary<std::string, std::vector<glm::vec2>>), Curves)  // drive the parameter of that name
    FIELD(std::vector<ClipEvent>, Events)                             // [0.85, "PlaySFXWithKey1", "BodyFall"]
    FIELD(bool, Loops)
    FIELD(bool, Straight)  // even speed from key to key: wheels, conveyors
};

struct StateRecord {
    RECORD(StateRecord)
    FIELD(std::string, Clip)   // default: the clip called like the state; "Empty" shows nothing
    FIELD(std::string, On)     // triggers that enter it: "ready steady"
    FIELD(std::string, When)   // conditions that must hold: "speed > 0.1 scare == 1"
    FIELD(std::string, From)   // only out of these states
    FIELD(float, Fade, 0.15f)  // seconds to come in
    FIELD(std::string, Then)   // the state after the clip's end; without it the state stays
    FIELD(float, Lasts)        // seconds until Then, for clips that loop
    FIELD(float, Speed, 1)
    FIELD(std::string, SpeedBy)  // parameter that multiplies the speed
    FIELD(std::string, BlendBy)  // parameter that mixes the clips of Blend
    FIELD(std::vector<NamedKey>, Blend)
    FIELD(std::string, Enter)  // called by name on entry
};

struct LayerRecord {
    RECORD(LayerRecord)
    FIELD(std::string, Name)
    FIELD(std::string, Bones)    // moves this bone and those below; default: all
    FIELD(std::string, Mirrors)  // shows that layer's motion on its own bones
    FIELD(float, Weight, 1)
    FIELD((Dictionary<std::string, StateRecord>), States)  // the first one plays at the start
};

struct LimbRecord {
    RECORD(LimbRecord)
    FIELD(std::string, Bones)  // "Thigh_R Calf_R Foot_R"
    FIELD(glm::vec3, Bend)
    FIELD(glm::vec3, Palm)
    FIELD(glm::vec3, Fist)
    FIELD(std::string, Grip)  // the point of the weapon's model that this hand holds
};

struct FigureRecord {
    RECORD(FigureRecord)
    FIELD(std::string, Model)   // its bones are the figure's
    FIELD(std::string, Weapon)  // the model whose grips the hands hold
    /// Other places. Null: that hand is free.
    FIELD((Dictionary<std::string, std::optional<glm::vec3>>), Grips)
    FIELD(std::string, Prefix)
    FIELD(std::string, Moves)
    FIELD(std::vector<LimbRecord>, Limbs)
};

struct AnimationRecord {
    RECORD(AnimationRecord)
    FIELD(std::string, Extends)  // this file states only the difference to that one
    FIELD(std::string, Name)     // default: the file's
    FIELD(FigureRecord, Figure)
    FIELD((Dictionary<std::string, PoseRecord>), Poses)
    FIELD((Dictionary<std::string, ClipRecord>), Clips)
    FIELD((Dictionary<std::string, float>), Parameters)  // with their first values; triggers need no entry
    FIELD(std::vector<LayerRecord>, Layers)
    FIELD(std::string, Without)  // states of the extended file that this one lacks
};

}  // namespace kestrova
