#pragma once

#include "engine/animation/rig.h"

namespace kestrova {

/// A skeleton in its rest pose, in which no bone is rotated. Lengths are in centimetres.
struct Figure {
    struct Bone {
        std::string Name;  // without Figure::Prefix
        int Parent;        // index of the parent bone, always lower than the bone's own; -1: none
        glm::vec3 At;
    };
    /// An arm or a leg. Its joints are calculated from the position of the palm or sole.
    struct Limb {
        int Upper, Lower, End;            // e.g. thigh, calf and foot
        glm::vec3 Bend{0};                // the direction in which the knee or elbow points
        glm::vec3 Palm{0};                // the palm or sole, relative to the last joint
        glm::quat Fist{1, 0, 0, 0};       // the hand's rotation when the weapon points forward
        std::optional<glm::vec3> Grip{};  // where the hand holds the weapon, relative to the weapon's origin
    };

    std::string Prefix;  // of object names: with "Trooper_", the bone "Head" is the object "Trooper_Head"
    int MovingBone = 0;  // the only bone that also changes its position: the hips
    std::vector<Bone> Bones;
    std::vector<Limb> Limbs;

    int Find(std::string_view bone) const;  // -1 if there is no such bone
    Rig MakeRig() const;                    // the rotations of all bones, then the position of the hips
};

/// The place of the knee or elbow in a limb that ends at `reach`; both are relative to the limb's beginning. The joint
/// points towards `bend`. `upper` and `lower` are the lengths of the bones.
glm::vec3 PlaceOfJoint(glm::vec3 reach, float upper, float lower, glm::vec3 bend);

struct PoseRecord;

/// Converts an authored pose to the values of the figure's rig. All bones that the pose names must exist.
std::vector<float> CalculatePose(const Figure& figure, const PoseRecord& pose);

}  // namespace kestrova
