#pragma once

#include "missions/briefing/briefing.h"
#include "missions/stage_button.h"

namespace kestrova::missions {

/// For daily bosses: buttons to select the stage, which is the difficulty, and the boss's remaining health.
class DailyBossStageSelector : public BriefingPart {
    COMPONENT(DailyBossStageSelector, BriefingPart)
    FIELD(std::vector<Handle<StageButton>>, Stages)
    FIELD(Handle<SceneObject>, Health)
    FIELD(Handle<Slider>, HealthBar)
    FIELD(Handle<Label>, HealthLabel)
    FIELD(Handle<SceneObject>, WonBefore)  // text about the smaller reward for a stage that was won before

    void Created() override;
    void Show(const Briefing& briefing) override;

private:
    model::MissionKey mission_;
};

}  // namespace kestrova::missions
