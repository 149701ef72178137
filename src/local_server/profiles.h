#pragma once

#include "local_server/profile.h"

#include <optional>

namespace kestrova::local_server {

class Store;

/// Thrown if a player's stored profile is damaged.
struct DamagedProfile : Error {
    DamagedProfile(std::string player, const std::string& problem)
        : Error(problem), Player(std::move(player)) {}

    std::string Player;
};

/// Thrown if a player's stored profile is whole, but has types that this server doesn't know: a newer one wrote it.
struct NewerProfile : Error {
    using Error::Error;
};

/// A player's long mission lists. `==` compares only pointers, which is enough: a changed mission is a new record.
struct MissionLists {
    RECORD(MissionLists)
    FIELD(std::optional<networking::MissionSummaries>, Campaign)
    FIELD(std::optional<networking::MissionSummaries>, Farm)
    FIELD(std::optional<networking::MissionSummaries>, DailyBoss)
    FIELD(networking::MissionSummaries, VipCampaign)

    friend bool operator==(const MissionLists&, const MissionLists&) = default;
};

/// The largest parts of a player's data. They rarely change, so they are stored apart and written only after changes.
struct LongLists {
    std::vector<networking::SkillSlotDTO> Cards;  // in the arsenal
    MissionLists Missions;
};

/// A profile together with the JSON and lists that the database has of it, for finding changes.
struct StoredProfile {
    ServerProfile Profile;
    std::string Document = {};            // the stored JSON, without the long lists
    std::optional<LongLists> Lists = {};  // not set: not stored apart yet
};

/// Reads and writes the players' profiles. Caches the last profile, since the next request often comes from the same
/// player.
class Profiles {
public:
    explicit Profiles(Store& storage) : storage_(storage) {}

    std::optional<StoredProfile> Open(const std::string& player);
    void Save(StoredProfile stored);  // writes only the parts that have changed

private:
    StoredProfile Read(const std::string& player, std::string document);

    Store& storage_;
    StoredProfile last_;
};

}  // namespace kestrova::local_server
