#pragma once

#include "foundation/enum.h"
#include "foundation/game/weapon_name.h"

namespace kestrova {

/// The skills of cards. Most names are in skill_names.h. Rows of Skills.json add others.
enum class SkillName : std::int32_t;
const EnumTable& TableOf(SkillName);

ENUM(SkillGrade, Common, Uncommon, Rare, Epic, Legendary)

constexpr bool IsFirst(SkillGrade grade) { return grade == SkillGrade::Common; }
constexpr bool IsLast(SkillGrade grade) { return grade == SkillGrade::Legendary; }
/// The next higher and lower grade. The last and the first return themselves.
constexpr SkillGrade Next(SkillGrade grade) { return IsLast(grade) ? grade : SkillGrade(int(grade) + 1); }
constexpr SkillGrade Previous(SkillGrade grade) {
    return IsFirst(grade) ? grade : SkillGrade(int(grade) - 1);
}

constexpr bool IsWeapon(SkillName skill) { return int(skill) > 100 && int(skill) < 200; }
constexpr bool IsAbility(SkillName skill) { return int(skill) > 200; }
bool IsEnemySkill(SkillName skill);  // enemies' cards, which players never own

std::vector<SkillName> GetWeapons();
std::vector<SkillName> GetAbilities();
std::vector<SkillName> GetWeaponsAndAbilities();
std::vector<SkillName> GetAllImplementedSkills();

/// The weapon of a card, or noWeapon for abilities.
WeaponName GetSkillWeapon(SkillName skill);
/// The card with this weapon. If both players and enemies have such a card, returns the players' card. Throws
/// NotImplementedError if no card has this weapon.
SkillName GetWeaponSkill(WeaponName weapon);

}  // namespace kestrova
