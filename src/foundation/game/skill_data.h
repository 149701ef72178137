#pragma once

#include "foundation/game/skill_name.h"
#include "foundation/json/record.h"

namespace kestrova {

/// Whether a soldier's slot for an active card is unlocked.
ENUM(SlotState, Locked, Unlocked)

/// A skill card in requests, answers and rewards.
struct SkillData {
    RECORD(SkillData)
    FIELD(SkillName, Name)
    FIELD(SkillGrade, Grade)
    FIELD(int, Value)  // the card's points, which determine its level
    FIELD(bool, IsInEvolution)

    friend bool operator==(const SkillData&, const SkillData&) = default;
};
std::string ToText(const SkillData& skill);

}  // namespace kestrova

template <>
struct std::hash<kestrova::SkillData> {
    std::size_t operator()(const kestrova::SkillData& skill) const noexcept;
};
