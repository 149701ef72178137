#pragma once

#include "engine/animation/rig.h"

namespace kestrova {

/// A jointed figure at rest, as its model has it: every bone unturned. Centimetres.
struct Figure {
    struct Bone {
        std::string Name;  // without the prefix
        int Parent;        // before its children; -1: none
        glm::vec3 At;
    };
    /// An arm or a leg. It finds its joints by itself when it is told where palm or sole are.
    struct Limb {
        int Upper, Lower, End;            // thigh, calf, foot
        glm::vec3 Bend{0};                // where knee or elbow points
        glm::vec3 Palm{0};                // the point that touches, from the last joint
        glm::quat Fist{1, 0, 0, 0};       // the hand's turn when what it holds points ahead
        std::optional<glm::vec3> Grip{};  // where it holds the weapon, from the weapon's origin
    };

    std::string Prefix;  // of the bones' objects: poses say "Head", the object is "Trooper_Head"
    int Moves = 0;       // the bone that also changes its place: the hips
    std::vector<Bone> Bones;
    std::vector<Limb> Limbs;

    int Find(std::string_view bone) const;  // -1: none
    Rig MakeRig() const;                    // the turns of all bones, then the place of the one that moves
};

struct PoseRecord;

/// Works out an authored pose, as floats of the figure's rig. All its names must be known.
std::vector<float> Solve(const Figure& figure, const PoseRecord& pose);

}  // namespace kestrova
