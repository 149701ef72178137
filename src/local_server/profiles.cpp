#include "local_server/profiles.h"

#include "foundation/json/json.h"
#include "foundation/json/register_record.h"
#include "local_server/store.h"

namespace kestrova::local_server {

REGISTER_RECORD(MissionLists)

using namespace networking;

namespace {

constexpr const char* cardsName = "Cards";
constexpr const char* missionsName = "Missions";

/// Replaces lost mission lists by empty ones, so that the rest of the profile stays usable. Settle fills them again.
void ReplaceLostMissions(ServerProfile& profile) {
    PlayerDTO& player = *profile.Player;
    // Version 0 makes RenewCampaign create the missions again.
    if (!player.CampaignProgress->Missions) profile.CampaignVersion = 0;
    const auto replace = [](auto& progress) {
        if (!progress.Missions) progress.Missions.emplace();
    };
    replace(*player.CampaignProgress);
    replace(*player.FarmProgress);
    replace(*player.BossProgress);
    replace(*player.DailyBossProgress);
    replace(*player.LadderProgress);
}

/// Exchanges the player's long lists with `lists`: takes them out of the player's data, or puts them back.
void SwapLongLists(PlayerDTO& player, LongLists& lists) {
    std::swap(player.Arsenal->OccupiedSlots, lists.Cards);
    std::swap(player.CampaignProgress->Missions, lists.Missions.Campaign);
    std::swap(player.FarmProgress->Missions, lists.Missions.Farm);
    std::swap(player.DailyBossProgress->Missions, lists.Missions.DailyBoss);
    std::swap(player.VipCampaignProgress->MissionsInfo->Missions, lists.Missions.VipCampaign);
}

bool AreSame(const std::vector<SkillSlotDTO>& some, const std::vector<SkillSlotDTO>& others) {
    return std::ranges::equal(some, others, [](const SkillSlotDTO& one, const SkillSlotDTO& other) {
        return one.Index == other.Index && one.Entity == other.Entity && one.State == other.State &&
               one.ForActive == other.ForActive;
    });
}

}  // namespace

std::optional<StoredProfile> Profiles::Open(const std::string& player) {
    StoredProfile last = std::exchange(last_, {});
    auto document = storage_.ReadProfile(player);
    if (!document) return {};
    if (last.Document == *document) return last;  // no other program has changed the profile in the file
    return Read(player, std::move(*document));
}

StoredProfile Profiles::Read(const std::string& player, std::string document) {
    StoredProfile stored{.Document = std::move(document)};
    const std::string cards = storage_.ReadList(player, cardsName);
    const std::string missions = storage_.ReadList(player, missionsName);
    try {
        stored.Profile = FromJson<ServerProfile>(stored.Document);
        if (!stored.Profile.Player) throw DamagedProfile(player, "There is no player in it.");
        PlayerDTO& dto = *stored.Profile.Player;
        if (!HasAllParts(dto) || !dto.VipCampaignProgress->MissionsInfo)
            throw DamagedProfile(player, "The player lacks a part.");
        if (stored.Profile.ListsVersion != 0) {  // older servers kept the lists in the profile
            LongLists lists{FromJson<std::vector<SkillSlotDTO>>(cards), FromJson<MissionLists>(missions)};
            stored.Lists = lists;
            SwapLongLists(dto, lists);
        }
    } catch (const SerializationError& error) {
        for (const std::string& each : {stored.Document, cards, missions})
            if (!storage_.IsJson(each)) throw DamagedProfile(player, error.what());
        throw NewerProfile("The profile of player " + player + " is of a newer server.");
    }
    ReplaceLostMissions(stored.Profile);
    return stored;
}

void Profiles::Save(StoredProfile stored) {
    ServerProfile& profile = stored.Profile;
    const std::string& player = profile.Player->Id;
    LongLists lists;
    SwapLongLists(*profile.Player, lists);
    // Also true after the player's reset, which sets the version to 0.
    const bool isNew = !stored.Lists || profile.ListsVersion == 0;
    const bool hasNewCards = isNew || !AreSame(stored.Lists->Cards, lists.Cards);
    const bool hasNewMissions = isNew || stored.Lists->Missions != lists.Missions;
    if (hasNewCards) storage_.WriteList(player, cardsName, ToJson(lists.Cards));
    if (hasNewMissions) storage_.WriteList(player, missionsName, ToJson(lists.Missions));
    if (hasNewCards || hasNewMissions) {
        ++profile.ListsVersion;
        stored.Lists = lists;
    }
    std::string document = ToJson(profile);
    if (document != stored.Document) storage_.WriteProfile(player, document);
    stored.Document = std::move(document);
    SwapLongLists(*profile.Player, lists);
    last_ = std::move(stored);
}

}  // namespace kestrova::local_server
