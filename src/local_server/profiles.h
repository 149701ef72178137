#pragma once

#include "local_server/profile.h"

#include <optional>

namespace kestrova::local_server {

class Store;

/// Nobody can read this player's profile.
struct DamagedProfile : Error {
    DamagedProfile(std::string player, const std::string& problem)
        : Error(problem), Player(std::move(player)) {}

    std::string Player;
};

/// Missions are made anew, never changed: a list with the same ones is the same list.
struct MissionLists {
    RECORD(MissionLists)
    FIELD(std::optional<networking::MissionSummaries>, Campaign)
    FIELD(std::optional<networking::MissionSummaries>, Farm)
    FIELD(std::optional<networking::MissionSummaries>, DailyBoss)
    FIELD(networking::MissionSummaries, VipCampaign)

    friend bool operator==(const MissionLists&, const MissionLists&) = default;
};

/// Most of what there is to write of a player, and rarely changed: it is stored apart from all the rest.
struct LongLists {
    std::vector<networking::SkillSlotDTO> Cards;  // in the arsenal
    MissionLists Missions;
};

/// A profile, and what the storage holds of it.
struct StoredProfile {
    ServerProfile Profile;
    std::string Document = {};            // without the long lists
    std::optional<LongLists> Lists = {};  // none: they are not stored apart yet
};

/// All players. The last one stays as he was kept: he asks again, and nobody has to read him anew.
class Profiles {
public:
    explicit Profiles(Store& storage) : storage_(storage) {}

    std::optional<StoredProfile> Open(const std::string& player);
    void Keep(StoredProfile stored);  // writes what has changed

private:
    StoredProfile Read(const std::string& player, std::string document);

    Store& storage_;
    StoredProfile last_;
};

}  // namespace kestrova::local_server
