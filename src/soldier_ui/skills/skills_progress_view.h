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

/// The cards that a soldier can get from this level on.
struct SkillsOfLevel {
    int SoldierLevel = 0;
    std::vector<configuration::SkillDropConfig> Skills;  // sorted by SkillName
};
/// The first entry has all cards that a soldier can get at `soldierLevel`, the others those that each higher level
/// adds.
std::vector<SkillsOfLevel> GetSkillsByLevel(SoldierClass soldierClass, int soldierLevel);

class SkillsProgressListItem : public Component {
    COMPONENT(SkillsProgressListItem, Component)
    FIELD(Handle<Widget>, Head)  // shows the level; stays visible as long as any part of the row is
    FIELD(Handle<Label>, LevelLabel)
    FIELD(Handle<Grid>, SkillsGrid)
    FIELD(Handle<SceneObject>, CurrentLevel)  // shown in the row of the soldier's present level
    FIELD(Template, Skill, "skill_card")

    void Setup(const SkillsOfLevel& skills, bool isCurrent);
    float Top() const;  // y of the upper edge on the screen
    void KeepHeadBelow(float top) const;
};

/// A list of the cards that a soldier can get, now and at higher levels.
class SkillsProgressView : public Component {
    COMPONENT(SkillsProgressView, Component)
    FIELD(Handle<ScrollView>, List)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Handle<Sprite>, Reached)  // a coloured background down to the row of the next level
    FIELD(Template, Row, "skills_progress_row")

    void Setup(SoldierClass soldierClass, int soldierLevel);
    void LateFrame() override;
};

}  // namespace kestrova::soldier_ui
