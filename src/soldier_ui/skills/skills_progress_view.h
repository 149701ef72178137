#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"
#include "foundation/game/skill_name.h"
#include "foundation/game/soldier_class.h"

namespace kestrova::configuration {
struct SkillDropConfig;
}

namespace kestrova::soldier_ui {

/// The cards that a soldier can find from one of his levels on.
struct SkillsOfLevel {
    int SoldierLevel = 0;
    std::vector<configuration::SkillDropConfig> Skills;  // by their names' numbers
};
/// First all that he can find now, then what each later level adds.
std::vector<SkillsOfLevel> GetSkillsByLevel(SoldierClass soldierClass, int soldierLevel);

class SkillsProgressListItem : public Component {
    COMPONENT(SkillsProgressListItem, Component)
    FIELD(Handle<Widget>, Head)  // says the level, and stays in view as long as any card of it does
    FIELD(Handle<Label>, LevelLabel)
    FIELD(Handle<Grid>, SkillsGrid)
    FIELD(Handle<SceneObject>, CurrentLevel)  // shown for the level that he has
    FIELD(Template, Skill, "skill_card")

    void Setup(const SkillsOfLevel& skills, bool isCurrent);
    float Top() const;  // on the screen
    void KeepHeadBelow(float top) const;
};

/// Which cards await a soldier on his way up.
class SkillsProgressView : public Component {
    COMPONENT(SkillsProgressView, Component)
    FIELD(Handle<ScrollView>, List)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Handle<Sprite>, Reached)  // fills the ground down to the next level
    FIELD(Template, Row, "skills_progress_row")

    void Setup(SoldierClass soldierClass, int soldierLevel);
    void LateFrame() override;
};

}  // namespace kestrova::soldier_ui
