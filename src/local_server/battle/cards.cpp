#include "local_server/battle/cards.h"

#include "configuration/weapon.h"

#include <algorithm>

namespace kestrova::local_server {

using namespace configuration;

namespace {

const WeaponCard fists{.Weapon = noWeapon, .Damage = 20, .Range = 1, .Accuracy = 85, .Shots = 1};

void ReadPromises(const SkillPresentationConfig& card, int level, Promises& promises) {
    for (const SkillImprovementConfig& each : card.ImprovementsConfig)
        if (const int amount = each.GetAmount(level)) promises[each.Name] += amount;
}

}  // namespace

Cards::Cards(const SoldierInfo& soldier, const GameConfigProvider& rules) {
    for (const SkillInfo& skill : soldier.Skills) {
        const SkillPresentationConfig& card = rules.GetSkillPresentationConfig(skill.Name);
        if (!IsWeapon(skill.Name)) {
            Abilities.push_back(skill.Name);
            ReadPromises(card, skill.Level, Common);
            for (const BaseParameter each : EnumValues<BaseParameter>())
                if (const auto gift = card.GetAllyBonus(each, skill.Level))
                    ForAllies.emplace_back(each, *gift);
            continue;
        }
        const WeaponName weapon = GetSkillWeapon(skill.Name);
        WeaponCard& mine = Weapons.emplace_back(WeaponCard{.Weapon = weapon,
                                                           .Damage = card.GetDamage(skill.Level),
                                                           .Range = card.GetRange(skill.Level),
                                                           .Accuracy = card.GetAccuracy(skill.Level),
                                                           .Shots = card.GetAmmo(skill.Level)});
        if (Weapon::Of(weapon).IsMelee) mine.Range = 1;
        ReadPromises(card, skill.Level, mine.Own);
    }
}

bool Cards::Has(SkillName ability) const { return std::ranges::count(Abilities, ability) > 0; }

const WeaponCard& Cards::Find(WeaponName weapon) const {
    const auto found = std::ranges::find(Weapons, weapon, &WeaponCard::Weapon);
    return found == Weapons.end() ? fists : *found;
}

int Cards::Promise(SkillImprovementName name, const WeaponCard* weapon) const {
    const int* common = Common.Find(name);
    const int* own = weapon ? weapon->Own.Find(name) : nullptr;
    return (common ? *common : 0) + (own ? *own : 0);
}

}  // namespace kestrova::local_server
