#pragma once

#include "engine/core.h"
#include "foundation/json/record.h"

#include <map>
#include <string>
#include <vector>

namespace kestrova::scene {

/// One event of a cutscene: who does what, and when. Objects are given by their names in the scene, separated by
/// blanks. "Soldier0/Weapon" is the child `Weapon` of `Soldier0`.
struct StageCue {
    RECORD(StageCue)
    FIELD(float, At)
    FIELD(std::string, Who)
    FIELD(std::string, Joins)  // becomes a child of this object, e.g. of a vehicle
    FIELD(std::string, Goes)   // moves along these objects and takes the rotation of the last object
    FIELD(float, In)           // seconds of the movement; 0: without animation
    FIELD(std::string, Faces)
    FIELD(std::string, Does)  // an animation trigger or a clip. With `Goes`: played after the movement
    FIELD(std::string, Shows)
    FIELD(std::string, Hides)
    FIELD(std::string, Sound)
    FIELD(std::string, From)  // the object that makes the sound: a loop ends when it is hidden
};

/// Runs the events of a cutscene at their times.
class StageDirector {
public:
    StageDirector() = default;
    /// Names are searched among the children of `stage`, or in the whole scene if `stage` is null.
    explicit StageDirector(std::vector<StageCue> cues, Handle<SceneObject> stage = {})
        : cues_(std::move(cues)), stage_(stage) {}

    void Play(float now);  // runs each cue once, when its time `At` has come; `now` is in seconds

private:
    void RunCue(const StageCue& cue);
    void MoveActor(SceneObject& actor, const StageCue& cue);
    std::vector<Handle<SceneObject>> FindAll(const std::string& names);
    SceneObject& Find(const std::string& name);

    std::vector<StageCue> cues_;
    std::size_t next_ = 0;
    Handle<SceneObject> stage_;
    std::map<std::string, Handle<SceneObject>> known_;
};

}  // namespace kestrova::scene
