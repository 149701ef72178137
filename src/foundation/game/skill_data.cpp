#include "foundation/game/skill_data.h"

#include "foundation/format.h"
#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(CommonSpace, SkillData)

std::string ToText(const SkillData& skill) {
    return Format("Name={0}, Grade={1}, Value={2}, IsInEvolution={3}; ", skill.Name, skill.Grade, skill.Value,
                  skill.IsInEvolution);
}

}  // namespace kestrova

std::size_t std::hash<kestrova::SkillData>::operator()(const kestrova::SkillData& skill) const noexcept {
    std::uint32_t hash = 0;
    for (const std::uint32_t part : {std::uint32_t(skill.Name), std::uint32_t(skill.Value),
                                     std::uint32_t(skill.Grade), std::uint32_t(skill.IsInEvolution)})
        hash = hash * 397 ^ part;
    return hash;
}
