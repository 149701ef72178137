#pragma once

#include "tutorial/story/camera_pivots.h"
#include "tutorial/story/cutscene.h"
#include "tutorial/story/cutscene_presenter.h"
#include "tutorial/story/cutscene_squad.h"

namespace kestrova::tutorial {

/// A cutscene: its parts one after the other, its lines, and the player's soldiers in it. It begins in the dark and ends
/// there, with its last line.
class CompositeCutscenePartsManager : public Singleton<CompositeCutscenePartsManager> {
    COMPONENT(CompositeCutscenePartsManager, Component)
    FIELD(std::vector<Handle<CameraPivotsManger>>, CutsceneParts)
    FIELD(Handle<CutscenePresenter>, Presenter)

    void Created() override;
    void FirstFrame() override;

    /// Begins, with the player's soldiers in the places of those who stand in for them.
    void Initialize(const ui::StorySquad& soldiers, const std::vector<SoldierClass>& bannedClasses = {});
    /// False while the curtain is still down and the player's soldiers are not in their places.
    bool HasBegun() const { return current_ > 0 || CutsceneParts.front()->Object().IsActiveSelf(); }
    bool IsOver() const { return isOver_; }  // also when it was skipped
    float Time() const;                      // of the pictures

    kestrova::Random Random;  // for strangers who fill a small army's places

private:
    void Begin();
    void ActivateNext();
    void PartFinished();
    Routine SpeakLines();
    std::string TextOf(const CutsceneStep& step) const;

    std::vector<CutsceneStep> steps_;
    std::vector<std::string> speakers_;
    std::size_t current_ = 0;
    float finishedParts_ = 0;  // seconds
    bool isOver_ = false;
};

}  // namespace kestrova::tutorial
