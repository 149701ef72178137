#pragma once

#include "engine/animation/clip.h"
#include "foundation/dictionary.h"
#include "foundation/json/record.h"

namespace kestrova {

// The content of assets/animation/<name>.json.

struct NamedKey {  // in the file: [0.16, "Hit"]
    float At = 0;
    std::string Name;
};

struct PoseRecord {
    RECORD(PoseRecord)
    FIELD(std::string, Base)                           // the pose that this one modifies
    FIELD((Dictionary<std::string, glm::vec3>), At)    // positions of the hips, a palm, a sole or "Weapon"
    FIELD((Dictionary<std::string, glm::vec3>), Face)  // rotations in degrees relative to the whole figure
    FIELD((Dictionary<std::string, glm::vec3>), Turn)  // rotations in degrees relative to the parent bone
};

struct TrackRecord {  // each key is [seconds, x, y, z] in the file
    RECORD(TrackRecord)
    FIELD(std::vector<glm::vec4>, At)
    FIELD(std::vector<glm::vec4>, Turn)
    FIELD(std::vector<glm::vec4>, Size)
    /// Functions to call during the clip, with keys for their argument: "SetAlpha": [[0, 0], [0.5, 1]] passes 0 at 0 s,
    /// which rises to 1 at 0.5 s.
    FIELD((Dictionary<std::string, std::vector<glm::vec2>>), Calls)
};

struct ClipRecord {
    RECORD(ClipRecord)
    FIELD(std::vector<NamedKey>, Keys)  // the figure's poses
    /// Tracks by the path of the child object that they move.
    FIELD((Dictionary<std::string, TrackRecord>), Tracks)
    /// Curves by the state machine's parameter that they set.
    FIELD((Dictionary<std::string, std::vector<glm::vec2>>), Curves)
    /// In the file e.g. [0.85, "PlaySFXWithKey1", "BodyFall"]: seconds, function, argument.
    FIELD(std::vector<ClipEvent>, Events)
    FIELD(bool, Loops)
    FIELD(bool, Straight)  // linear interpolation between keys, for wheels and conveyors
};

struct StateRecord {
    RECORD(StateRecord)
    FIELD(std::string, Clip)   // default: the clip with the state's name; "Empty" means no clip
    FIELD(std::string, On)     // triggers that enter the state, e.g. "ready steady"
    FIELD(std::string, When)   // conditions for entering the state, e.g. "speed > 0.1 scare == 1"
    FIELD(std::string, From)   // states from which this one can be entered; default: all
    FIELD(float, Fade, 0.15f)  // seconds of the fade into the state
    FIELD(std::string, Then)   // the next state after the clip's end; default: this state continues
    FIELD(float, Lasts)        // seconds until Then, for clips that loop
    FIELD(float, Speed, 1)
    FIELD(std::string, SpeedBy)  // parameter that multiplies the speed
    FIELD(std::string, BlendBy)  // parameter that mixes the clips of Blend
    FIELD(std::vector<NamedKey>, Blend)
    FIELD(std::string, Enter)  // function to call when the state is entered
};

struct LayerRecord {
    RECORD(LayerRecord)
    FIELD(std::string, Name)
    FIELD(std::string, Bones)    // the layer moves this bone and its child bones; default: all
    FIELD(std::string, Mirrors)  // another layer, whose motion this layer copies to its own bones
    FIELD(float, Weight, 1)
    FIELD((Dictionary<std::string, StateRecord>), States)  // the first state plays at the start
};

struct LimbRecord {
    RECORD(LimbRecord)
    FIELD(std::string, Bones)  // three bones, e.g. "Thigh_R Calf_R Foot_R"
    FIELD(glm::vec3, Bend)
    FIELD(glm::vec3, Palm)
    FIELD(glm::vec3, Fist)
    FIELD(std::string, Grip)  // the point of the weapon's model that this hand holds
};

struct FigureRecord {
    RECORD(FigureRecord)
    FIELD(std::string, Model)   // the mesh with the figure's bones
    FIELD(std::string, Weapon)  // the mesh with the points that the hands hold
    /// Positions that replace the grips of the weapon's mesh. null removes a grip, so that the hand is free.
    FIELD((Dictionary<std::string, std::optional<glm::vec3>>), Grips)
    FIELD(std::string, Prefix)
    FIELD(std::string, Moves)
    FIELD(std::vector<LimbRecord>, Limbs)
};

struct AnimationRecord {
    RECORD(AnimationRecord)
    FIELD(std::string, Extends)  // the file whose entries this file adds to or replaces
    FIELD(std::string, Name)     // default: the file's name
    FIELD(FigureRecord, Figure)
    FIELD((Dictionary<std::string, PoseRecord>), Poses)
    FIELD((Dictionary<std::string, ClipRecord>), Clips)
    FIELD((Dictionary<std::string, float>), Parameters)  // names and initial values; triggers need no entry
    FIELD(std::vector<LayerRecord>, Layers)
    FIELD(std::string, Without)  // states of the extended file to remove
};

}  // namespace kestrova
