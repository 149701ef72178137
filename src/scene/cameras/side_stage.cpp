#include "scene/cameras/side_stage.h"

#include "engine/audio/audio.h"
#include "engine/render/surroundings.h"
#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SideStage)

void SideStage::Show() {
    if (StageCamera->IsActiveSelf()) return;
    resting_ = Camera::Main();
    if (resting_) resting_->SetEnabled(false);
    StageCamera->SetActive(true);
    Audio::Get().Listener = StageCamera;  // the sounds of the scene are too far away to be heard
    // Shadows are computed only for a small part of the world: moves it to the stage.
    if (const auto light = StageCamera->Get<Surroundings>()) light->ShadowCentre = Object().World().Position;
}

void SideStage::Hide() {
    StageCamera->SetActive(false);
    Audio::Get().Listener = {};  // the scene's own camera again
    if (const Handle<Camera> camera = std::exchange(resting_, {})) camera->SetEnabled(true);
}

}  // namespace kestrova::scene
