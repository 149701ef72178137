#pragma once

#include "foundation/game/skill_name.h"
#include "foundation/json/record.h"

namespace kestrova {

/// Whether a soldier may use the place for an active card.
ENUM(SlotState, Locked, Unlocked)

/// A skill card as it travels and as rewards name it.
struct SkillData {
    RECORD(SkillData)
    FIELD(SkillName, Name)
    FIELD(SkillGrade, Grade)
    FIELD(int, Value)  // the card's points
    FIELD(bool, IsInEvolution)

    friend bool operator==(const SkillData&, const SkillData&) = default;
};
std::string ToText(const SkillData& skill);

}  // namespace kestrova

template <>
struct std::hash<kestrova::SkillData> {
    std::size_t operator()(const kestrova::SkillData& skill) const noexcept;
};
