#include "ui/sounds/audio_keys.h"

#include "configuration/feature_configuration.h"

namespace kestrova::ui::AudioKeys {

BattleSfx GetWeaponAttackSFXByWeapon(const WeaponAttackInfo& attack, int shotsCount) {
    using enum WeaponName;
    using Sfx = BattleSfx;
    const bool isPrimary = attack.IsPrimaryAttack();
    switch (attack.WeaponName) {
        case None: return Sfx::FacePunch;
        case AssaultRifle1:
        case AssaultRifle2:
        case AssaultRifle3: return Sfx::AssaultRifle;
        case Minigun1:
        case Minigun2:
        case Minigun3: return Sfx::Minigun;
        case RocketLauncher1: return Sfx::RocketLauncher;
        case SniperRifle1: return Sfx::SniperRifle;
        case Shotgun1: return Sfx::ShotgunMark1;
        case Shotgun2: return Sfx::ShotgunMark2;
        case Shotgun3: return Sfx::ShotgunMark3;
        case Shotgun4: return Sfx::ShotgunMark4;
        case BlindnessGrenade1:
        case DeafenGrenade:
        case PoisonGrenade:
        case BlindnessGrenade3:
        case VacuumGrenade: return Sfx::DeafenBlindnessGrenade;
        case SniperRifle2: return Sfx::Tolbrin;
        case AssaultRifleM14:
            if (!isPrimary) return Sfx::AssaultRifleF2000UnderbarrelGrenade;
            return shotsCount <= 1 ? Sfx::AssaultRifleM14Short : Sfx::AssaultRifleM14Long;
        case Magnum1: return Sfx::Magnum;
        case AssaultRifle4: return shotsCount < 6 ? Sfx::AssaultRifle4Short : Sfx::AssaultRifle4Long;
        case RocketLauncher2:
        case BossRocketLauncher2: return Sfx::RocketLauncher2;
        case Minigun4: return shotsCount < 9 ? Sfx::Minigun4Short : Sfx::Minigun4Long;
        case AssaultRifleF2000:
        case BossAssaultRifleF2000:
            return isPrimary ? Sfx::AssaultRifleF2000 : Sfx::AssaultRifleF2000UnderbarrelGrenade;
        case TwinSniperRifle:
        case BossTwinSniperRifle: return Sfx::DoubleTrouble;
        case HookShotgun:
        case BossHookShotgun: return isPrimary ? Sfx::HookShotgunShot : Sfx::HookShotgunHook;
        case GatlingLaser:
        case BossGatlingLaser: return Sfx::GatlingLaser;
        case SafariGun: return Sfx::SafaryGun;
        case Kettie: return Sfx::PellockLaunch;
        case Pendrel18c: return Sfx::Pendrel;
        case Quorvex1: return Sfx::Quorvex1Launch;
        case Quadrocopter:
        case Stone: return Sfx::None;
        default:  // the others are called like their sound, or have none
            return FindEnum<BattleSfx>(EnumName(attack.WeaponName)).value_or(Sfx::None);
    }
}

bool HasWeaponSingleAttackSfx(const WeaponAttackInfo& attack) {
    using enum WeaponName;
    switch (attack.WeaponName) {
        case None:
        case Knife:
        case AssaultRifle1:
        case Minigun1:
        case AssaultRifle2:
        case AssaultRifle3:
        case Minigun2:
        case Minigun3:
        case Quadrocopter:
        case Shocker:
        case AssaultRifleM14:
        case AssaultRifle4:
        case Minigun4:
        case AssaultRifleF2000:
        case GatlingLaser:
        case BossAssaultRifleF2000:
        case BossGatlingLaser:
        case Corvane1887: return true;
        default: return false;
    }
}

BattleSfx GetTargetHitSFXByWeapon(const WeaponAttackInfo& attack) {
    using enum WeaponName;
    using Sfx = BattleSfx;
    switch (attack.WeaponName) {
        case RocketLauncher1: return Sfx::RocketLauncherHit;
        case MolotovCocktail: return Sfx::MolotovCocktailHit;
        case BlindnessGrenade1:
        case PoisonGrenade:
        case BlindnessGrenade3: return Sfx::BlindnessGrenadeHit;
        case DeafenGrenade: return Sfx::DeafenGrenadeHit;
        case ShockingLauncher: return Sfx::ShockingLauncherHit;
        case NapalmLauncher: return Sfx::NapalmLauncherHit;
        case Stone: return Sfx::StoneHit;
        case AssaultRifleM14: return attack.IsPrimaryAttack() ? Sfx::None : Sfx::MolotovCocktailHit;
        case SignalGun: return Sfx::SignalGunHit;
        case RocketLauncher2:
        case BossRocketLauncher2: return Sfx::RocketLauncher2Hit;
        case VacuumGrenade: return Sfx::VacuumGrenadeHit;
        case AssaultRifleF2000:
        case BossAssaultRifleF2000:
            return attack.IsPrimaryAttack() ? Sfx::None : Sfx::AssaultRifleF2000GrenadeHit;
        case Kettie: return Sfx::PellockExplosion;
        case Quorvex1: return Sfx::Quorvex1Explosion;
        case PlagueFlask: return Sfx::PlagueFlaskHit;
        default: return Sfx::None;
    }
}

BattleSfx GetWeaponHitEffectSFX(WeaponName weapon) {
    const bool ricochets =
        weapon == WeaponName::AssaultRifleF2000 || weapon == WeaponName::BossAssaultRifleF2000;
    return ricochets ? BattleSfx::AssaultRifleF2000Ricochet : BattleSfx::None;
}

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
