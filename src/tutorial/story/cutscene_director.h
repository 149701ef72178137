#pragma once

#include "engine/core.h"
#include "tutorial/story/cutscene.h"

#include <map>

namespace kestrova::tutorial {

/// Tells everybody in the picture what to do: the cues of a cutscene, each in its moment.
class CutsceneDirector : public Component {
    COMPONENT(CutsceneDirector, Component)

    void Created() override;
    void LateFrame() override;

private:
    void Give(const CutsceneCue& cue);
    void Send(SceneObject& actor, const CutsceneCue& cue);
    std::vector<Handle<SceneObject>> Named(const std::string& names);
    SceneObject& Find(const std::string& name);

    std::vector<CutsceneCue> cues_;
    std::size_t next_ = 0;
    std::map<std::string, Handle<SceneObject>> known_;
};

}  // namespace kestrova::tutorial
