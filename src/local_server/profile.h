#pragma once

#include "foundation/game/player_records.h"
#include "networking/dto/account_dto.h"
#include "networking/dto/inbox_dto.h"

namespace kestrova::local_server {

/// The versions of the mission lists that the player's client has. They are not sent again.
struct MissionVersions {
    RECORD(MissionVersions)
    FIELD(std::int64_t, Campaign, -1)
    FIELD(std::int64_t, Farm, -1)
    FIELD(std::int64_t, Boss, -1)
    FIELD(std::int64_t, Ladder, -1)
    FIELD(std::int64_t, VipCampaign, -1)
    FIELD(std::int64_t, DailyBoss, -1)
};

/// What soldiers gain with each level, but speed, which they have from the first; in the order of BaseParameter.
using Growth = Dictionary<SoldierClass, std::vector<int>>;

/// Everything that the server knows of a player.
struct ServerProfile {
    RECORD(ServerProfile)
    FIELD(Ref<networking::PlayerDTO>, Player)  // as his client sees him, with all mission lists
    FIELD(MissionVersions, Held)
    FIELD(int, ListsVersion)     // of the long lists, which are stored apart; 0: they are in here
    FIELD(int, Draws)            // so many times dice were thrown for him; the next ones follow from it
    FIELD(int, HighestSoldId)    // another device may still show this soldier: nobody else is called so
    FIELD(DateTime, SettledAt)   // up to then everything that takes time has happened
    FIELD(TimeSpan, ClockAhead)  // of the server's, which was set back since
    FIELD(bool, HasNewOffers)
    FIELD(std::vector<Ref<networking::NotificationDTO>>, Inbox)
    FIELD(std::vector<BattleReport>, Reports)  // the newest first
    FIELD(int, SeenReports)
    FIELD(int, CampaignVersion)     // of the document, from which its missions are
    FIELD(double, MissionDamage)    // the most that a lost battle has done to the campaign's enemies
    FIELD(DateTime, MissionLostAt)  // the first one; later by what was too long of an absence
    FIELD(int, BossesFound)
    FIELD(int, DailyBossRating, -1)  // the player's when he came; -1: an older server's boss
    FIELD(int, RivalsVersion)        // how often new ones came
    FIELD((Dictionary<std::string, DateTime>), RerolledAt)   // opponents who came in place of others
    FIELD((Dictionary<std::string, DateTime>), FriendsHelp)  // when each friend helped last
    FIELD(int, TauntsCount)  // so many times winners have mocked losers after his battles
    FIELD(int, RelinksCount)
    FIELD((Dictionary<std::string, std::vector<std::string>>), SocialFriends)  // their ids, by network
    FIELD(int, OffersMade)
    FIELD((Dictionary<std::string, int>), SupplyPartsSent)
    FIELD(std::string, Language)
    FIELD(DateTime, TrackedAt)            // up to then his play time is counted
    FIELD(DateTime, SubscriptionEndedAt)  // not set: his game has heard of it
    FIELD(local_server::Growth, Growth)   // by which his soldiers are as strong as they are
};

}  // namespace kestrova::local_server
