#pragma once

#include "tutorial/story/composite_cutscene_parts_manager.h"

namespace kestrova::tutorial {

/// Skips the cutscene; call it in each frame. False: no cutscene is running.
inline bool SkipStory() {
    const auto story = CompositeCutscenePartsManager::Instance();
    if (story) story->Presenter->SkipControl->Skipped.Raise();
    return bool(story);
}

}  // namespace kestrova::tutorial
