#include "configuration/document/client_config.h"
#include "local_server/army.h"
#include "local_server/balance.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;
using configuration::VipCampaignStageRewardType;

namespace {

constexpr int missionsInStage = 3;

PlayerReward MakeStageReward(VipCampaignStageRewardType type) {
    PlayerReward reward;
    switch (type) {
        case VipCampaignStageRewardType::Small: reward.SkillPoints = 20; break;
        case VipCampaignStageRewardType::Medium: reward.Money.Real = 15; break;
        default: reward.Money.Real = 60; reward.SkillPoints = 100;
    }
    return reward;
}

bool IsCompleted(const VipCampaignStageDTO& stage) {
    return std::ranges::any_of(stage.Missions, [](const auto& each) { return each->IsCompleted; });
}

/// Makes all VIP campaigns of the config. None of their stages is open yet.
std::vector<Ref<VipCampaignDTO>> MakeVipCampaigns(const Call& call) {
    const auto& kinds = call.Rules.GetVipSubscriptionConfigs();
    std::vector<Ref<VipCampaignDTO>> chain;
    for (const auto& each : call.Visit.Realm.Document->VipCampaignStagePresentationConfig) {
        if (chain.empty() || chain.back()->Id != each.VipCampaignId) {
            chain.push_back(New<VipCampaignDTO>());
            chain.back()->Id = each.VipCampaignId;
            if (!kinds.empty()) chain.back()->BonusVipSubscriptionId = kinds.front().Id;
        }
        chain.back()->Stages.push_back(New(VipCampaignStageDTO{.Id = each.StageId,
                                                               .Reward = MakeStageReward(each.RewardType),
                                                               .MissionsCount = missionsInStage}));
    }
    return chain;
}

/// Whether the player gets the campaign's bonus: he finished each stage no later than the day after the one before.
bool HasBonus(const VipCampaignDTO& campaign) {
    for (std::size_t i = 1; i < campaign.Stages.size(); ++i)
        if (campaign.Stages[i]->CompletedAt - campaign.Stages[i - 1]->CompletedAt.Date() >= TimeSpan::Days(2))
            return false;
    return !campaign.BonusVipSubscriptionId.empty();
}

/// Collects the stage's reward. Empty if the stage is not won, or if its reward was collected before.
std::optional<PlayerReward> TakeReward(const VipCampaignDTO& campaign, VipCampaignStageDTO& stage) {
    if (!IsCompleted(stage) || std::exchange(stage.IsRewardCollected, true)) return {};
    PlayerReward reward = stage.Reward;
    if (&stage == &*campaign.Stages.back() && HasBonus(campaign))
        reward.VipSubscriptionId = campaign.BonusVipSubscriptionId;
    return reward;
}

/// Whether the next campaign can begin: no campaign has begun yet, or the last one was finished on an earlier day.
bool IsCampaignOver(const Call& call) {
    for (const Ref<VipCampaignDTO>& campaign : call.Player.VipCampaignProgress->VipCampaigns)
        for (const Ref<VipCampaignStageDTO>& stage : campaign->Stages) {
            if (stage->Missions.empty()) return stage == campaign->Stages.front();
            if (!IsCompleted(*stage) || stage->CompletedAt.Date() == call.Now.Date()) return false;
        }
    return true;
}

bool HasChests(const VipCampaignProgressDTO& progress) {
    for (const Ref<VipCampaignDTO>& campaign : progress.VipCampaigns)
        for (const Ref<VipCampaignStageDTO>& stage : campaign->Stages)
            if (IsCompleted(*stage) && !stage->IsRewardCollected) return true;
    return false;
}

void OpenStage(Call& call, const VipCampaignDTO& campaign, VipCampaignStageDTO& stage) {
    int turn = 0;
    for (const Ref<VipCampaignDTO>& each : call.Player.VipCampaignProgress->VipCampaigns)
        for (const Ref<VipCampaignStageDTO>& opened : each->Stages) turn += int(opened->Missions.size());
    std::vector<std::string> ids;
    for (int number = 0; number < missionsInStage; ++number) {
        ids.push_back(Format("VipCampaignMission_{0}_{1}_{2}_{3}", campaign.Id, stage.Id, turn + number,
                             LevelFor(call, DifficultyOf(number, missionsInStage))));
        stage.Missions.push_back(New(VipCampaignMissionDTO{.Id = ids.back()}));
    }
    VipCampaignMissionsInfoDTO& info = *call.Player.VipCampaignProgress->MissionsInfo;
    info.Missions = SummarizeAll(ids, call.Rules);
    ++info.MissionsVersion;
    call.AddToInbox(New<VipCampaignStageUnlockedNotificationDTO>());
}

/// The stage that contains the mission, or null.
Ref<VipCampaignStageDTO> FindStage(const Call& call, std::string_view missionId) {
    for (const Ref<VipCampaignDTO>& campaign : call.Player.VipCampaignProgress->VipCampaigns)
        for (const Ref<VipCampaignStageDTO>& stage : campaign->Stages)
            if (std::ranges::any_of(stage->Missions, [&](const auto& each) { return each->Id == missionId; }))
                return stage;
    return {};
}

}  // namespace

