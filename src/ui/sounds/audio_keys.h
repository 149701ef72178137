#pragma once

#include "foundation/battle/damage_log.h"
#include "foundation/enum.h"
#include "foundation/game/battle_sfx.h"
#include "foundation/game/player_resource.h"
#include "foundation/game/scene_name.h"
#include "foundation/game/soldier_class.h"

/// The keys of all sounds, playlists, music clips and buses. They have the same names in assets/audio/sounds.json.
namespace kestrova::ui::AudioKeys {

ENUM(UISfx, None, ButtonClick, GatesOpen, GatesClose, SkillsCombine, Defeat, Victory, Focus, DogWrraf,
     FocusCommando, FocusRocketeer, FocusScout, FocusSniper, FocusSpy, FocusTrooper, TacticResurrection,
     TacticSelectEnemy, TacticSelectTrooper, Airstrike, Money, Upgrade, LevelUp, XpUp, CollectCash,
     CollectGold, CollectSkillPoints, FocusRavolt, ShowBonusReward, ThreeDTouch, MultiplierInfoPopup,
     CollectChestStart, CollectChestStop, ChestInfoPopup, ChestFall, ChestOpenCardsIn, ChestCardBigLights,
     ChestCardSmallLights, ChestCardNext, ChestCardEpicIn, CollectSkill, ChestFallXmass,
     ChestOpenCardsInXmass, FocusBrumhal, FocusKettow, FocusDovran, FocusLurcet, FocusFenwild, FocusTormagen,
     FocusSkarn, FocusQuarrin, FocusWendro, FocusOrrick, FocusVaylo, FocusPellock, FocusMiravel,
     CollectExperience, FocusSelvane, FocusHaldur, FocusAquenne, FocusIronvell, FocusPlagueDoctor,
     FocusFemaleScout = 111)

ENUM(EnvironmentSfx, None, GetFree10Dollars, SafeLocked, Sonar, Barbell, PowerStation, RunningTrack = 7,
     Aquarium, Clock, Pulse, Skeleton, Jivvel, Fridge, Snoring, Tap, Whistle, Helicopter, CashPrinterLevel1,
     CashPrinterLevel2, CashPrinterLevel3, CashPrinterLevel4, CashPrinterLevel5, TV, Muttering,
     MaleSufferInHospital, Gyro, GyroStart, BattleStreet, LadderBackground, LadderLightning,
     LadderPlatformStart, LadderPlatformStop, RocketLauncherHit, BoxIdle, BoxSingle, BoxDouble, BoxTripple,
     Quartz, PopCorn, Toltarra, Krelling, CatSleep01, CatSleep01Rare, CatSleep02Rare, CatSleep03Rare,
     CatScare, HamsterIdle, HamsterIdleRare, HamsterOnTap, CatVanish, HamsterRun, JungleBackground,
     ChestStart, ChestStop, ChestRoulette, FemaleSufferInHospital, FemaleLounge)

ENUM(MusicKey, None, InGame, Battle, Desert, London, Mexico, NewYork, Paris, Tokyo, Ladder, Jungle,
     LadderXmass, LadderSpringFestival, InGameXmass)
ENUM(MusicClipKey, None, MilitaryBaseIndoor, MilitaryBaseOutdoor, MilitaryBaseIndoorXmass,
     MilitaryBaseOutdoorXmass)
ENUM(Bus, None, UI, WEAPONS, AMBIENT, CommandCenter, Gym, Hospital, Lounge, TrainingField, FocusTrooper)
ENUM(Cutscenes, Cutscene1, Cutscene2, CutsceneSpyResque, CutsceneHypnosys1, CutsceneHypnosys2, CutsceneFinal,
     CutsceneCommandoReturn, CutsceneOpening, None, CutsceneRavoltReveal)

using kestrova::BattleSfx;

// These functions return None if there is no sound.
BattleSfx GetWeaponAttackSFXByWeapon(const WeaponAttackInfo& attack, int shotsCount);
/// True if a burst has a single sound instead of one for each shot.
bool HasWeaponSingleAttackSfx(const WeaponAttackInfo& attack);
BattleSfx GetTargetHitSFXByWeapon(const WeaponAttackInfo& attack);
BattleSfx GetWeaponHitEffectSFX(WeaponName weapon);
UISfx GetSoldierVoiceKey(SoldierClass soldierClass);
UISfx GetCollectResourceSFXKey(ResourceType type);

MusicKey GetIngamePlaylistName();
MusicClipKey GetIndoorMusic();  // of the base
MusicKey GetMusicKeyByScene(SceneName scene);
MusicKey GetBattleIntroByScene(SceneName scene);  // throws ArgumentOutOfRangeError if it is no battle

}  // namespace kestrova::ui::AudioKeys

namespace kestrova {
namespace AudioKeys = ui::AudioKeys;
}  // namespace kestrova
