#pragma once

#include "foundation/game/player_records.h"
#include "networking/dto/account_dto.h"
#include "networking/dto/inbox_dto.h"

namespace kestrova::local_server {

/// The versions of the mission lists that the player's client has. A list is only sent if its version is another one.
struct MissionVersions {
    RECORD(MissionVersions)
    FIELD(std::int64_t, Campaign, -1)
    FIELD(std::int64_t, Farm, -1)
    FIELD(std::int64_t, Boss, -1)
    FIELD(std::int64_t, Ladder, -1)
    FIELD(std::int64_t, VipCampaign, -1)
    FIELD(std::int64_t, DailyBoss, -1)
};

/// What each class gains with a level, for each BaseParameter in its order. Speed is an exception: it is the constant
/// value of all levels.
using Growth = Dictionary<SoldierClass, std::vector<int>>;

/// Everything that the server knows about a player.
struct ServerProfile {
    RECORD(ServerProfile)
    FIELD(Ref<networking::PlayerDTO>, Player)  // as the client gets it, but with all mission lists
    FIELD(MissionVersions, Held)
    FIELD(int, ListsVersion)    // of the long lists that are stored apart; 0: they are part of this record
    FIELD(int, Draws)           // counts random seeds and ids, so that each is new
    FIELD(int, HighestSoldId)   // never given to a new soldier: another device may still show the sold one
    FIELD(DateTime, SettledAt)  // when Settle last ran
    /// How far the player's time is ahead of the server's clock, if that was set back
    FIELD(TimeSpan, ClockAhead)
    FIELD(bool, HasNewOffers)
    FIELD(std::vector<Ref<networking::NotificationDTO>>, Inbox)
    FIELD(std::vector<BattleReport>, Reports)  // battle reports, the newest first
    FIELD(int, SeenReports)
    FIELD(int, CampaignVersion)  // of the campaign's config from which the missions were made
    /// The largest share of the enemies' health that was lost in a failed campaign mission
    FIELD(double, MissionDamage)
    FIELD(DateTime, MissionLostAt)  // the mission's first defeat; moved later by long absences
    FIELD(int, BossesFound)
    FIELD(int, DailyBossRating, -1)  // the player's rating when the boss came; -1: an older server's boss
    FIELD(int, RivalsVersion)        // how often the rivals were renewed
    /// When a rival replaced another one, by the new one's id
    FIELD((Dictionary<std::string, DateTime>), RerolledAt)
    FIELD((Dictionary<std::string, DateTime>), FriendsHelp)  // when each friend last helped in a battle
    FIELD(int, TauntsCount)  // number of taunts after the player's battles, to choose the next one in turn
    FIELD(int, RelinksCount)
    FIELD((Dictionary<std::string, std::vector<std::string>>), SocialFriends)  // the friends' ids, by network
    FIELD(int, OffersMade)
    FIELD((Dictionary<std::string, int>), SupplyPartsSent)
    FIELD(std::string, Language)
    FIELD(DateTime, TrackedAt)            // when play time was last counted
    FIELD(DateTime, SubscriptionEndedAt)  // not set: the client knows about the end
    FIELD(local_server::Growth, Growth)   // the class values that the soldiers' parameters are based on
};

}  // namespace kestrova::local_server
