#pragma once

#include "battle/squads/battle_squad.h"
#include "battle/taunt/taunt_camera_controller.h"
#include "foundation/game/battle_location.h"
#include "scene/staging/stage_director.h"

namespace kestrova::battle {

/// A short cutscene after a battle, in which the winners mock the losers. It has its own stage beside the battlefield.
class Taunt : public Component {
    COMPONENT(Taunt, Component)
    FIELD(std::vector<Handle<SceneObject>>, WinnerAvatars)
    FIELD(std::vector<Handle<SceneObject>>, LooserAvatars)
    FIELD(std::vector<scene::StageCue>, Cues)
    /// Sounds that belong to the music: they are not played if the player has switched music off.
    FIELD(std::vector<std::string>, AudioSources)
    FIELD(bool, PlayOnStart)  // for developers who edit the taunt

    Event<> Finished;

    /// Creates the taunt `name` with the soldiers of the battle. Random soldiers take the remaining places.
    static Handle<Taunt> Load(const BattleSquad& ours, const BattleSquad& theirs, bool isWon, TauntName name);

    void Created() override;
    void FirstFrame() override;
    void LateFrame() override;
    void Destroyed() override { Silence(); }

    void PlaceAt(glm::vec3 place);  // moves the taunt and its light
    void Play();
    void Stop();  // hides the taunt, too

private:
    void Silence();

    Handle<TauntCameraController> camera_;  // on the same object
    scene::StageDirector stage_;
    bool isPlaying_ = false;
};

}  // namespace kestrova::battle
