#pragma once

#include "tutorial/story/composite_cutscene_parts_manager.h"

namespace kestrova::tutorial {

/// Ask it in each frame: whoever has seen the story holds its button. False: nothing is told.
inline bool SkipStory() {
    const auto story = CompositeCutscenePartsManager::Instance();
    if (story) story->Presenter->SkipControl->Skipped.Raise();
    return bool(story);
}

}  // namespace kestrova::tutorial
