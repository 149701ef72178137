#pragma once

#include "records/authorization_events.h"
#include "records/army_results.h"
#include "networking/dto/account_dto.h"
#include "networking/dto/inbox_dto.h"

/// Converts the server's records (DTOs) to the data of the model. If a required record is missing, the functions throw
/// a SerializationError with its name.
namespace kestrova::networking {

[[noreturn]] void ThrowMissing(std::string_view record);
/// Dereferences a required record. Throws SerializationError if it is null.
template <class T>
const T& Need(const Ref<T>& record) {
    if (!record) ThrowMissing(T::RecordName);
    return *record;
}

// The army.
std::shared_ptr<model::SkillSlot> ToEntity(const SkillSlotDTO& dto);
model::SkillSlots ToEntities(const std::vector<SkillSlotDTO>& dtos);
model::AbstractSoldierData ToEntity(const AbstractSoldierDTO& dto);
model::SoldierData ToEntity(const SoldierDTO& dto);
model::ArmyData ToEntity(const ArmyDTO& dto);
model::ArsenalData ToEntity(const Ref<ArsenalDTO>& dto);  // returns an empty arsenal for null
model::TemporarySkills ToTemporarySkills(const Ref<ArsenalDTO>& dto);
model::EvolutionData ToEntity(const Ref<EvolutionDTO>& dto);

// The base, the shop and adverts.
model::TrainingFieldData ToEntity(const RecruitingFieldDTO& dto);
model::MilitaryBaseData ToEntity(const MilitaryBaseDTO& dto);
model::InventoryData ToEntity(const InventoryDTO& dto);
model::ChestProvidersData ToEntity(const ChestProgressDTO& dto);
model::SupplyPackProgressData ToEntity(const SupplyPackProgressDTO& dto);
model::OffersCollectionData ToEntity(const OfferProgressDTO& dto);
std::optional<model::VipSubscriptionData> ToEntity(const Ref<VipSubscriptionDTO>& dto);
model::AdRewardsData ToEntity(const AdRewardsDTO& dto);
model::IngameTimeProgressData ToEntity(const IngameTimeProgressDTO& dto);

// Missions and battles.
model::MissionSummary ToEntity(const MissionSummaryDTO& dto);
model::Missions ToEntities(const MissionSummaries& dtos);  // null entries stay null
model::CampaignProgressData ToEntity(const CampaignProgressDTO& dto);
model::DailyBossProgressData ToEntity(const DailyBossProgressDTO& dto);
model::VipCampaignProgressData ToEntity(const VipCampaignProgressDTO& dto);
model::RaidProgressData ToEntity(const RaidProgressDTO& dto);
model::RaidOpponentData ToEntity(const RaidOpponentDTO& dto);
model::LadderLeaderboardsData ToEntity(const LadderLeaderboard& dto);
model::BattlePreparingState ToEntity(const Ref<BattlePreparingStateDTO>& dto);  // returns null for null
std::shared_ptr<model::BattleData> ToBattleData(const PlayerBattleDTO& dto);
/// Unlocked active slots with the cards that a soldier uses in a battle.
model::SkillSlots ToSlots(const std::vector<SkillInfo>& skills);
model::SoldierBattleResultData CreateSoldierBattleResultData(const SoldierInfo& soldier,
                                                             std::shared_ptr<model::Wound> wound);

// Other players and messages.
model::SocialConnectionsData ToEntity(const SocialConnectionsDTO& dto);
std::optional<model::SocialConnectionData> ToEntity(const Ref<SocialConnectionDTO>& dto);
std::vector<model::PlayerStats> ToEntities(const std::vector<Ref<PlayerStatsDTO>>& dtos);
model::FriendSoldierHelpData ToEntity(const FriendSoldierHelpDTO& dto);
model::FriendSoldiersData ToEntity(const FriendSoldiersDTO& dto);
/// Empty if this version of the game does not know the kind of message.
std::optional<model::AnyInboxItemData> ToEntity(const Ref<NotificationDTO>& dto);

model::PlayerProfile ToEntity(const PlayerDTO& dto);

// Conversions to DTOs, for requests.
SkillSlotDTO ToDTO(const model::SkillSlot& slot);

}  // namespace kestrova::networking
