#pragma once

#include "battle/squads/battle_squad.h"
#include "battle/taunt/taunt_camera_controller.h"
#include "foundation/game/battle_location.h"
#include "scene/staging/stage_director.h"

namespace kestrova::battle {

/// A short scene on a stage of its own, in which those who have won a battle mock those who have lost it.
class Taunt : public Component {
    COMPONENT(Taunt, Component)
    FIELD(std::vector<Handle<SceneObject>>, WinnerAvatars)
    FIELD(std::vector<Handle<SceneObject>>, LooserAvatars)
    FIELD(std::vector<scene::StageCue>, Cues)
    FIELD(std::vector<std::string>, AudioSources)  // belong to the music: silent where the player wants none
    FIELD(bool, PlayOnStart)                       // for whoever works on it

    Event<> Finished;

    /// The scene of that name, with those who fought. Strangers fill the places that nobody can take.
    static Handle<Taunt> Load(const BattleSquad::Soldiers& winners, const BattleSquad::Soldiers& losers,
                              TauntName name);

    void Created() override;
    void FirstFrame() override;
    void LateFrame() override;
    void Destroyed() override { Silence(); }

    void PlaceAt(glm::vec3 place);  // with its light
    void Play();
    void Stop();  // for good

private:
    void Silence();

    Handle<TauntCameraController> camera_;  // beside it
    scene::StageDirector stage_;
    bool isPlaying_ = false;
};

}  // namespace kestrova::battle
