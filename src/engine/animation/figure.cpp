#include "engine/animation/figure.h"

#include "engine/animation/animation_records.h"
#include "engine/render/mesh.h"

namespace kestrova {

using Places = Dictionary<std::string, glm::vec3>;
constexpr glm::quat Unturned{1, 0, 0, 0};

int Figure::Find(std::string_view bone) const {
    const auto found = std::ranges::find(Bones, bone, &Bone::Name);
    return found == Bones.end() ? -1 : static_cast<int>(found - Bones.begin());
}

Rig Figure::MakeRig() const {
    Rig rig;
    const float unturned[4] = {0, 0, 0, 1};
    for (const Bone& bone : Bones) rig.Add(Channel::Kind::Rotation, Prefix + bone.Name, unturned);
    const glm::vec3 place = Bones[MovingBone].At * UnitsPerCentimetre;
    rig.Add(Channel::Kind::Position, Prefix + Bones[MovingBone].Name, &place.x);
    return rig;
}

namespace {

/// Axes with y along a bone and x along the hinge of its joint.
glm::mat3 FrameOf(glm::vec3 along, glm::vec3 hinge) {
    const glm::vec3 y = glm::normalize(along);
    const glm::vec3 x = glm::normalize(hinge - y * glm::dot(hinge, y));
    return {x, y, glm::cross(x, y)};
}

/// The direction perpendicular to `axis` that is nearest to `direction`. Any perpendicular one if the two are parallel.
glm::vec3 SquareOn(glm::vec3 axis, glm::vec3 direction) {
    const glm::vec3 square = direction - axis * glm::dot(direction, axis);
    if (glm::length(square) > 1e-3f) return glm::normalize(square);
    return glm::normalize(
        glm::cross(axis, std::abs(axis.x) < 0.9f ? glm::vec3(1, 0, 0) : glm::vec3(0, 0, 1)));
}

std::optional<glm::vec3> Find(const Places& places, const std::string& name) {
    const glm::vec3* found = places.Find(name);
    return found ? std::optional(*found) : std::nullopt;
}

/// Rotates the bones of the body first. Then it solves each arm and leg by inverse kinematics.
class PoseSolver {
public:
    PoseSolver(const Figure& figure, const PoseRecord& pose)
        : figure_(figure),
          pose_(pose),
          local_(figure.Bones.size(), Unturned),
          world_(local_),
          place_(figure.Bones.size()),
          hips_(Find(pose.At, figure.Bones[figure.MovingBone].Name)
                    .value_or(figure.Bones[figure.MovingBone].At)) {
        TurnBody();
        for (const Figure::Limb& limb : figure.Limbs) Reach(limb);
    }

    std::vector<float> Result() const {
        std::vector<float> result;
        for (const glm::quat& turn : local_) {
            const float sign = turn.w < 0 ? -1.f : 1.f;
            result.insert(result.end(), {turn.x * sign, turn.y * sign, turn.z * sign, turn.w * sign});
        }
        const int parent = figure_.Bones[figure_.MovingBone].Parent;
        const glm::vec3 from = parent < 0 ? glm::vec3(0) : figure_.Bones[parent].At;
        const glm::vec3 shift = (hips_ - from) * UnitsPerCentimetre;
        result.insert(result.end(), {shift.x, shift.y, shift.z});
        return result;
    }

private:
    struct Target {
        glm::vec3 Touch;                // position of the palm or sole
        std::optional<glm::quat> Turn;  // rotation of the hand or foot, if the pose sets it
    };

    void TurnBody() {
        for (std::size_t i = 0; i < local_.size(); ++i) {
            const Figure::Bone& bone = figure_.Bones[i];
            const glm::quat above = bone.Parent < 0 ? Unturned : world_[bone.Parent];
            if (const auto turn = Find(pose_.Turn, bone.Name)) local_[i] = FromEuler(*turn);
            if (const auto face = Find(pose_.Face, bone.Name))
                local_[i] = glm::conjugate(above) * FromEuler(*face);
            world_[i] = above * local_[i];
            if (static_cast<int>(i) == figure_.MovingBone) place_[i] = hips_;
            else if (bone.Parent < 0) place_[i] = bone.At;
            else place_[i] = place_[bone.Parent] + above * (bone.At - figure_.Bones[bone.Parent].At);
        }
    }

