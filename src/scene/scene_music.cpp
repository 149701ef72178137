#include "scene/scene_music.h"

#include "engine/audio/audio.h"
#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SceneMusic)

void SceneMusic::FirstFrame() { Audio::Get().SetPlaylist(0, Playlist, true); }

}  // namespace kestrova::scene
