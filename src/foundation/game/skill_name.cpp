#include "foundation/game/skill_name.h"

#include "foundation/errors.h"
#include "foundation/game/authored_names.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/weapon_names.h"

namespace kestrova {

namespace {

constexpr std::string_view weaponPrefix = "Weapon";

bool IsAllowed(std::string_view name, std::int32_t number) {
    return name.starts_with(weaponPrefix) ? IsWeapon(SkillName(number)) : IsAbility(SkillName(number));
}

/// Cards of enemies whose weapon also exists on a player's card.
constexpr std::pair<SkillName, WeaponName> enemyWeapons[] = {
    {SkillName::WeaponEnemy1, WeaponName::LaserRifle},
    {SkillName::WeaponEnemy2, WeaponName::Shotgun1},
    {SkillName::WeaponEnemy3, WeaponName::LaserRifle},
    {SkillName::WeaponEnemy4, WeaponName::LaserRifle},
    {SkillName::WeaponEnemy5, WeaponName::LaserRifle},
    {SkillName::WeaponEnemyAssaultRifle1, WeaponName::AssaultRifle1},
    {SkillName::WeaponEnemyAssaultRifle4, WeaponName::AssaultRifle4},
    {SkillName::WeaponEnemyShotgun1, WeaponName::Shotgun1},
    {SkillName::WeaponEnemyShotgun2, WeaponName::Shotgun2},
    {SkillName::WeaponEnemyShotgun4, WeaponName::Shotgun4},
    {SkillName::WeaponEnemyKnife, WeaponName::Knife},
};

/// Cards whose name differs from the name of their weapon.
constexpr std::pair<SkillName, WeaponName> renamedWeapons[] = {
    {SkillName::WeaponSavage, WeaponName::Drommel},
    {SkillName::WeaponMosin, WeaponName::Velkor},
    {SkillName::WeaponDavuroduzaruzu, WeaponName::Tamberlux},
    {SkillName::WeaponSpringfield, WeaponName::Ambersted},
    {SkillName::WeaponZF1, WeaponName::Quorvex1},
};

template <std::size_t Count>
const WeaponName* Find(const std::pair<SkillName, WeaponName> (&table)[Count], SkillName skill) {
    const auto found = std::ranges::find(table, skill, &std::pair<SkillName, WeaponName>::first);
    return found == std::end(table) ? nullptr : &found->second;
}

template <class Condition>
std::vector<SkillName> AllSkills(Condition condition) {
    std::vector<SkillName> found = EnumValues<SkillName>();
    std::erase_if(found, [&](SkillName each) { return !condition(each); });
    std::ranges::sort(found);  // the authored names come last
    return found;
}

}  // namespace

const EnumTable& TableOf(SkillName) {
    static const std::string names = WithAuthoredNames(
        DeclarationOf(SkillName{}), {.File = "configuration/GameConfiguration/Skills.json",
                                     .List = "Skills",
                                     .Name = "Skill",
                                     .Numbers = "from 101 to 199 (weapons) or above 200 (abilities)",
                                     .IsAllowed = &IsAllowed});
    static const EnumTable table("SkillName", names);
    return table;
}

bool IsEnemySkill(SkillName skill) {
    return Find(enemyWeapons, skill) || EnumName(skill).starts_with("WeaponBoss") ||
           skill == SkillName::BossVacuumGrenade;
}

std::vector<SkillName> GetWeapons() { return AllSkills(IsWeapon); }
std::vector<SkillName> GetAbilities() { return AllSkills(IsAbility); }
std::vector<SkillName> GetWeaponsAndAbilities() {
    return AllSkills([](SkillName each) { return IsWeapon(each) || IsAbility(each); });
}

std::vector<SkillName> GetAllImplementedSkills() {
    using enum SkillName;
    constexpr SkillName missing[] = {WeaponEnemy2,
                                     WeaponEnemy3,
                                     WeaponEnemy4,
                                     WeaponEnemy5,
                                     BlindnessGrenade2,
                                     BlindnessGrenade3,
                                     Regeneration2,
                                     GasAttack,
                                     Resurrection,
                                     Rich,
                                     Heal,
                                     MassHeal};
    return AllSkills([&](SkillName each) { return std::ranges::count(missing, each) == 0; });
}

WeaponName GetSkillWeapon(SkillName skill) {
    if (!IsWeapon(skill)) return noWeapon;
    if (const WeaponName* weapon = Find(enemyWeapons, skill)) return *weapon;
    if (const WeaponName* weapon = Find(renamedWeapons, skill)) return *weapon;
    const std::string name = EnumName(skill);  // a number if a newer server has sent the card
    if (!name.starts_with(weaponPrefix)) return noWeapon;
    return FindEnum<WeaponName>(name.substr(weaponPrefix.size())).value_or(noWeapon);
}

SkillName GetWeaponSkill(WeaponName weapon) {
    // Players' cards have lower values than enemies' cards, so they are found first.
    for (const SkillName each : EnumValues<SkillName>())
        if (IsWeapon(each) && GetSkillWeapon(each) == weapon) return each;
    throw NotImplementedError("The skill for weapon " + EnumName(weapon) + " is not implemented yet.");
}

}  // namespace kestrova