    /// Where the limb must reach, if the pose says so. A hand without a position of its own holds the weapon.
    std::optional<Target> TargetOf(const Figure::Limb& limb) const {
        const std::string& end = figure_.Bones[limb.End].Name;
        if (const auto touch = Find(pose_.At, end)) {
            const auto face = Find(pose_.Face, end);
            return Target{*touch, face ? std::optional(FromEuler(*face) * limb.Fist) : std::nullopt};
        }
        const auto weapon = Find(pose_.At, "Weapon");
        if (!weapon || !limb.Grip) return std::nullopt;
        const glm::quat turn = FromEuler(Find(pose_.Face, "Weapon").value_or(glm::vec3(0)));
        return Target{*weapon + turn * *limb.Grip, turn * limb.Fist};
    }

    void Reach(const Figure::Limb& limb) {
        const auto target = TargetOf(limb);
        if (!target) return;
        const auto& bones = figure_.Bones;
        const glm::vec3 restUpper = bones[limb.Lower].At - bones[limb.Upper].At;
        glm::vec3 restLower = bones[limb.End].At - bones[limb.Lower].At;
        glm::vec3 goal = target->Touch;
        if (target->Turn) goal -= *target->Turn * limb.Palm;
        else restLower += limb.Palm;  // the wrist stays straight, so the hand makes the forearm longer

        // If the goal is too far away, the limb is stretched towards it.
        const float upper = glm::length(restUpper), lower = glm::length(restLower);
        const glm::vec3 way = goal - place_[limb.Upper];
        const float distance =
            std::clamp(glm::length(way), std::abs(upper - lower) + 0.1f, (upper + lower) * 0.999f);
        const glm::vec3 reach = way * (distance / std::max(glm::length(way), 1e-3f));
        const glm::quat& body = world_[bones[limb.Upper].Parent];
        const glm::vec3 joint = PlaceOfJoint(reach, upper, lower, body * limb.Bend);

        const glm::vec3 restHinge = glm::cross(restUpper + restLower, limb.Bend),
                        hinge = glm::cross(reach, joint);
        world_[limb.Upper] =
            glm::quat_cast(FrameOf(joint, hinge) * glm::transpose(FrameOf(restUpper, restHinge)));
        world_[limb.Lower] =
            glm::quat_cast(FrameOf(reach - joint, hinge) * glm::transpose(FrameOf(restLower, restHinge)));
        world_[limb.End] = target->Turn.value_or(world_[limb.Lower]);
        local_[limb.Upper] = glm::conjugate(body) * world_[limb.Upper];
        local_[limb.Lower] = glm::conjugate(world_[limb.Upper]) * world_[limb.Lower];
        local_[limb.End] = glm::conjugate(world_[limb.Lower]) * world_[limb.End];
    }

    const Figure& figure_;
    const PoseRecord& pose_;
    std::vector<glm::quat> local_, world_;  // rotations of the bones
    std::vector<glm::vec3> place_;
    glm::vec3 hips_;
};

}  // namespace

glm::vec3 PlaceOfJoint(glm::vec3 reach, float upper, float lower, glm::vec3 bend) {
    const float distance = glm::length(reach);
    const glm::vec3 ahead = reach / distance;
    const float cosine = (upper * upper + distance * distance - lower * lower) / (2 * upper * distance);
    return upper * (ahead * cosine + SquareOn(ahead, bend) * std::sqrt(std::max(0.f, 1 - cosine * cosine)));
}

std::vector<float> CalculatePose(const Figure& figure, const PoseRecord& pose) {
    return PoseSolver(figure, pose).Result();
}

}  // namespace kestrova
