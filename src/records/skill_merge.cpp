#include "records/skill_merge.h"

namespace kestrova::model {

SkillsMergeResultType GetMergeResultType(const SkillData& heavier, const SkillData& lighter,
                                         const GameConfigProvider& rules) {
    if (heavier.IsInEvolution || lighter.IsInEvolution || heavier.Name != lighter.Name)
        return SkillsMergeResultType::Failed;
    if (heavier.Grade != SkillGrade::Legendary &&
        rules.GetLevel(heavier.Grade, heavier.Value) == rules.GetMaxLevelForGrade(heavier.Grade))
        return SkillsMergeResultType::EvolutionRequired;
    return heavier.Value + lighter.Value > rules.GetMaxPointsForGrade(heavier.Grade)
               ? SkillsMergeResultType::Partial
               : SkillsMergeResultType::Full;
}

bool TakePoints(SkillData& card, SkillData& other, const GameConfigProvider& rules) {
    if (other.Grade > card.Grade) std::swap(card.Grade, other.Grade);
    const int sum = card.Value + other.Value;
    const int rest = std::max(0, sum - rules.GetMaxPointsForGrade(card.Grade));
    card.Value = sum - rest;
    if (rest == 0) return true;
    other.Value = rest;
    other.Grade = std::min(other.Grade, rules.GetMaxGradeForPoints(rest));
    return false;
}

}  // namespace kestrova::model
