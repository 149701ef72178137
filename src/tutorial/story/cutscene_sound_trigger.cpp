#include "tutorial/story/cutscene_sound_trigger.h"

#include "engine/templates/register_component.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(CutsceneSoundTrigger)

void CutsceneSoundTrigger::FirstFrame() { AudioController::PlayCutsceneBackground(SoundToTrigger, Delay); }

}  // namespace kestrova::tutorial
