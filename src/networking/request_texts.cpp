#include "networking/request_texts.h"

#include <algorithm>

// Don't reword these lines, not even misspelt ones: support searches the logs for them.

namespace kestrova::networking {

namespace {

constexpr std::string_view armyAnswer = "Process ARMY operation response. Soldiers count: {0}; Money: {1}.";
constexpr std::string_view soldierAnswer = "Process SoldierOperation Operation response. Soldier {0}";
constexpr std::string_view trainAnswer = "Process Soldier Train Operation response. Soldier {0}";
constexpr std::string_view battleAnswer =
    "Process continue battle operation response. PlayerName: {0}; OpponentName: {1}; BattleResult: {2}.";
constexpr std::string_view adRewardAnswer =
    "Process REVEIVE ADS REWARD operation response. Money: {0}, SkillPoints: {1}, SoldierExperience: {2}.";
constexpr std::string_view buySkillAnswer =
    "Process BuySkillOperation operation response. Slot index: {0}, "
    "SkillPoints: {1}, SoldierExperience: {2}.";
constexpr std::string_view sellSkillAnswer =
    "Process SellSkillOperation operation response. Slot index: {0}, "
    "SkillPoints: {1}, SoldierExperience: {2}.";
constexpr std::string_view levelUpSkillAnswer =
    "Process LevelUpSkillOperation operation response. Slot index: "
    "{0}, SkillPoints: {1}, SoldierExperience: {2}.";
constexpr std::string_view evolveSkillAnswer =
    "Process SkillEvolutionOperation operation response. Slot index: "
    "{0}, SkillPoints: {1}, SoldierExperience: {2}.";

constexpr RequestTexts allTexts[] = {
    // the army
    {"/api/army/soldiers/{0}/sell", "Create DELETE SOLDIER operation. Soldier id: {0}", armyAnswer},
    {"/api/army/soldiers/{0}/levelup", "Create LEVEL UP SOLDIER operation. Soldier id: {0}", soldierAnswer},
    {"/api/army/soldiers/{0}/gradeup", "Create GRADE UP SOLDIER operation. Soldier id: {0}", soldierAnswer},
    {"/api/army/soldiers/{0}/gradeup/start", "Create START SOLDIER EVOLUTION operation. Soldier id: {0}",
     "Process EVOLUTION operation response."},
    {"/api/army/evolution/synchronize", "Create Synchronize Evolution operation.", armyAnswer},
    {"/api/army/evolution/complete", "Create Complete Evolution operation.", armyAnswer},
    {"/api/army/squad/synchronize", "Create SYNCHRONIZE SOLDIERS INDICES operation.", ""},
    {"/api/army/arsenal/slots/{0}/sellskill", "Create SELL ARSENAL SKILL operation. Skill slot id: {0}",
     sellSkillAnswer},
    {"/api/army/arsenal/slots/{0}/upskilllevel", "Create UPGRADE ARSENAL SKILL operation. Skill slot id: {0}",
     levelUpSkillAnswer},
    {"/api/army/arsenal/slots/{0}/gradeup", "Create ARSENAL SKILL EVOLUTION operation. Skill slot index: {0}",
     evolveSkillAnswer},
    {"/api/army/arsenal/slots/{0}/gradeup/start",
     "Create ARSENAL SKILL EVOLUTION START operation. Skill slot index: {0}", armyAnswer},
    {"/api/army/arsenal/slots/unlockextra", "Create UNLOCK ARSENAL EXTRA SLOTS operation.",
     "Process Unlock Arsenal Extra Slots operation response."},
    {"/api/army/arsenal/temporary/{0}/collect",
     "Create COLLECT ARSENAL TEMPORARY SKILL operation. Skill index: {0}",
     "Process COLLECT ARSENAL TEMPORARY SKILL operation response. Slot index: {0}."},
    {"/api/army/recruit/{0}", "Create CREATE SOLDIER operation. Soldier class: {0}",
     "Process CREATE SOLDIER operation response. SoldierId: {0}, Class: {1}; Money: {{{2},{3}}}."},

    // one soldier
    {"/api/soldiers/{0}/fighterstatus/{1}",
     "Create CHANGE SOLDIER FIGTHER STATUS operation to {1}. Soldier ID: {0}", ""},
    {"/api/soldiers/{0}/skills/synchronize", "Create SYNCHRONIZE  SKILL operation. Soldier ID: {0}", ""},
    {"/api/soldiers/{0}/training/start", "Create Soldier Training operation. Soldier ID: {0}", trainAnswer},
    {"/api/soldiers/{0}/training/free", "Create Free Soldier Training operation. Soldier ID: {0}",
     trainAnswer},
    {"/api/soldiers/{0}/training/complete", "Create Complete Soldier Training operation. Soldier ID: {0}",
     soldierAnswer},
    {"/api/soldiers/{0}/training/synchronize",
     "Create Synchronize Soldier Training operation. Soldier ID: {0}", soldierAnswer},
    {"/api/soldiers/{0}/training/reset", "Create Reset Soldier Training operation. Soldier ID: {0}",
     "Process RESET SOLDIER TRAINING operation response. Soldier {0}"},
    {"/api/soldiers/{0}/healing/complete", "Create Complete Soldier Healing operation. Soldier ID: {0}",
     soldierAnswer},
    {"/api/soldiers/{0}/healing/synchronize", "Create Synchronize Soldier Healing operation. Soldier ID: {0}",
     soldierAnswer},
    {"/api/soldiers/{0}/slots/{1}/buyskill",
     "Create BUY SOLDIER's SKILL operation. Soldier ID: {0}; slot index: {1}", buySkillAnswer},
    {"/api/soldiers/{0}/slots/{1}/sellskill",
     "Create SELL SOLDIER's SKILL operation. Soldier ID: {0}; slot index: {1}", sellSkillAnswer},
    {"/api/soldiers/{0}/slots/{1}/upskilllevel",
     "Create LEVEL UP SOLDIER's SKILL operation. Soldier ID: {0}; slot index: {1}", levelUpSkillAnswer},
    {"/api/soldiers/{0}/slots/{1}/gradeup",
     "Create SOLDIER's SKILL EVOLUTION operation. Soldier ID: {0}; slot index: {1}", evolveSkillAnswer},
    {"/api/soldiers/{0}/slots/{1}/gradeup/start",
     "Create SOLDIER's SKILL EVOLUTION operation. Soldier ID: {0}; slot index: {1}", armyAnswer},

    // the base
    {"/api/players/improvements/{0}/upgrade",
     "Create UPGRADE ROOM IMPROVEMENT operation. Improvement ID: {0}",
     "Process UPGRADE ROOM IMPROVEMENT operation response"},
    {"/api/players/strongbox/clean", "Create CLEAN STRONG BOX operation.", ""},
    {"/api/players/rookies/generate/{0}", "Create Generate Rookies operation.",
     "Process Generate Rookies Operation response. Number of rookies {0}"},
    {"/api/players/recruitingField/synchronize", "Create Synchronize Rookies operation.",
     "Process Synchronize Rookies Operation response. Number of rookies {0}"},

    // the player
    {"/api/players/validatename", "Create VALIDATE NAME operation. Name to check: {0}",
     "Process VALIDATE NAME operation response. Result name: {0}."},
    {"/api/players/rename", "Create CHANGE NAME operation. New name: {0}",
     "Process CHANGE NAME operation response. Result name: {0}."},
    {"/api/players/setlanguage/{0}", "Create CHANGE GAME LANGUAGE operation. New language: {0}",
     "Process new game language operation response."},
    {"/api/players/acceptgdpr", "Create ACCEPT GDPR operation.", "Process ACCEPT GDPR operation response."},
    {"/api/players/reset", "Create RESET GAME PROGRESS operation.",
     "Process RESET GAME PROGRESS operation response."},
    {"/api/players/resetProposal/decline", "Create DECLINE GAME PROGRESS RESET operation.",
     "Process DECLINE GAME PROGRESS RESET operation response."},
    {"/api/players/tutorial/updateprogress/{0}",
     "Create Update Tutorial Progress operation. Completed part is {0}",
     "Process UPDATE TUTORIAL PROGRESS operation response."},
    {"/api/players/contexttutorial/updateprogress/{0}",
     "Create Update Context Tutorial Progress operation. Completed part is {0}",
     "Process UPDATE CONTEXT TUTORIAL PROGRESS operation response."},
    {"/api/players/vipsubscription/synchronize", "Create Synchronize VIP Subscription operation.",
     "Process SYNCHRONIZE VIP SUBSCRIPTION operation response."},
    {"/api/leaderboards/get", "Create GET LEADERBOARDS operation.",
     "Process GET LEADERBOARDS operation response."},
    {"/api/notifications/inbox", "Create GET INBOX MESSAGES operation.",
     "Process GetInboxMessagesOperation response."},
    {"/api/notifications/{0}/collect", "Create CollectInboxNotification operation.", ""},
    {"/api/notifications/collectAll", "Create CollectAllInboxNotifications operation.",
     "Process CollectAllNotificationRewardsOperation response."},

    // the shop, chests and what is given for adverts and time
    {"/api/shop/buy/vipsubscription/{0}",
     "Create a network operation for activate VIP subscription with id {0}.",
     "Process ADD VIP SUBSCRIPTION operation response."},
    {"/api/shop/offers/synchronize", "Create SYNCHRONIZE OFFER PROGRESS operation",
     "Process Synchronize Offers Operation response. Number of offers {0}"},
    {"/api/shop/purchase", "Create a network operation for CONFIRM TRANSACTION",
     // Don't log the receipt, because other people could use it
     "Process CONFIRM TRANSACTION operation response. "},
    {"/api/shop/buy/resource/{0}/{1}", "Create BUY RESOURCE operation. Buy {1} of {0}.",
     "Process PLAYER BUY RESOURCE operation response. Money: {0}, SkillPoints: {1}, SoldierExperience: {2}."},
    {"/api/shop/buy/resource/product/{0}", "Create BUY RESOURCE PRODUCT with id {0} operation",
     "Process BUY RESOURCE PRODUCT operation response. Balance: {0}, Skill Points: {1}, SoldierExperience: "
     "{2}"},
    {"/api/chests/supply/{0}", "Create SUPPLY CHEST operation with ID:{0}", ""},
    {"/api/chests/open/{0}", "Create OPEN Chest operation. Opens chest with quality {0}.",
     "Process OPEN CHEST operation response."},
    {"/api/ads/reward/train/{0}/{1}", "Create RECEIVE ADS REWARD operation.", adRewardAnswer},
    {"/api/ads/reward/heal/{0}/{1}", "Create RECEIVE ADS REWARD operation.", adRewardAnswer},
    {"/api/ads/reward/generaterookies/{0}", "Create RECEIVE ADS REWARD operation.", adRewardAnswer},
    {"/api/ads/reward/vipsubscription/{0}", "Create RECEIVE ADS VIP SUBSCRIPTION REWARD operation.",
     adRewardAnswer},
    {"/api/ads/reward/{0}/{1}/{2}", "Create RECEIVE ADS RESOURCE REWARD operation.", adRewardAnswer},
    {"/api/ads/reward/battleconsumable/{0}/{1}", "Create RECEIVE ADS BATTLE CONSUMABLE REWARD operation.",
     adRewardAnswer},
    {"/api/ads/reward/battlebonus/{0}", "Create RECEIVE ADS REWARD operation.", adRewardAnswer},
    {"/api/ads/reward/gradeupsoldier/{0}", "Create RECEIVE ADS REWARD operation.", adRewardAnswer},
    {"/api/ads/reward/gradeupskill/{0}", "Create RECEIVE ADS REWARD operation.", adRewardAnswer},
    {"/api/ingameTime/track", "Create track ingame time operation.",
     "Process Track Ingame Time Progress Operation response. Overall time {0}"},
    {"/api/ingameTime/synchronize", "Create synchronize ingame time progress operation.",
     "Process Synchronize Ingame Time Progress Operation response. Overall time {0}"},
    {"/api/ingameTime/rewards/{0}/collect", "Create collect ingame time reward operation.", ""},

    // missions
    {"/api/battles/campaign/initiate", "Create Initiate Campaign Mission.",
     "Process Initiate Campaign Mission operation response."},
    {"/api/battles/campaign/continue", "Create Continue Campaign Mission.", battleAnswer},
    {"/api/battles/campaign/stagereward/collect", "Create COLLECT CAMPAIGN STAGE REWARD operation.", ""},
    {"/api/battles/farm/initiate/{0}", "Create Initiate Farm Mission.",
     "Process Initiate Farm Mission operation response."},
    {"/api/battles/farm/continue", "Create Continue Farm Mission.", battleAnswer},
    {"/api/players/farm/synchronize/{0}",
     "Create a network operation for Synchronize Farm Missions. ConfigVersion: {0}.",
     "Process Synchronize Farm Missions operation response. Version {0}, Has missions {1}. Time remaining "
     "{2}."},
    {"/api/battles/boss/initiate/{0}", "Create Initiate Boss Mission.",
     "Process Initiate Boss Mission operation response."},
    {"/api/battles/boss/continue", "Create Continue Boss Mission.", battleAnswer},
    {"/api/battles/dailyBoss/{0}/stage/{1}/initiate", "Create Initiate Daily Boss Mission.", ""},
    {"/api/battles/dailyBoss/continue", "Create Continue Daily Boss Mission.", battleAnswer},
    {"/api/players/dailyBoss/synchronize/{0}",
     "Create a network operation for Synchronize Daily Boss Missions. ConfigVersion: {0}.",
     "Process Synchronize Daily Boss Missions operation response. Version {0}, Has missions {1}, has active "
     "daily boss opponents {2}, has next daily boss opponents {3}, has daily boss results {4}."},
    {"/api/battles/ladder/initiate/{0}", "Creating operation for Initiate Ladder Mission with id: {0}",
     "Process Initiate Ladder Mission operation response."},
    {"/api/battles/ladder/continue", "Create Continue Ladder Mission operation.", battleAnswer},
    {"/api/leaderboards/ladder/{0}", "Creating operation for loading leaderboard for ladder with id = {0}...",
     "Process GET LADDER LEADERBOARDS operation response."},
    {"/api/battles/vipcampaign/initiate/{0}", "Create initiate VIP campaign mission. Mission id {0}.",
     "Process Initiate VIP Campaign Mission operation response."},
    {"/api/battles/vipcampaign/continue", "Create continue VIP campaign mission.", battleAnswer},
    {"/api/battles/vipcampaign/{0}/collect/{1}",
     "Create collect VIP campaign stage reward operation. VIP Campaign Id {0}, Stage id {1}.",
     "Process collect vip campaign stage reward operation response."},

    // battles with other players
    {"/api/players/opponents", "Create GET BATTLE OPPONENT operation.",
     "Process GET OPPONENTS operation response. Count {0}"},
    {"/api/players/opponent/reroll/{0}", "Create REROLL BATTLE OPPONENT operation.",
     "Process REROLL RAID OPPONENT operation response."},
    {"/api/players/opponent/{0}", "Create request to TAKE SINGLE OPPONENT with id {0}",
     "Process GET SINGLE OPPONENT operation response. Opponent army name {0}"},
    {"/api/battles/battle/initiate/{0}/{1}", "Create INITIATE BATTLE with the opponent id {0}. Location {1}",
     ""},
    {"/api/battles/battle/continue", "Create CONTINUE BATTLE operation", battleAnswer},
    {"/api/battles/revenge/initiate/{0}", "Create INITIATE REVENGE operation. Battle ID: {0}", ""},
    {"/api/battles/revenge/continue", "Create CONTINUE REVENGE operation", battleAnswer},
    {"/api/notifications/battleReports", "Create GET BATTLES' REPORTS operation",
     "Process GET BATTLES' REPORTS operation response. Battles Count {0}."},
    {"/api/battles/replay/{0}", "Create REPLAY BATTLE UP operation. Battle ID: {0}",
     "Process REPLAY BATTLE operation response. PlayerName: {0}; OpponentName: {1}; BattleResult: {2}."},
    {"/api/battles/defensereward/collect/{0}", "Create CollectDefenseReward operation.",
     "Process CollectDefenseRewardOperation response."},

    // in a battle
    {"/api/battles/leave", "Create LEAVE BATTLE operation", "Process leave battle operation response."},
    {"/api/battles/soldier/{0}/heal", "Create heal battle soldier operation. Params: soldierId: {0}",
     "Process Heal Battle Soldier operation response."},
    {"/api/battles/soldier/{0}/resurrect", "Create reanimate operation. Params: soldierId: {0}",
     "Process REANIMATE BATTLE SOLDIER operation response."},
    {"/api/battles/target/{0}/airstrike", "Create set air strike operation, target: {0}",
     "Process Set air strike response."},
    {"/api/battles/airstrike/reset", "Create reset air strike operation.",
     "Process Reset air strike operation response."},
    {"/api/battles/airstrike/refill", "Create refill air strikes operation, target. ",
     "Process refill player's air strikes operation."},
    {"/api/battles/healings/refill", "Create refill healings operation, target. ",
     "Process refill player's healings operation."},
    {"/api/battles/resurrections/refill", "Create refill reanimations operation, target. ",
     "Process REFILL PLAYER'S REANIMATIONS operation."},

    // friends
    {"/api/social/friends/stats", "Create Get Friends stats operation.",
     "Process GET FRIENDS STATS operation response."},
    {"/api/social/friends/{0}", "Create Get friend army operation. Friend game ID: {0}", "Get friend army"},
    {"/api/battles/friends/soldiershelp?requiredConnections={0}",
     "Create Get friends soldiers help operation. Required social connection names: {0}",
     "Process FRIENDS HELP operation response."},
    {"/api/battles/friends/soldierhelp/{0}/{1}",
     "Create a Use Friend Soldier Help operation. Friend Id: {0}, Soldier Id: {1}",
     "Process Get friends help operation response."},
    {"/api/social/joinVkGroup/{0}", "Create JOIN VK GROUP operation. Group id: {0}",
     "Process Join Group operation response."},
    {"/api/social/joinFacebookGroup/{0}", "Create JOIN Facebook GROUP operation. Group id: {0}",
     "Process Join Group operation response."},
    {"/api/tests/battle/random", "", "Process simulate random battle."},
};

}  // namespace

const RequestTexts* FindRequestTexts(std::string_view pattern) {
    const auto* texts = std::ranges::find(allTexts, pattern, &RequestTexts::Pattern);
    return texts == std::end(allTexts) ? nullptr : texts;
}

}  // namespace kestrova::networking
