#include "battle/taunt/taunt.h"

#include "engine/audio/audio.h"
#include "engine/render/surroundings.h"
#include "engine/templates/register_component.h"
#include "engine/templates/templates.h"
#include "engine/utilities.h"
#include "scene/layers.h"
#include "scene/soldiers/soldier_assembler.h"
#include "scene/soldiers/random_soldier.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

REGISTER_COMPONENT(Taunt)

/// Gives the avatars the looks of the soldiers. All avatars have male bodies, so random soldiers replace women.
static void Dress(const std::vector<Handle<SceneObject>>& avatars, const BattleSquad::Soldiers& soldiers,
                  bool areOpponents) {
    Random random;
    for (std::size_t i = 0; i < avatars.size(); ++i) {
        const bool hasActor = i < soldiers.size() && !IsPlayerSoldierGirl(soldiers[i]->Class);
        const auto looks = hasActor ? soldiers[i]->Looks() : scene::CreateRandomSoldier(random);
        SoldierAssembler::BuildActor(*avatars[i], looks);
        if (areOpponents) SoldierAssembler::DressAsOpponent(*avatars[i], looks.Class);
    }
}

Handle<Taunt> Taunt::Load(const BattleSquad& ours, const BattleSquad& theirs, bool isWon, TauntName name) {
    const Handle<Taunt> taunt = Template{"Taunt" + EnumName(name)}.Create<Taunt>();
    Dress(isWon ? taunt->WinnerAvatars : taunt->LooserAvatars, ours.AllSoldiers(), false);
    Dress(isWon ? taunt->LooserAvatars : taunt->WinnerAvatars, theirs.AllSoldiers(), true);
    return taunt;
}

void Taunt::Created() {
    SetLayerRecursively(Object(), int(Layer::Taunt));  // the taunt's camera renders only this layer
    stage_ = scene::StageDirector(Cues, Object());
    camera_ = Object().Get<TauntCameraController>();
    Listen(camera_->CameraAnimationFinished, [this] { Finished.Raise(); });
}

void Taunt::FirstFrame() {
    if (PlayOnStart) Play();
}

void Taunt::PlaceAt(glm::vec3 place) {
    Object().SetPosition(place);
    Object().GetBelow<Surroundings>()->ShadowCentre += place;
}

void Taunt::Play() {
    isPlaying_ = true;
    camera_->Play();
    Audio::Get().PlayPlaylist(0, "Taunt");
    if (!AudioController::MusicEnabled()) return;
    for (const std::string& each : AudioSources) Audio::Get().Play(each);
}

void Taunt::LateFrame() {
    if (isPlaying_) stage_.Play(camera_->Time());
}

void Taunt::Stop() {
    isPlaying_ = false;
    camera_->Stop();
    AudioController::StopMusic();
    Silence();
    Object().SetActive(false);
}

void Taunt::Silence() {
    for (const std::string& each : AudioSources) Audio::Get().Stop(each);
}

}  // namespace kestrova::battle
