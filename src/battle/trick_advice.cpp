#include "battle/trick_advice.h"

#include "ui/text/loc.h"

namespace kestrova::battle {

const TrickAdvice* FindAdvice(const SquadInfo& enemies) {
    using enum SkillName;
    // The most important first: decoys are last, since a gang often has another trick, too.
    static constexpr TrickAdvice all[] = {
        {AlarmClock, "CampaignMission_Campaign2_Mission5_28"},
        {MassHeal},
        {PlagueFlask, "CampaignMission_Campaign2_Mission7_30"},
        {MolotovCocktail, "CampaignMission_Campaign1A_Mission3_5"},
        {Whip, "CampaignMission_Campaign2_Mission2_25"},
        {Camouflage},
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
        {Provocation},
    };
    for (const TrickAdvice& each : all)
        for (const Ref<SoldierInfo>& enemy : enemies.AllSoldiers)
            if (std::ranges::count(enemy->Skills, each.Card, &SkillInfo::Name)) return &each;
    return nullptr;
}

std::string TextOf(const TrickAdvice& advice) {
    return ui::Loc::GetTranslation("MissionAdvice", advice.Term ? advice.Term : EnumName(advice.Card));
}

}  // namespace kestrova::battle
