#pragma once

#include "foundation/game/player_records.h"
#include "networking/dto/account_dto.h"
#include "networking/dto/inbox_dto.h"

namespace kestrova::local_server {

/// The versions of the mission lists that the player's client has. A list is only sent if its version differs from the
/// client's.
struct MissionVersions {
    RECORD(MissionVersions)
    FIELD(std::int64_t, Campaign, -1)
    FIELD(std::int64_t, Farm, -1)
    FIELD(std::int64_t, Boss, -1)
    FIELD(std::int64_t, Ladder, -1)
    FIELD(std::int64_t, VipCampaign, -1)
    FIELD(std::int64_t, DailyBoss, -1)
};

/// What each class gains with a level, for each BaseParameter in its order. Speed is an exception: it doesn't change
/// with the level, so its whole value is stored.
using Growth = Dictionary<SoldierClass, std::vector<int>>;

/// Everything that the server knows about a player.
struct ServerProfile {
    RECORD(ServerProfile)
    FIELD(Ref<networking::PlayerDTO>, Player)  // as the client gets it, but with all mission lists
    FIELD(MissionVersions, Held)
    /// Version of the long lists, which are stored separately; 0: they are still in this record
    FIELD(int, ListsVersion)
    FIELD(int, Draws)           // counts random seeds and ids, so that each is new
    FIELD(int, HighestSoldId)   // new soldiers get higher ids: another device may still show the sold soldier
    FIELD(DateTime, SettledAt)  // when Settle last ran
    /// How far the player's time is ahead of the server's clock, if that was set back
    FIELD(TimeSpan, ClockAhead)
    FIELD(bool, HasNewOffers)
    FIELD(std::vector<Ref<networking::NotificationDTO>>, Inbox)
    FIELD(DateTime, InboxSeenAt)               // when the client last requested the messages
    FIELD(std::vector<BattleReport>, Reports)  // battle reports, the newest first
    FIELD(int, SeenReports)
    FIELD(int, CampaignVersion)  // version of the campaign's config from which the missions were made
    /// When the player's current campaign mission opened. Long absences move it to a later time, and defeats on the first
    /// day to an earlier one.
    FIELD(DateTime, MissionOpenedAt)
    /// Only read from profiles of earlier versions, which have no MissionOpenedAt: MissionDamage is above 0 if the player
    /// has lost his current campaign mission, for the first time at MissionLostAt.
    FIELD(double, MissionDamage)
    FIELD(DateTime, MissionLostAt)
    FIELD(int, SupplyBatches)  // how often the supply runs were renewed
    FIELD(int, BossesFound)
    /// The player's rating when the list of bosses last changed; sets their level. -1: not stored yet
    FIELD(int, DailyBossRating, -1)
    FIELD(int, RivalsVersion)  // how often the rivals were renewed
    /// When the player replaced a rival by a new one, by the new rival's id
    FIELD((Dictionary<std::string, DateTime>), RerolledAt)
    FIELD((Dictionary<std::string, DateTime>), FriendsHelp)  // when each friend last helped in a battle
    FIELD(bool, KnowsWomen)  // women have come to the recruitment field before
    FIELD(int, TauntsCount)  // number of taunts after the player's battles, to choose the next one in turn
    FIELD(int, RelinksCount)
    FIELD((Dictionary<std::string, std::vector<std::string>>), SocialFriends)  // the friends' ids, by network
    FIELD(int, OffersMade)  // how often the player got new offers, to choose the next ones in turn
    FIELD((Dictionary<std::string, int>), SupplyPartsSent)
    FIELD(std::string, Language)
    FIELD(DateTime, TrackedAt)  // when play time was last counted, or the player logged in
    /// When the last VIP subscription ended; not set once the client knows it
    FIELD(DateTime, SubscriptionEndedAt)
    FIELD(local_server::Growth, Growth)  // the class values that the soldiers' parameters are based on
};

}  // namespace kestrova::local_server
