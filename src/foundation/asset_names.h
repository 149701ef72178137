#pragma once

// Names and values agreed with artists, the game server and outside tools. Don't change any of them, not even those
// that the game itself does not use. The speeds and projectiles of weapons here have no effect: the game reads them
// from assets/configuration/Weapons.json.

namespace kestrova::Constants {

/// Names of templates. {0} is a placeholder, which the caller fills.
namespace Prefabs {
inline constexpr const char* EFFECTS = "Effects/";
inline constexpr const char* SOLDIERS_WITH_WEAPON = "Soldiers/SoldiersWithWeapons/";
inline constexpr const char* ENEMIES = "Soldiers/Blanks/Enemies/";
inline constexpr const char* LEGENDARY_SOLDIERS = "Soldiers/Blanks/Legendary/";
inline constexpr const char* UNOCCUPIED_SOLDIER = "Soldiers/MilitaryBase/GenericMale/UnoccupiedSoldier";
inline constexpr const char* HOSPITAL_SOLDIER = "Soldiers/MilitaryBase/GenericMale/HospitalSoldier";
inline constexpr const char* TRAINING_SOLDIER = "Soldiers/MilitaryBase/GenericMale/TrainingSoldier";
inline constexpr const char* UNOCCUPIED_FEMALE_SOLDIER =
    "Soldiers/MilitaryBase/GenericFemale/UnoccupiedSoldier";
inline constexpr const char* HOSPITAL_FEMALE_SOLDIER = "Soldiers/MilitaryBase/GenericFemale/HospitalSoldier";
inline constexpr const char* TRAINING_FEMALE_SOLDIER = "Soldiers/MilitaryBase/GenericFemale/TrainingSoldier";
inline constexpr const char* UNOCCUPIED_LEGENDARY_SOLDIER_MASK =
    "Soldiers/MilitaryBase/Legendary/Unoccupied{0}";
inline constexpr const char* HOSPITAL_LEGENDARY_SOLDIER_MASK = "Soldiers/MilitaryBase/Legendary/Hospital{0}";
inline constexpr const char* TRAINING_LEGENDARY_SOLDIER_MASK = "Soldiers/MilitaryBase/Legendary/Training{0}";
inline constexpr const char* LEGENDARY_SOLDIER_MASK = "Soldiers/LegendaryAvatars/{0}";
inline constexpr const char* DEFAULT_SOLDIER_AVATAR = "SoldierWithRLDefault";
inline constexpr const char* SOLDIER_PVP_TEMPLATE = "Soldiers/Templates/PvpSoldierTemplate";
inline constexpr const char* SOLDIER_BATTLE_TEMPLATE = "Soldiers/Templates/BattleSoldierTemplate";
inline constexpr const char* NETWORK_ISSUES_NOTIFICATION = "UI/CustomNotificationWindow";
inline constexpr const char* SHOT_MISSED_EFFECT_NAME = "MissEffect";
inline constexpr const char* MULTIVWAVE_ENVIRONMENT_SEGMENTS_PATH = "Environment/Multiwave/";
inline constexpr const char* RAVOLT_BIKER = "Battle/RavoltOnBike";
}  // namespace Prefabs

/// Templates of projectiles and of the effects where they hit.
namespace Bullets {
inline constexpr const char* QUADROCOPTER_RESOURCE_FILE = "Battle/Quadrocopter";
inline constexpr const char* ROCKET_NAME = "Rocket";
inline constexpr const char* ROCKET2_NAME = "Rocket2";
inline constexpr const char* COMMON_BULLET_NAME = "BulletTrailWhite";
inline constexpr const char* HOLGARTH_BULLET_NAME = "HolgarthProjectile";
inline constexpr const char* GATLING_BULLET_NAME = "GatlingLaserProjectile";
inline constexpr const char* SNIPER_RIFLE_BULLET_NAME = "BulletTrailBrown";
inline constexpr const char* LASER_RIFLE_BULLET_NAME = "BulletTrailBlue";
inline constexpr const char* AUTOMATIC_WEAPON_BULLET_NAME = "BulletTrailOrange";
inline constexpr const char* SIGNAL_GUN_BULLET_NAME = "SignalGunRocket";
inline constexpr const char* NAPALM_LAUNCHER_BULLET_NAME = "NapalmGrenade";
inline constexpr const char* SHOCKING_LAUNCHER_BULLET_NAME = "ShockingLauncherGrenade";
inline constexpr const char* HOOK_BULLET_NAME = "Hook";
inline constexpr const char* POISON_GRENADE_BULLET_NAME = "PoisonGrenade";
inline constexpr const char* MOLOTOV_COCKTAIL_BULLET_NAME = "MolotovCocktail";
inline constexpr const char* MP5_BULLET_NAME = "MP5Trail";
inline constexpr const char* DYNAMITE_BULLET_NAME = "Dynamite";
inline constexpr const char* NONE = "None";
inline constexpr const char* BULLET_MISS = "BulletMiss";
inline constexpr const char* ROCKET_HIT1 = "RocketHit1";
inline constexpr const char* ROCKET_HIT2 = "RocketHit2";
inline constexpr const char* ROCKET_HIT3 = "RocketHit3";
inline constexpr const char* ROCKET_MISS = "RocketMiss";
inline constexpr const char* ROCKET2_HIT1 = "RocketHit3";
inline constexpr const char* SIGNAL_ROCKET_HIT = "SignalRocketHit";
inline constexpr const char* NAPALM_LAUNCHER_HIT = "NapalmLaucherHit";
inline constexpr const char* SHOCKING_LAUNCHER_HIT = "ShockingLauncherHit";
inline constexpr const char* STUN_GRENADE_HIT = "StunGrenadeHit";
inline constexpr const char* FLASH_GRENADE_HIT = "FlashGrenadeHit";
inline constexpr const char* POISON_GRENADE_HIT = "PoisonGrenadeHit";
inline constexpr const char* HOLY_GRENADE_HIT = "HolyGrenadeHit";
inline constexpr const char* HEALING_GRENADE_HIT = "HealingGrenadeHit";
inline constexpr const char* MOLOTOV_COCKTAIL_HIT = "MolotovCocktailHit";
inline constexpr const char* MAGNUM2_HIT = "Magnum2Hit";
inline constexpr const char* VACUUM_GRENADE_HIT = "VacuumGrenadeHit";
}  // namespace Bullets

namespace Sprites {
inline constexpr const char* CASH_ICON = "IconVirtualMoney";
inline constexpr const char* GOLD_ICON = "IconRealMoney";
inline constexpr const char* STAR_ICON = "IconStar";
inline constexpr const char* SOLDIER_EXPERIENCE_ICON = "IconSoldierExperience";
inline constexpr const char* ICON_MINUS = "IconMinus";
inline constexpr const char* ICON_PLUS = "IconPlus";
inline constexpr const char* POPUP_ALERT_ICON = "AlertPopupSign";
inline constexpr const char* POPUP_RANK_ICON = "IconLevel";
inline constexpr const char* RELOAD_ICON = "IconReload";
inline constexpr const char* ICON_TRAIN = "IconTrain";
inline constexpr const char* VIP_ICON = "CategoryIcon3";
inline constexpr const char* ATTACK_SOLDIER_PARAMETER = "IconAttackSmall";
inline constexpr const char* DEFENCE_SOLDIER_PARAMETER = "IconDefenceSmall";
inline constexpr const char* ACCURACY_SOLDIER_PARAMETER = "IconAccuracySmall";
inline constexpr const char* HEALTH_SOLDIER_PARAMETER = "IconHealthSmall";
inline constexpr const char* SPEED_SOLDIER_PARAMETER = "IconSpeedSmall";
inline constexpr const char* GREEN_SKILL_BACKGROUND = "Green";
inline constexpr const char* YELLOW_SKILL_BACKGROUND = "Yellow";
inline constexpr const char* ORANGE_SKILL_BACKGROUND = "Orange";
inline constexpr const char* PURPLE_SKILL_BACKGROUND = "Purple";
inline constexpr const char* SCARLET_SKILL_BACKGROUND = "Scarlet";
inline constexpr const char* VIP_CAMPAIGN_STAGE_REWARD_SMALL = "SmallChest";
inline constexpr const char* VIP_CAMPAIGN_STAGE_REWARD_MEDIUM = "MediumChest";
inline constexpr const char* VIP_CAMPAIGN_STAGE_REWARD_LARGE_1 = "LargeChest1";
inline constexpr const char* VIP_CAMPAIGN_STAGE_REWARD_LARGE_2 = "LargeChest2";
inline constexpr const char* VIP_CAMPAIGN_STAGE_REWARD_LARGE_3 = "LargeChest3";
inline constexpr const char* VIP_CAMPAIGN_STAGE_REWARD_LARGE_4 = "LargeChest4";
inline constexpr const char* MULTIPLIER_MISSION_REWARD_BENEFIT = "IconMultiplierMissionRewardProfit";
inline constexpr const char* MULTIPLIER_BASE_DEFENSE_BENEFIT = "IconBattleReports";
inline constexpr const char* MULTIPLIER_GOLD_PURCHASE_BENEFIT = "PileOfCoins";
inline constexpr const char* MULTIPLIER_SOCIAL_AND_ADS_BENEFIT = "SocialAndAds";
inline constexpr const char* STARS_BENEFIT = "StarsBag";
inline constexpr const char* COINS_BENEFIT = "PileOfCoins";
inline constexpr const char* CASH_BENEFIT = "Salary";
inline constexpr const char* SKILLS_BENEFIT = "SocialAndAds";
inline constexpr const char* VIP_BENEFIT = "DailyVipIcon";
inline constexpr const char* STARS_CASH_BENEFIT = "IconStarsCash";
inline constexpr const char* STARS_CASH_GOLD_BENEFIT = "IconStarsCashGold";
inline constexpr const char* EXPERIENCE_BENEFIT = "IconExperienceBenefit";
inline constexpr const char* EXPERIENCE_CASH_BENEFIT = "IconExperienceCashBenefit";
inline constexpr const char* EXPERIENCE_STARS_CASH_BENEFIT = "IconExperienceStarsCashBenefit";
inline constexpr const char* EXPERIENCE_STARS_CASH_GOLD_BENEFIT = "IconExperienceStarsCashGoldBenefit";
inline constexpr const char* SOLDIER_INFO_GREEN_BACKGROUND = "GreenSoldierParameterScreenNameBackground";
inline constexpr const char* SOLDIER_INFO_RED_BACKGROUND = "RedSoldierParameterScreenNameBackground";
inline constexpr const char* SOLDIER_INFO_PURPLE_BACKGROUND = "PurpleSoldierParameterScreenNameBackground";
inline constexpr const char* SOLDIER_INFO_ORANGE_BACKGROUND = "OrangeSoldierParameterScreenNameBackground";
inline constexpr const char* SOLDIER_INFO_YELLOW_BACKGROUND = "YellowSoldierParameterScreenNameBackground";
inline constexpr const char* SOLDIER_INFO_DEFAULT_BACKGROUND = "GreenSoldierParameterScreenNameBackground";
inline constexpr const char* GRADE_ICON_NAME_PREFIX = "GradeIconLevel";
inline constexpr const char* OFFER_RESOURCES_ICON_NAME = "offerBannerResources";
inline constexpr const char* OFFER_CONTENT_KETTOW_ICON_NAME = "offerBannerKettow";
inline constexpr const char* OFFER_CONTENT_FENWILD_ICON_NAME = "offerBannerFenwild";
inline constexpr const char* OFFER_CONTENT_TORMAGEN_ICON_NAME = "offerBannerTormagen";
inline constexpr const char* OFFER_CONTENT_DOVRAN_ICON_NAME = "offerBannerDovran";
inline constexpr const char* OFFER_CONTENT_BRUMHAL_ICON_NAME = "offerBannerBrumhal";
inline constexpr const char* OFFER_CONTENT_LURCET_ICON_NAME = "offerBannerLurcet";
inline constexpr const char* OFFER_CONTENT_TORMAGEN_FENWILD_KETTOW_ICON_NAME =
    "offerBannerTormagenFenwildKettow";
inline constexpr const char* OFFER_CONTENT_BRUMHAL_LURCET_DOVRAN_ICON_NAME = "offerBannerBrumhalLurcetDovran";
inline constexpr const char* OFFER_CONTENT_ALL_STARS = "offerBannerAllStars";
inline constexpr const char* OFFER_CONTENT_SKARN_ICON_NAME = "offerBannerSkarn";
inline constexpr const char* OFFER_CONTENT_QUARRIN_ICON_NAME = "offerBannerQuarrin";
inline constexpr const char* OFFER_CONTENT_WENDRO_ICON_NAME = "offerBannerWendro";
inline constexpr const char* OFFER_CONTENT_ORRICK_ICON_NAME = "offerBannerOrrick";
inline constexpr const char* OFFER_CONTENT_PELLOCK_ICON_NAME = "offerBannerPellock";
inline constexpr const char* OFFER_CONTENT_VAYLO_ICON_NAME = "offerBannerVaylo";
inline constexpr const char* OFFER_CONTENT_SELVANE_ICON_NAME = "offerBannerSelvane";
inline constexpr const char* OFFER_CONTENT_JULY4TH = "offerBannerJuly4th";
inline constexpr const char* OFFER_CONTENT_AQUENNE = "offerBannerAquenne";
inline constexpr const char* OFFER_CONTENT_IRONVELL = "offerBannerIronvell";
inline constexpr const char* OFFER_CONTENT_PLAGUE_DOCTOR = "offerBannerPlagueDoctor";
}  // namespace Sprites

/// Templates of the objects that stand in the base for each level of an improvement.
namespace LightWeightObjects {
// {0} is the level.
inline constexpr const char* AIRSTRIKE_RADAR_LVL = "MilitaryBase/Improvements/Airstrike/AirstrikeRadar{0:00}";
inline constexpr const char* ARSENAL_LVL = "MilitaryBase/Improvements/Arsenal/Arsenal_{0:00}";
inline constexpr const char* STRONG_BOX_LVL = "MilitaryBase/Improvements/StrongBox/Money_{0:00}";
inline constexpr const char* TRAINER_SPACE_BARBELL = "MilitaryBase/Improvements/TrainingSpace/TrainerBarbell";
inline constexpr const char* TRAINER_SPACE_PUNCHBALL =
    "MilitaryBase/Improvements/TrainingSpace/TrainerPunchball";
inline constexpr const char* TRAINER_SPACE_POWER_STATION =
    "MilitaryBase/Improvements/TrainingSpace/TrainerPowerStation";
inline constexpr const char* TRAINER_SPACE_RACETRACK =
    "MilitaryBase/Improvements/TrainingSpace/TrainerRacetrack";
inline constexpr const char* ARSENAL_LVL_0 = "MilitaryBase/Improvements/Arsenal/Arsenal_00_Free";
inline constexpr const char* ARSENAL_EXTRA_SLOTS = "MilitaryBase/Improvements/Arsenal/ArsenalExtraSlots";
inline constexpr const char* COMMAND_CENTER_DESK_01 = "MilitaryBase/Environment/CommandCenterDesk_01";
inline constexpr const char* WORKBENCH = "MilitaryBase/Environment/Workbench";
inline constexpr const char* HOSPITAL_AID_KIT = "MilitaryBase/Improvements/Hospital/HospitalAidKit";
inline constexpr const char* HOSPITAL_TABLE_JUNK = "MilitaryBase/Improvements/Hospital/HospitalTableJunk";
inline constexpr const char* HOSPITAL_WHEELCHAIR = "MilitaryBase/Improvements/Hospital/HospitalWheelchair";
inline constexpr const char* HOSPITAL_SKELETON = "MilitaryBase/Improvements/Hospital/HospitalSkeleton";
inline constexpr const char* HOSPITAL_DENTIST_CHAIR_01 =
    "MilitaryBase/Improvements/Hospital/HospitalDentistChair_01";
inline constexpr const char* HOSPITAL_DENTIST_CHAIR_02 =
    "MilitaryBase/Improvements/Hospital/HospitalDentistChair_02";
inline constexpr const char* HOSPITAL_AQUARIUM_01 = "MilitaryBase/Improvements/Hospital/HospitalAquarium01";
inline constexpr const char* HOSPITAL_AQUARIUM_02 = "MilitaryBase/Improvements/Hospital/HospitalAquarium02";
inline constexpr const char* HOSPITAL_REANIMATION_UNIT_1 =
    "MilitaryBase/Improvements/Hospital/HospitalReanimationUnit1";
inline constexpr const char* HOSPITAL_REANIMATION_UNIT_2 =
    "MilitaryBase/Improvements/Hospital/HospitalReanimationUnit2";
inline constexpr const char* HOSPITAL_REANIMATION_UNIT_3 =
    "MilitaryBase/Improvements/Hospital/HospitalReanimationUnit3";
inline constexpr const char* HOSPITAL_QUARTZ = "MilitaryBase/Improvements/Hospital/HospitalQuartz";
inline constexpr const char* HOSPITAL_CAT = "MilitaryBase/Improvements/Hospital/HospitalCat";
inline constexpr const char* HOSPITAL_JENGA_TABLE = "MilitaryBase/Improvements/Hospital/HospitalJengaTable";
inline constexpr const char* HOSPITAL_JENGA_CHAIR = "MilitaryBase/Improvements/Hospital/HospitalJengaChair";
inline constexpr const char* HOSPITAL_JENGA_CABINET =
    "MilitaryBase/Improvements/Hospital/HospitalJengaCabinet";
inline constexpr const char* HOSPITAL_DEFAULT_FURNITURE =
    "MilitaryBase/Improvements/Hospital/HospitalDefaultFurniture";
inline constexpr const char* HOSPITAL_LAB = "MilitaryBase/Improvements/Hospital/HospitalLaboratory";
inline constexpr const char* LIVING_SPACE_DOCUMENTS =
    "MilitaryBase/Improvements/LivingSpace/LivingSpaceDocuments";
inline constexpr const char* LIVING_SPACE_SOFA = "MilitaryBase/Improvements/LivingSpace/LivingSpaceSofa";
inline constexpr const char* LIVING_SPACE_TV_01 = "MilitaryBase/Improvements/LivingSpace/LivingSpaceTV_01";
inline constexpr const char* LIVING_SPACE_TV_02 = "MilitaryBase/Improvements/LivingSpace/LivingSpaceTV_02";
inline constexpr const char* LIVING_SPACE_COOKER_01 =
    "MilitaryBase/Improvements/LivingSpace/LivingSpaceCooker_01";
inline constexpr const char* LIVING_SPACE_COOKER_02 =
    "MilitaryBase/Improvements/LivingSpace/LivingSpaceCooker_02";
inline constexpr const char* LIVING_SPACE_DDR = "MilitaryBase/Improvements/LivingSpace/LivingSpaceDDR";
inline constexpr const char* LIVING_SPACE_POP_CORN =
    "MilitaryBase/Improvements/LivingSpace/LivingSpacePopCorn";
inline constexpr const char* LIVING_SPACE_TOLTARRA =
    "MilitaryBase/Improvements/LivingSpace/LivingSpaceToltarra";
inline constexpr const char* LIVING_SPACE_HAMSTER =
    "MilitaryBase/Improvements/LivingSpace/LivingSpaceHamster";
inline constexpr const char* LIVING_SPACE_FRIDGE_01 =
    "MilitaryBase/Improvements/LivingSpace/LivingSpaceFridge01";
inline constexpr const char* LIVING_SPACE_FRIDGE_02 =
    "MilitaryBase/Improvements/LivingSpace/LivingSpaceFridge02";
inline constexpr const char* LIVING_SPACE_COFFEE_MACHINE =
    "MilitaryBase/Improvements/LivingSpace/LivingSpaceCoffeeMachine";
inline constexpr const char* TRAINER_VIP = "MilitaryBase/Vip/TrainerVIP";
inline constexpr const char* TRINING_SPACE_MATS = "MilitaryBase/Vip/TrainingSpaceMats";
inline constexpr const char* VIP_RECRUIT_FIELD_FLAG = "MilitaryBase/Vip/VipRecruitFieldFlag";
}  // namespace LightWeightObjects

/// Names for the parts of a soldier's look.
namespace SoldierGenome {
inline constexpr const char* FACES_TEXTURES_FOLDER_MASK = "Soldiers/SoldierGenom/Faces/{0}";
inline constexpr const char* SCARS_TEXTURES_FOLDER_MASK = "Soldiers/SoldierGenom/Scars/{0}Scars.tga";
inline constexpr const char* SCARS_FEMALE_TEXTURE = "Soldiers/SoldierGenom/Scars/GirlScars.tga";
inline constexpr const char* HATS_FOLDER_MASK = "Soldiers/SoldierGenom/Hats/Hat{0}{1}";
inline constexpr const char* HAT_NAME_PREFIX = "Hat";
inline constexpr float X_FACE_TEXTURE_OFFSET_STEP = 0.25f;
inline constexpr float Y_FACE_TEXTURE_OFFSET_STEP = -0.5f;
inline constexpr float X_SCARS_TEXTURE_OFFSET_STEP = 0.25f;
inline constexpr float Y_SCARS_TEXTURE_OFFSET_STEP = -0.25f;
inline constexpr int NO_HAT_SOLDIER_ID = 0;
inline constexpr const char* LEGENDARY_SECOND_SET_SCARS = "LegendarySet2";
inline constexpr const char* MALE_GRADE_BODY_TEXTURES_FOLDER_MASK =
    "Soldiers/SoldierGenom/BodyGrade/Trooper_{0}grade_C.tga";
inline constexpr const char* FEMALE_GRADE_BODY_TEXTURES_FOLDER_MASK =
    "Soldiers/SoldierGenom/BodyGrade/Girl_Trooper_{0}grade_C.tga";
inline constexpr const char* FEMALE_FACE_TEXTURE_FORMAT = "{0}Girl";
inline constexpr int MALE_FACE_MATERIAL_INDEX = 1;
inline constexpr int FEMALE_FACE_MATERIAL_INDEX = 0;
inline constexpr int MALE_BODY_MATERIAL_INDEX = 0;
inline constexpr int FEMALE_BODY_MATERIAL_INDEX = 1;
}  // namespace SoldierGenome

/// Colours agreed with the server and outside tools. The game's screens take their colours from assets/theme.json.
namespace Colors {
inline constexpr const char* RED = "#FF0000";
inline constexpr const char* BLUE = "#21BEFF";
inline constexpr const char* GRAY = "#454545";
inline constexpr const char* GREEN = "#4B7500";
inline constexpr const char* GREEN_BUTTON = "#A5FF00";
inline constexpr const char* WHITE = "#FFFFFF";
inline constexpr const char* LIGHT_GREEN = "#00B30D";
inline constexpr const char* DARK_HAKKI = "#4A422B";
inline constexpr const char* YELLOW = "#FEBB00";
inline constexpr const char* ORANGE = "#FE8900";
inline constexpr const char* ORANGE_MAIN_BUTTON = "#FE6600";
inline constexpr const char* RED_MAIN_BUTTON = "#FE0000";
inline constexpr const char* SKILL_GREEN_LIGHT = "#7C954B";
inline constexpr const char* SKILL_YELLOW_LIGHT = "#FFF649";
inline constexpr const char* SKILL_ORANGE_LIGHT = "#FFA733";
inline constexpr const char* SKILL_PURPLE_LIGHT = "#BC6ACD";
inline constexpr const char* SKILL_SCARLET_LIGHT = "#C81A33";
inline constexpr const char* SKILL_GREEN_DARK = "#496218";
inline constexpr const char* SKILL_YELLOW_DARK = "#FDC416";
inline constexpr const char* SKILL_ORANGE_DARK = "#F77300";
inline constexpr const char* SKILL_PURPLE_DARK = "#89379A";
inline constexpr const char* SKILL_SCARLET_DARK = "#950032";
inline constexpr const char* SOLDIER_NAME_LEGENDARY = "#F59623";
inline constexpr const char* ADS_PRODUCT_PURPLE_LIGHT = "#783070";
inline constexpr const char* ADS_PRODUCT_PURPLE_DARK = "#582858";
inline constexpr const char* ADS_PRODUCT_GREEN_LIGHT = "#385122";
inline constexpr const char* ADS_PRODUCT_GREEN_DARK = "#30441F";
inline constexpr const char* ADS_PRODUCT_BLUE_LIGHT = "#0975AB";
inline constexpr const char* ADS_PRODUCT_BLUE_DARK = "#006192";
inline constexpr const char* ADS_PRODUCT_SCARLET_LIGHT = "#C81A31";
inline constexpr const char* ADS_PRODUCT_SCARLET_DARK = "#A31528";
inline constexpr const char* PRODUCT_ORANGE_LIGHT = "#FF4F00";
inline constexpr const char* PRODUCT_ORANGE_DARK = "#D04000";
inline constexpr const char* PRODUCT_GREEN_LIGHT = "#558B22";
inline constexpr const char* PRODUCT_GREEN_DARK = "#45711C";
inline constexpr const char* PRODUCT_BLUE_LIGHT = "#0EA1DF";
inline constexpr const char* PRODUCT_BLUE_DARK = "#0B83B6";
inline constexpr const char* PRODUCT_BROWN_LIGHT = "#FEAE30";
inline constexpr const char* PRODUCT_BROWN_DARK = "#CF8E27";
inline constexpr const char* PRODUCT_PINK_LIGHT = "#FF8E73";
inline constexpr const char* PRODUCT_PINK_DARK = "#EB5A3D";
inline constexpr const char* PRODUCT_GREEN = "#558B22";
inline constexpr const char* PRODUCT_BLUE = "#0EA1DF";
inline constexpr const char* PRODUCT_BROWN = "#FEAE30";
inline constexpr const char* PRODUCT_PINK = "#FE6E51";
inline constexpr const char* FREE_PRICE_BACKGROUND = "#72C22A";
inline constexpr const char* PRICE_BACKGROUND = "#857B5E";
}  // namespace Colors

/// Colours for parts of a text, as markup.
namespace ColorCodes {
inline constexpr const char* SKILL_ORANGE = "[ffbc00]";
inline constexpr const char* SKILL_PURPLE = "[BC6ACD]";
inline constexpr const char* SKILL_YELLOW = "[fff64a]";
inline constexpr const char* SKILL_SCARLET = "[950031]";
inline constexpr const char* SKILL_GREEN = "[00b40d]";
inline constexpr const char* WHITE = "[ffffff]";
inline constexpr const char* RED = "[ff0000]";
inline constexpr const char* PURPLE = "[bf5fff]";
inline constexpr const char* GRADE_RARE = "[ffbc00]";
inline constexpr const char* GRADE_EPIC = "[BC6ACD]";
inline constexpr const char* GRADE_UNCOMMON = "[fff64a]";
inline constexpr const char* GRADE_LEGENDARY = "[950031]";
inline constexpr const char* GRADE_COMMON = "[00b40d]";
}  // namespace ColorCodes

/// Times in seconds and lengths in scene units.
namespace Animation {
inline constexpr float HIDE_WEAPON_DURATION = 0.1f;
inline constexpr float MAX_STAND_UP_DELAY = 0.5f;
inline constexpr float INITIAL_HOLDSTATE_DELAY = 0.25f;
inline constexpr float DISTANCE_BETWEEN_VICTIM_AND_BUTCHER = 0.729f;
inline constexpr float RUN_SPEED = 3.0f;
inline constexpr float CRITICAL_SHOT_SLOW_MOTION_MIN_TIME_SCALE_MULTIPLIER = 0.2f;
inline constexpr float WALK_SPEED = 1.5f;
inline constexpr float SLOW_MOTION_CONST_TIME_PERIOD = 0.2f;
inline constexpr float SOLDIER_ROTATION_TIME = 0.5f;
inline constexpr float SLOW_MOTION_SLOWDOWN_PERIOD = 0.15f;
inline constexpr int NUMBER_OF_CELLS_TO_RUN = 2;
inline constexpr float SLOW_MOTION_SPEED_UP_PERIOD = 0.08f;
inline constexpr float SOLDIER_HAND_ATTACK_OFFSET = 0.8f;
inline constexpr float SKILL_DOORS_ANIMATION_TIME = 0.6f;
inline constexpr float SPAWN_DELAY = 0.5f;
inline constexpr float SOLDIER_THROW_TIME = 0.7f;
}  // namespace Animation

/// Times in seconds and speeds in scene units per second.
namespace WeaponProperties {
inline constexpr float ASSAULT_RIFLE_BURST_INTERVAL = 0.1f;
inline constexpr float MAGNUM2_BULLET_SPEED = 50.f;
inline constexpr float MACHINEGUN_BURST_INTERVAL = 0.08f;
inline constexpr float GRENADE_THROW_SPEED = 30.f;
inline constexpr float MAXIM_BURST_INTERVAL = 0.12f;
inline constexpr float STONE_THROW_SPEED = 30.f;
inline constexpr float MAGNUM2_BURST_INTERVAL = 0.32f;
inline constexpr float ROCKET_SPEED = 35.f;
inline constexpr float SHOTGUN_BURST_INTERVAL = 0.25f;
inline constexpr float ROCKET2_SPEED = 20.f;
inline constexpr float AIR_STRIKE_DELAY_BETWEEN_ROCKETS = 0.25f;
inline constexpr float LAUNCHER_BULLET_SPEED = 20.f;
inline constexpr float ROCKET_LAUNCHER_DELAY_BETWEEN_ROCKETS = 0.6f;
inline constexpr float SHOTGUN_BULLET_SPEED = 80.f;
inline constexpr float ROCKET2_FLIGHT_TIME = 0.8f;
inline constexpr int SHOTGUN_SHOT_BULLETS_DEFAULT_COUNT = 12;
inline constexpr float ASSAULT_RIFFLE_BULLET_SPEED = 90.f;
inline constexpr int SHOTGUN_SHOT_BULLETS_MIN_COUNT = 6;
inline constexpr float ASSAULT_RIFFLE_F2000_BULLET_SPEED = 30.f;
inline constexpr float PISTOL_BULLET_SPEED = 70.f;
}  // namespace WeaponProperties

namespace Tags {
inline constexpr const char* BATTLE_SOLDIER_TAG = "BattleSoldier";
inline constexpr const char* SOLDIER_EXTENSION_OBJECT = "SoldierExtensionObject";
}  // namespace Tags

}  // namespace kestrova::Constants
