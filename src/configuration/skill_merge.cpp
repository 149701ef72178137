#include "configuration/skill_merge.h"

namespace kestrova::configuration {

SkillMerge CheckMerge(const SkillData& heavier, const SkillData& lighter, const GameConfigProvider& rules) {
    if (heavier.IsInEvolution || lighter.IsInEvolution || heavier.Name != lighter.Name)
        return SkillMerge::Impossible;
    const int level = rules.GetLevel(heavier.Grade, heavier.Value);
    return heavier.Grade != SkillGrade::Legendary && level == rules.GetMaxLevelForGrade(heavier.Grade)
               ? SkillMerge::NeedsEvolution
               : SkillMerge::Possible;
}

bool MergeCards(SkillData& card, SkillData& other, const GameConfigProvider& rules) {
    if (other.Grade > card.Grade) std::swap(card.Grade, other.Grade);
    const int sum = card.Value + other.Value;
    const int rest = std::max(0, sum - rules.GetMaxPointsForGrade(card.Grade));
    card.Value = sum - rest;
    if (rest == 0) return true;
    other.Value = rest;
    other.Grade = std::min(other.Grade, rules.GetMaxGradeForPoints(rest));
    return false;
}

}  // namespace kestrova::configuration
