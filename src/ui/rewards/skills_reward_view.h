#pragma once

#include "engine/templates/templates.h"
#include "foundation/game/skill_data.h"
#include "ui/skills/skill_view.h"

namespace kestrova::ui {

/// The skill cards of a reward. A tap on a card explains it.
class SkillsRewardView : public Component {
    COMPONENT(SkillsRewardView, Component)
    FIELD(Template, SkillCard)

    Event<> SkillPopupOpened, SkillPopupClosed;

    /// Shows one card for each group. If a group has several cards, the player gets a random one of them, so an unknown
    /// card is shown.
    void Show(const std::vector<std::vector<SkillData>>& groups);
    const std::vector<Handle<SkillView>>& GetSkillsViews() const { return skillsViews_; }

private:
    void SkillView_Tapped(const SkillView& card);

    std::vector<Handle<SkillView>> skillsViews_;
    Connection closed_;
};

}  // namespace kestrova::ui
