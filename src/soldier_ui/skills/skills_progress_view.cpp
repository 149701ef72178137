#include "soldier_ui/skills/skills_progress_view.h"

#include "configuration/document/soldier_config.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "ui/show/skills.h"
#include "ui/skills/skill_view.h"

#include <map>

namespace kestrova::soldier_ui {

using configuration::SkillDropConfig;

REGISTER_COMPONENT(SkillsProgressListItem)
REGISTER_COMPONENT(SkillsProgressView)

std::vector<SkillsOfLevel> GetSkillsByLevel(SoldierClass soldierClass, int soldierLevel) {
    std::map<int, std::vector<SkillDropConfig>> levels{{soldierLevel, {}}};
    for (const SkillDropConfig& each :
         GameConfigProvider().GetSoldierClassConfig(soldierClass).AvailableSkills)
        if (each.DropWeight > 0) levels[std::max(each.SoldierLevelRequired, soldierLevel)].push_back(each);
    std::vector<SkillsOfLevel> rows;
    for (auto& [level, skills] : levels) {
        std::ranges::stable_sort(skills, {}, &SkillDropConfig::Skill);
        if (!skills.empty()) rows.push_back({level, std::move(skills)});
    }
    return rows;
}

void SkillsProgressListItem::Setup(const SkillsOfLevel& skills, bool isCurrent) {
    LevelLabel->Text = std::to_string(skills.SoldierLevel);
    CurrentLevel->SetActive(isCurrent);
    FillRows<ui::SkillView>(
        SkillsGrid->Object(), Skill, skills.Skills,
        [](ui::SkillView& card, const SkillDropConfig& each) {
            card.Initialize(std::make_shared<model::Skill>(
                SkillData{.Name = each.Skill,
                          .Grade = each.Grade,
                          .Value = GameConfigProvider().GetMinPointsForGrade(each.Grade)}));
            if (card.LevelLabel) card.LevelLabel->Object().SetActive(false);
        },
        [](ui::SkillView& card) {
            card.Listen(card.Tapped, [](const ui::SkillView& tapped) { ui::ShowSkillInfo(tapped.Skill()); });
        });
    const int rows = (int(skills.Skills.size()) + SkillsGrid->PerLine - 1) / SkillsGrid->PerLine;
    Object().Get<Widget>()->Height = SkillsGrid->Cell.y * float(rows);
}

float SkillsProgressListItem::Top() const {
    return Object().World().Position.y + Object().Get<Widget>()->Height / 2;
}

void SkillsProgressListItem::KeepHeadBelow(float top) const {
    const float room = (Object().Get<Widget>()->Height - Head->Height) / 2;
    const float place = std::clamp(room - std::max(Top() - top, 0.f), -room, room);
    Head->Object().SetLocalPosition({Head->Object().Local().Position.x, place, 0});
}

void SkillsProgressView::LateFrame() {
    const Panel& window = *List->Object().Get<Panel>();
    const Box box = window.LocalBox() + glm::vec2(List->Object().World().Position);
    const std::vector<Handle<SkillsProgressListItem>> rows = Rows->GetAllBelow<SkillsProgressListItem>();
    for (const auto& row : rows) row->KeepHeadBelow(box.Max.y);
    // The first row has all cards that the soldier can get now. The others are for higher levels.
    Reached->Fill = rows.size() < 2 ? 1 : std::clamp((box.Max.y - rows[1]->Top()) / box.Size().y, 0.f, 1.f);
}

void SkillsProgressView::Setup(SoldierClass soldierClass, int soldierLevel) {
    FillRows<SkillsProgressListItem>(*Rows, Row, GetSkillsByLevel(soldierClass, soldierLevel),
                                     [&](SkillsProgressListItem& row, const SkillsOfLevel& skills) {
                                         row.Setup(skills, skills.SoldierLevel == soldierLevel);
                                     });
    List->ResetPosition();
}

}  // namespace kestrova::soldier_ui
