#include "missions/new_missions_storage.h"

#include "foundation/constants.h"
#include "foundation/json/register_record.h"
#include "model/player/player.h"
#include "platform/platform.h"

#include <algorithm>

namespace kestrova::missions {

namespace {

struct ViewedMissionsStorage {
    RECORD(ViewedMissionsStorage)
    // Leagues that were on the map when the player last saw it
    FIELD(std::vector<std::string>, ViewedLadderIds)
    FIELD(std::vector<MissionType>, ViewedMissionTypes)  // kinds that the player has ever seen on the map
};

REGISTER_RECORD(ViewedMissionsStorage)

std::string KeyOf(const model::Player& player) {
    return Constants::PlayerPrefsKeys::VIEWED_MISSIONS + player.Id();
}

ViewedMissionsStorage Load(const model::Player& player) {
    return Platform::Get().Preferences->GetObject<ViewedMissionsStorage>(
        KeyOf(player), "Exception while deserializing viewed missions storage : {0}");
}

/// Omits the campaign, which is always available, and the daily bosses, which change every day.
std::vector<MissionType> GetAvailableTypes(const model::Player& player) {
    std::vector<MissionType> types;
    if (player.Arena.OpponentsCount() > 0) types.push_back(MissionType::Pvp);
    if (player.Bosses.HasMissions()) types.push_back(MissionType::Boss);
    if (player.Farm.ReadyMissionsCount() > 0) types.push_back(MissionType::Farm);
    if (player.VipCampaignChain.IsInitialized()) types.push_back(MissionType::VipCampaign);
    return types;
}
std::vector<std::string> GetAvailableLadders(const model::Player& player) {
    std::vector<std::string> ids;
    for (const auto& ladder : player.Ladder.GetLadders())
        if (ladder) ids.push_back(ladder->Id);
    return ids;
}

template <class T>
bool AreAllIn(const std::vector<T>& wanted, const std::vector<T>& all) {
    return std::ranges::all_of(wanted, [&](const T& each) { return std::ranges::count(all, each) > 0; });
}

}  // namespace

bool IsNewMissionsAvailable(const model::Player& player) {
    const ViewedMissionsStorage viewed = Load(player);
    return !AreAllIn(GetAvailableTypes(player), viewed.ViewedMissionTypes) ||
           !AreAllIn(GetAvailableLadders(player), viewed.ViewedLadderIds);
}

void SetAsViewedAvailableMissions(const model::Player& player) {
    ViewedMissionsStorage viewed = Load(player);
    for (const MissionType type : GetAvailableTypes(player))
        if (!AreAllIn({type}, viewed.ViewedMissionTypes)) viewed.ViewedMissionTypes.push_back(type);
    viewed.ViewedLadderIds = GetAvailableLadders(player);
    Platform::Get().Preferences->SetObject(KeyOf(player), viewed);
}

}  // namespace kestrova::missions
