#include "ui/sounds/audio_keys.h"

#include "configuration/feature_configuration.h"
#include "configuration/weapon.h"
#include "foundation/game/soldier_classes.h"

namespace kestrova::ui::AudioKeys {

BattleSfx GetWeaponAttackSFXByWeapon(const WeaponAttackInfo& attack, int shotsCount) {
    const WeaponProperties& weapon = WeaponProperties::Of(attack);
    return weapon.LongFrom > 0 && shotsCount >= weapon.LongFrom ? weapon.LongSound : weapon.Sound;
}

bool HasWeaponSingleAttackSfx(const WeaponAttackInfo& attack) {
    return Weapon::Of(attack.WeaponName).SoundsOnce;
}

BattleSfx GetTargetHitSFXByWeapon(const WeaponAttackInfo& attack) {
    return WeaponProperties::Of(attack).HitSound;
}

BattleSfx GetWeaponHitEffectSFX(WeaponName weapon) { return Weapon::Of(weapon).RicochetSound; }

UISfx GetSoldierVoiceKey(SoldierClass soldierClass) {
    if (soldierClass == SoldierClass::ScoutGirl) return UISfx::FocusFemaleScout;
    return FindEnum<UISfx>("Focus" + EnumName(soldierClass)).value_or(UISfx::None);
}

UISfx GetCollectResourceSFXKey(ResourceType type) {
    switch (type) {
        case ResourceType::Gold: return UISfx::CollectGold;
        case ResourceType::Cash: return UISfx::CollectCash;
        case ResourceType::SkillPoints: return UISfx::CollectSkillPoints;
        case ResourceType::SoldierXP: return UISfx::CollectExperience;
    }
    throw ArgumentOutOfRangeError("There is no sound for the resource " + EnumName(type) + ".", "type");
}

MusicKey GetIngamePlaylistName() {
    return FeatureConfiguration::Instance().IsChristmasAssetsEnabled ? MusicKey::InGameXmass
                                                                     : MusicKey::InGame;
}

MusicClipKey GetIndoorMusic() {
    return FeatureConfiguration::Instance().IsChristmasAssetsEnabled ? MusicClipKey::MilitaryBaseIndoorXmass
                                                                     : MusicClipKey::MilitaryBaseIndoor;
}

MusicKey GetMusicKeyByScene(SceneName scene) {
    using enum SceneName;
    switch (scene) {
        case Start:
        case MilitaryBase:
        case DebugStart:
        case Registration:
        case Unknown: return GetIngamePlaylistName();
        case NewYork:
        case London:
        case Paris:
        case Mexico:
        case Tokyo:
        case MultiwaveDesert: return MusicKey::Battle;
        case MultiwaveHelicarrier: return MusicKey::Ladder;
        case MultiwaveJungle: return MusicKey::Jungle;
        case MultiwaveHelicarrierChristmas: return MusicKey::LadderXmass;
        case MultiwaveHelicarrierSpringFestival: return MusicKey::LadderSpringFestival;
        case Initialization:
        case CutsceneOpening:
        case Cutscene2:
        case CutsceneFinal:
        case CutsceneHypnosysPt1:
        case CutsceneHypnosysPt2:
        case CutsceneSpyResque:
        case CutsceneCommandoReturn:
        case CutsceneRavoltReveal: return MusicKey::None;
        case Empty: break;
    }
    throw ArgumentOutOfRangeError("No music belongs to this scene.", "scene = " + EnumName(scene));
}

MusicKey GetBattleIntroByScene(SceneName scene) {
    using enum SceneName;
    switch (scene) {
        case NewYork: return MusicKey::NewYork;
        case London: return MusicKey::London;
        case Paris: return MusicKey::Paris;
        case Mexico: return MusicKey::Mexico;
        case Tokyo: return MusicKey::Tokyo;
        case MultiwaveDesert: return MusicKey::Desert;
        case MultiwaveHelicarrier:
        case MultiwaveJungle:
        case MultiwaveHelicarrierChristmas:
        case MultiwaveHelicarrierSpringFestival: return MusicKey::None;
        default: throw ArgumentOutOfRangeError("No battle is fought in " + EnumName(scene) + ".", "scene");
    }
}

}  // namespace kestrova::ui::AudioKeys
