#pragma once

#include "engine/core.h"
#include "foundation/json/record.h"

#include <map>
#include <string>
#include <vector>

namespace kestrova::scene {

/// Who does what, and when. Things are named as in the scene, several with blanks between; "Soldier0/Weapon" is the one
/// that Soldier0 has.
struct StageCue {
    RECORD(StageCue)
    FIELD(float, At)
    FIELD(std::string, Who)
    FIELD(std::string, Joins)  // rides on that thing from now on
    FIELD(std::string, Goes)   // along these marks; turns like the last one
    FIELD(float, In)           // seconds for the way; 0: he is there at once
    FIELD(std::string, Faces)
    FIELD(std::string, Does)  // a state of his animation, or a clip. After a way: what he does there
    FIELD(std::string, Shows)
    FIELD(std::string, Hides)
    FIELD(std::string, Sound)
};

/// Tells everybody in the picture what to do, each in his moment.
class StageDirector {
public:
    StageDirector() = default;
    /// `stage`: nothing beyond it is meant. None: the whole scene.
    explicit StageDirector(std::vector<StageCue> cues, Handle<SceneObject> stage = {})
        : cues_(std::move(cues)), stage_(stage) {}

    void Play(float now);  // all that is due since the last call

private:
    void Give(const StageCue& cue);
    void Send(SceneObject& actor, const StageCue& cue);
    std::vector<Handle<SceneObject>> Named(const std::string& names);
    SceneObject& Find(const std::string& name);

    std::vector<StageCue> cues_;
    std::size_t next_ = 0;
    Handle<SceneObject> stage_;
    std::map<std::string, Handle<SceneObject>> known_;
};

}  // namespace kestrova::scene
