#pragma once

#include "engine/animation/animation_source.h"
#include "engine/animation/figure.h"
#include "engine/animation/machine.h"

namespace kestrova {

/// Creates a state machine's clips from the poses and tracks of its file.
class ClipBuilder {
public:
    /// Solves all poses, even unused ones, to find every misspelt name.
    ClipBuilder(const AnimationSource& source, Machine& machine);

    const Figure& TheFigure() const { return figure_; }
    const std::map<std::string, std::vector<float>>& Poses() const { return poses_; }
    void Build();

private:
    using Times = std::vector<float>;

    void ReadFigure();
    void ReadLimb(const LimbRecord& from, const std::map<std::string, glm::vec3>& grips);
    void SolvePose(const std::string& name, const PoseRecord& pose);
    void CheckNames(const std::string& pose, const PoseRecord& from) const;
    PoseRecord WithBase(const std::string& name, const PoseRecord& pose, int depth) const;

    void Build(Clip& clip, const ClipRecord& from);
    void AddPoses(Clip& clip, const ClipRecord& from);
    void AddTrack(Clip& clip, const ClipRecord& from, const std::string& path, const TrackRecord& track);
    void AddVectors(Clip& clip, const ClipRecord& from, const std::string& path, Channel::Kind what,
                    const std::vector<glm::vec4>& keys);
    void AddKeys(Clip& clip, int first, Times times, std::vector<float> values, KeyedValues::Seam seam,
                 bool isStraight);
    void AddCurves(Clip& clip, const ClipRecord& from);
    void CheckTimes(const Clip& clip, const Times& times) const;

    const AnimationSource& source_;
    Machine& machine_;
    Figure figure_;
    std::map<std::string, std::vector<float>> poses_;
};

}  // namespace kestrova
