#include "tutorial/story/cutscene_director.h"

#include "engine/templates/register_component.h"
#include "tutorial/story/composite_cutscene_parts_manager.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(CutsceneDirector)

void CutsceneDirector::Created() {
    stage_ = scene::StageDirector(Cutscene::Of(Engine::Get().SceneName()).Cues);
}

void CutsceneDirector::LateFrame() {
    const auto& cutscene = *CompositeCutscenePartsManager::Instance();
    if (cutscene.HasBegun()) stage_.Play(cutscene.Time());
}

}  // namespace kestrova::tutorial
