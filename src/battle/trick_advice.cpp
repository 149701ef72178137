#include "battle/trick_advice.h"

#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

static bool IsAbout(const TrickAdvice& advice, const SoldierInfo& enemy) {
    return std::ranges::count(enemy.Skills, advice.Card, &SkillInfo::Name) > 0 &&
           (!advice.Look || *advice.Look == std::pair(enemy.Class, int(enemy.Genome.BodyColorOffset)));
}

const TrickAdvice* FindAdvice(const SquadInfo& enemies) {
    using enum SkillName;
    using enum SoldierClass;
    // The most important first: decoys are last, since a gang often has another trick, too.
    static constexpr TrickAdvice all[] = {
        {AlarmClock, "CampaignMission_Campaign2_Mission5_28"},
        {MassHeal, "CampaignMission_Campaign2_Mission11_34", {{EnemyDailyMob, 1}}},  // the plaster
        {MassHeal},                                                                  // the earmuffs
        {PlagueFlask, "CampaignMission_Campaign2_Mission7_30"},
        {MolotovCocktail, "CampaignMission_Campaign1A_Mission3_5"},
        {Whip, "CampaignMission_Campaign2_Mission2_25"},
        {Camouflage, "CampaignMission_Campaign1A_Mission9_17"},
        {Multipassport, "CampaignMission_Campaign2_Mission8_31"},
        {WeaponHookShotgun},
        {WeaponQuadrocopter},
        {WeaponKettie},
        {WeaponNapalmLauncher},
        {WeaponMosin},
        {WeaponSafariGun},
        {WeaponMentalSpoon},
        {BlindnessGrenade1},
        {DeafenGrenade},
        {Motorcycle},
        {MoleHoles},
        {RollerSkates},
        {WeaponBossKatana},
        {WeaponGuitar, "CampaignMission_Campaign1A_Mission4_7"},
        {AnEyeForAnEye},
        {ReflectDamage},
        {Provocation, "CampaignMission_Campaign1A_Mission8_15", {{EnemyDailyMob, 0}}},  // the traffic cone
        {Provocation, "LadderMission1", {{EnemyDailyMob, 5}}},                          // the sergeant
        {Provocation, "AnEyeForAnEye", {{EnemyCommando, 1}}},                           // the nightcap
        {Provocation},                                                                  // the horns
    };
    for (const TrickAdvice& each : all)
        for (const Ref<SoldierInfo>& enemy : enemies.AllSoldiers)
            if (IsAbout(each, *enemy)) return &each;
    return nullptr;
}

std::string TextOf(const TrickAdvice& advice) {
    return ui::Loc::GetTranslation("MissionAdvice", advice.Term ? advice.Term : EnumName(advice.Card));
}

}  // namespace kestrova::battle
