#pragma once

#include "tutorial/story/camera_pivots.h"
#include "tutorial/story/cutscene.h"
#include "tutorial/story/cutscene_presenter.h"
#include "tutorial/story/cutscene_squad.h"

namespace kestrova::tutorial {

/// Plays a cutscene: its parts in turn, its lines of dialogue, and the player's soldiers as actors. The picture is
/// black before the first part. The cutscene is over after its last line.
class CompositeCutscenePartsManager : public Singleton<CompositeCutscenePartsManager> {
    COMPONENT(CompositeCutscenePartsManager, Component)
    FIELD(std::vector<Handle<CameraPivotsManger>>, CutsceneParts)
    FIELD(Handle<CutscenePresenter>, Presenter)

    void Created() override;
    void FirstFrame() override;

    /// Begins the cutscene, with the player's soldiers in place of the scene's placeholder soldiers.
    void Initialize(const ui::StorySquad& soldiers, const std::vector<SoldierClass>& bannedClasses = {});
    /// False until the first part is active. Before that, the player's soldiers may not have replaced the placeholders
    /// yet.
    bool HasBegun() const { return current_ > 0 || CutsceneParts.front()->Object().IsActiveSelf(); }
    bool IsOver() const { return isOver_; }  // also true after the player has skipped it
    float Time() const;                      // seconds since the first shot began

    kestrova::Random Random;  // for random soldiers who fill the roles that a small army leaves empty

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
