#pragma once

#include "engine/templates/templates.h"
#include "foundation/game/skill_data.h"
#include "ui/skills/skill_view.h"

namespace kestrova::ui {

/// The skill cards of a reward. A tap tells what one can do; those that are drawn only later stay face down.
class SkillsRewardView : public Component {
    COMPONENT(SkillsRewardView, Component)
    FIELD(Template, SkillCard)

    Event<> SkillPopupOpened, SkillPopupClosed;

    /// A card for each group.
    void Show(const std::vector<std::vector<SkillData>>& groups);
    const std::vector<Handle<SkillView>>& GetSkillsViews() const { return skillsViews_; }

private:
    void SkillView_Tapped(const SkillView& card);

    std::vector<Handle<SkillView>> skillsViews_;
    Connection closed_;
};

}  // namespace kestrova::ui