bool IsStageAnnouncement(const Ref<NotificationDTO>& letter) {
    return bool(letter.As<VipCampaignStageUnlockedNotificationDTO>());
}

bool HasWonStage(const Call& call, const configuration::VipCampaignDependentClassConfig& promise) {
    const VipCampaignProgressDTO& progress = *call.Player.VipCampaignProgress;
    if (progress.Count != promise.VipCampaignCount) return progress.Count > promise.VipCampaignCount;
    for (const Ref<VipCampaignDTO>& campaign : progress.VipCampaigns)
        for (const Ref<VipCampaignStageDTO>& stage : campaign->Stages)
            if (campaign->Id == promise.VipCampaignId && stage->Id == promise.VipCampaignStageId)
                return IsCompleted(*stage);
    return false;
}

void CollectUnclaimedChests(Call& call) {
    if (!IsCampaignOver(call)) return;
    std::vector<PlayerReward> rewards;
    for (const Ref<VipCampaignDTO>& campaign : call.Player.VipCampaignProgress->VipCampaigns)
        for (const Ref<VipCampaignStageDTO>& stage : campaign->Stages)
            if (const auto reward = TakeReward(*campaign, *stage)) rewards.push_back(*reward);
    if (rewards.empty()) return;
    call.RewardAll(rewards);
    call.AddToInbox(New<VipCampaignAutoCollectedRewardNotificationDTO>());
}

void RenewVipCampaign(Call& call) {
    VipCampaignProgressDTO& progress = *call.Player.VipCampaignProgress;
    if (!IsUnlocked(call, MissionType::VipCampaign)) return;
    if (!progress.IsInitialized) progress.VipCampaigns = MakeVipCampaigns(call);
    progress.IsInitialized = true;
    // Don't start the next campaign while there are rewards to collect. If the player doesn't collect them, he gets
    // them at the next login, since only the answer to a login can tell him about them.
    if (IsCampaignOver(call) && HasChests(progress)) return;
    for (const Ref<VipCampaignDTO>& campaign : progress.VipCampaigns)
        for (const Ref<VipCampaignStageDTO>& stage : campaign->Stages) {
            if (stage->Missions.empty()) return OpenStage(call, *campaign, *stage);
            if (!IsCompleted(*stage) || stage->CompletedAt.Date() == call.Now.Date()) return;
        }
    // All campaigns are finished: start again with the first.
    ++progress.Count;
    progress.VipCampaigns = MakeVipCampaigns(call);
    OpenStage(call, *progress.VipCampaigns.front(), *progress.VipCampaigns.front()->Stages.front());
}

void EndVipCampaignMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon) {
    const Ref<VipCampaignStageDTO> stage = FindStage(call, battle.MissionId);
    if (!stage || !isWon) return;
    if (!IsCompleted(*stage)) stage->CompletedAt = call.Now;
    for (const Ref<VipCampaignMissionDTO>& each : stage->Missions)
        if (each->Id == battle.MissionId) each->IsCompleted = true;
    AddWonLegendToRecruits(call, call.Player.RecruitingField->Rookies);
}

namespace {

Ref<BattlePreparingStateDTO> Start(Call& call, std::string id) {
    const Ref<VipCampaignStageDTO> stage = FindStage(call, id);
    const auto& open = call.Player.VipCampaignProgress->MissionsInfo->Missions;
    if (!stage || std::ranges::none_of(open, [&](const auto& each) { return each->Id == id; }))
        throw Refusal(ApiErrorCode::CannotInitiateBattle, "This mission is not open.");
    if (std::ranges::any_of(stage->Missions,
                            [&](const auto& each) { return each->Id == id && each->IsCompleted; }))
        throw Refusal(ApiErrorCode::CannotInitiateBattle, "This mission is won.");
    if (IsCompleted(*stage) && !call.Player.VipSubscription)
        throw Refusal(ApiErrorCode::CannotInitiateBattle, "The next stage opens tomorrow.");
    std::erase_if(call.Profile.Inbox, IsStageAnnouncement);  // the player knows the new stage
    return PrepareMission(call, id, BattleType::VipCampaignMission);
}

CollectRewardOperationDTO CollectStage(Call& call, std::string campaignId, std::string stageId) {
    for (const Ref<VipCampaignDTO>& campaign : call.Player.VipCampaignProgress->VipCampaigns)
        for (const Ref<VipCampaignStageDTO>& stage : campaign->Stages) {
            if (campaign->Id != campaignId || stage->Id != stageId) continue;
            if (const auto reward = TakeReward(*campaign, *stage)) return call.RewardAll({*reward});
        }
    throw Refusal(ApiErrorCode::CannotCollectVipCampaignStageReward);
}

const EndpointTable table = {
    Row("POST", "/api/battles/vipcampaign/initiate/{mission}", Start),
    Row("POST", "/api/battles/vipcampaign/continue", ContinueBattle<BattleType::VipCampaignMission>),
    Row("PUT", "/api/battles/vipcampaign/{campaign}/collect/{stage}", CollectStage),
};

}  // namespace

}  // namespace kestrova::local_server
