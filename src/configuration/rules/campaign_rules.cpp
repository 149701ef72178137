#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "configuration/lookup.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/logger.h"

namespace kestrova::configuration {

namespace {

/// The mission types that are unlocked when the player reaches a certain mission of the campaign. They are announced in
/// this order.
constexpr std::pair<MissionType, std::string CampaignConfig::*> unlocks[] = {
    {MissionType::Boss, &CampaignConfig::UnlockBossMissionId},
    {MissionType::DailyBoss, &CampaignConfig::UnlockDailyBossMissionId},
    {MissionType::Farm, &CampaignConfig::UnlockFarmMissionId},
    {MissionType::Ladder, &CampaignConfig::UnlockLadderMissionId},
    {MissionType::VipCampaign, &CampaignConfig::UnlockVipCampaignMissionId},
    {MissionType::Pvp, &CampaignConfig::UnlockRaidMissionId},
};

/// The document can have several campaigns, but only the first is used.
const CampaignConfig& Campaign(const ClientConfig& config) {
    if (config.CampaignsConfig.empty()) throw InvalidOperationError("The configuration has no campaign.");
    return config.CampaignsConfig.front();
}

int IndexOf(const CampaignConfig& campaign, std::string_view missionId) {
    int index = 0;
    for (const CampaignStageConfig& stage : campaign.StagesConfig)
        for (const std::string& mission : stage.Missions) {
            if (mission == missionId) return index;
            ++index;
        }
    return -1;
}

/// The mission after `missionId`, or null if it is the last one. Returns the first mission if the id is unknown.
const std::string* MissionAfter(const CampaignConfig& campaign, std::string_view missionId) {
    int left = IndexOf(campaign, missionId) + 1;
    for (const CampaignStageConfig& stage : campaign.StagesConfig) {
        if (left < int(stage.Missions.size())) return &stage.Missions[std::size_t(left)];
        left -= int(stage.Missions.size());
    }
    return nullptr;
}

const CampaignStageConfig& Stage(const CampaignConfig& campaign, int stageIndex) {
    return Require(campaign.StagesConfig, &CampaignStageConfig::StageIndex, stageIndex);
}

bool HasStage(const CampaignConfig& campaign, int stageIndex) {
    if (stageIndex < int(campaign.StagesConfig.size())) return true;
    Logger::LogError("Can't find CampaignStageConfig with index: " + std::to_string(stageIndex),
                     DebugGroup::CONFIGURATION);
    return false;
}

}  // namespace

std::vector<MissionType> GameConfigProvider::GetNewAvailableMissionTypes(const std::string& missionId) const {
    if (GetMissionTypeById(missionId) != MissionType::Campaign) return {};
    const CampaignConfig& campaign = Campaign(*config_);
    const std::string* next = MissionAfter(campaign, missionId);
    std::vector<MissionType> types;
    for (const auto& [type, unlockId] : unlocks)
        if (next && campaign.*unlockId == *next) types.push_back(type);
    return types;
}

std::vector<MissionType> GameConfigProvider::GetLockedMissionTypes(const std::string& missionId) const {
    if (GetMissionTypeById(missionId) != MissionType::Campaign) return {};
    const CampaignConfig& campaign = Campaign(*config_);
    if (!MissionAfter(campaign, missionId)) return {};
    const int index = IndexOf(campaign, missionId);
    std::vector<MissionType> types;
    for (const auto& [type, unlockId] : unlocks)
        if (IndexOf(campaign, campaign.*unlockId) >= index) types.push_back(type);
    return types;
}

bool GameConfigProvider::IsMissionTypeUnlocked(MissionType type, int currentMissionIndex) const {
    // If the first mission (index 0) unlocks the type, it stays locked, because the game could never announce it.
    const int unlockIndex = IndexOf(Campaign(*config_), GetMissionTypeUnlockMissionId(type));
    return unlockIndex >= 1 && unlockIndex <= currentMissionIndex;
}

std::string GameConfigProvider::GetMissionTypeUnlockMissionId(MissionType type) const {
    const CampaignConfig& campaign = Campaign(*config_);
    for (const auto& [each, unlockId] : unlocks)
        if (each == type) return campaign.*unlockId;
    return {};
}

bool GameConfigProvider::IsSpecifiedMissionCompleted(const std::string& currentMissionId,
                                                     std::string_view specifiedMissionId) const {
    if (config_->CampaignsConfig.empty()) return false;
    const CampaignConfig& campaign = Campaign(*config_);
    return IndexOf(campaign, currentMissionId) >= IndexOf(campaign, specifiedMissionId);
}

bool GameConfigProvider::IsRerollRecruitsFunctionallityUnlocked(const std::string& currentMissionId) const {
    return IsSpecifiedMissionCompleted(currentMissionId, Campaign(*config_).UnlockRerollRecruitsMissionId);
}

double GameConfigProvider::GetHeroRecruitChance(RookiesGenerationType type,
                                                const std::string& currentMissionId) const {
    if (!IsSpecifiedMissionCompleted(currentMissionId, Campaign(*config_).UnlockHeroRecruitsMissionId))
        return 0;
    return type == RookiesGenerationType::Initial        ? 1
           : type == RookiesGenerationType::PaidAdvanced ? 0.15
                                                         : 0.04;
}

bool GameConfigProvider::AreChestsUnlocked(const std::string& currentMissionId) const {
    // Chests are unlocked from the start of the game. The document's UnlockChestProvidersMissionId is not used.
    return IsSpecifiedMissionCompleted(currentMissionId, "");
}

std::vector<SoldierClass> GameConfigProvider::GetNewAvailableSoldierClasses(
    const std::string& missionId, const std::optional<VipCampaignPlace>& place) const {
    switch (GetMissionTypeById(missionId)) {
        case MissionType::VipCampaign:
            if (!place || place->IsStageCompleted) return {};
            return RecruitingFieldConfig().FindNewVipCampaignClasses(place->CampaignIndex, place->CampaignId,
                                                                     place->StageId);
        case MissionType::Campaign: {
            const std::string* next = MissionAfter(Campaign(*config_), missionId);
            return next ? RecruitingFieldConfig().FindNewCampaignClasses(*next) : std::vector<SoldierClass>();
        }
        default: return {};
    }
}

int GameConfigProvider::GetMissionIndex(int stageIndex, int missionIndexInStage) const {
    int index = missionIndexInStage;
    for (int stage = 0; stage < stageIndex; ++stage)
        index += int(Stage(Campaign(*config_), stage).Missions.size());
    return index;
}

int GameConfigProvider::GetMissionIndex(const std::string& missionId) const {
    return IndexOf(Campaign(*config_), missionId);
}

int GameConfigProvider::GetMissionIndexInsideCamapaignStage(const std::string& missionId) const {
    const CampaignConfig& campaign = Campaign(*config_);
    if (campaign.StagesConfig.empty()) throw InvalidOperationError("The campaign has no stages.");
    // All stages have the same number of missions
    const int perStage = int(campaign.StagesConfig.front().Missions.size());
    const int index = IndexOf(campaign, missionId);
    return perStage == 0 ? index : index % perStage;
}

std::string GameConfigProvider::GetMissionId(int stageIndex, int missionIndexInStage) const {
    const CampaignConfig& campaign = Campaign(*config_);
    if (!HasStage(campaign, stageIndex)) return {};
    const std::vector<std::string>& missions = Stage(campaign, stageIndex).Missions;
    if (missionIndexInStage < 0 || missionIndexInStage >= int(missions.size()))
        throw ArgumentOutOfRangeError(
            Format("Stage {0} has no mission {1}.", stageIndex, missionIndexInStage), "missionIndexInStage");
    return missions[std::size_t(missionIndexInStage)];
}

const std::string& GameConfigProvider::GetCampaignName(int stageIndex) const {
    const CampaignConfig& campaign = Campaign(*config_);
    const std::string& name = Stage(campaign, stageIndex).Name;
    return name.empty() ? campaign.Name : name;
}

ChestQuality GameConfigProvider::GetCampaignStageReward(int stageIndex) const {
    const CampaignConfig& campaign = Campaign(*config_);
    const bool hasStage = HasStage(campaign, stageIndex);
    if (campaign.StagesConfig.empty()) throw InvalidOperationError("The campaign has no stages.");
    const CampaignStageConfig& stage = hasStage ? Stage(campaign, stageIndex) : campaign.StagesConfig.front();
    if (stage.Reward.empty()) throw InvalidOperationError(Format("Stage {0} has no reward.", stageIndex));
    return stage.Reward.front();
}

std::string GameConfigProvider::GetCampaignCutsceneId(std::string_view missionId) const {
    static constexpr std::pair<std::string_view, std::string_view> cutscenes[] = {
        {"CampaignMission_Campaign1_Mission1_1", "CutsceneCommandoReturn"},
        {"CampaignMission_Campaign1A_Mission5_9", "CutsceneSpyResque"},
        {"CampaignMission_Campaign1A_Mission9_17", "CutsceneHypnosysPt1"},
        {"CampaignMission_Campaign1A_Mission12_23", "CutsceneFinal"},
    };
    for (const auto& [mission, cutscene] : cutscenes)
        if (mission == missionId) return std::string(cutscene);
    return {};
}

VipCampaignStageRewardType GameConfigProvider::GetVipCampaignRewardType(std::string_view campaignId,
                                                                        std::string_view stageId) const {
    for (const auto& each : config_->VipCampaignStagePresentationConfig)
        if (each.VipCampaignId == campaignId && each.StageId == stageId) return each.RewardType;
    Logger::LogError(Format("Can't find stage with ID:{0} from campaign with ID:{1}", stageId, campaignId));
    return VipCampaignStageRewardType::Small;
}

bool GameConfigProvider::IsVipCampaignUnlockRavolt(std::string_view campaignId, std::string_view stageId,
                                                   int count) const {
    const auto classes = RecruitingFieldConfig().FindNewVipCampaignClasses(count, campaignId, stageId);
    return std::ranges::count(classes, SoldierClass::Ravolt) > 0;
}

}  // namespace kestrova::configuration
