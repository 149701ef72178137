#include "missions/vip/popup_vip_campaign_stage_reward.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/engine_log.h"
#include "foundation/game/skill_names.h"
#include "foundation/text_utils.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/show/progress.h"
#include "ui/show/rewards.h"
#include "ui/text/names.h"

namespace kestrova::missions {

REGISTER_COMPONENT(PopupVipCampaignStageReward)

void PopupVipCampaignStageReward::Created() {
    Popup::Created();
    Listen(CollectButton->Click, &PopupVipCampaignStageReward::Collect);
}

static PlayerReward MakeSample() {
    constexpr int points = 8;
    const SkillData syndrome{.Name = SkillName::AfghanSyndrome, .Value = points};
    const SkillData shocker{.Name = SkillName::WeaponShocker, .Value = points};
    return {.SkillPoints = 100,
            .VipSubscriptionId = "VipSubscription1",
            .Skills = {{syndrome, shocker}, {syndrome}}};
}

/// Adds a name below each card, in the colour of the card's grade. The colour is paler than usual to be readable on the
/// dark background.
void PopupVipCampaignStageReward::NameCards(const PlayerReward& reward) const {
    constexpr float paleness = 0.35f;
    const auto& cards = StageReward->Reward->Skills->GetSkillsViews();
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const std::vector<SkillData>& group = reward.Skills[i];
        const Handle<Label> name = CardName.Create<Label>(cards[i]->Object());
        name->Text = ui::GetNameOfCards(group);
        const Color grade = configuration::GameConfigProvider::GetSkillColor(group.at(0).Grade);
        name->Color = glm::mix(glm::vec4(grade), glm::vec4(1), paleness);
    }
}

void PopupVipCampaignStageReward::ShowReward(const PlayerReward& reward, bool canBeCollected) {
    Briefing about;
    about.Reward = reward;
    StageReward->Show(about);
    NameCards(reward);
    PlayerReward others = reward;
    others.Skills.clear();
    Details->Text = Join(ui::GetNamesOfGoods(others), "  ·  ");
    Details->Object().SetActive(!Details->Text.empty());
    Rays->SetActive(canBeCollected);
    CollectButton->Object().SetActive(canBeCollected);
    Condition->SetActive(!canBeCollected);
}

void PopupVipCampaignStageReward::SetupSample() {
    EngineLog::Write(LogKind::Log, "Setup debug");
    stage_ = {};
    ShowReward(MakeSample(), true);
    constexpr int days = 7;
    model::VipCampaignData campaign{.BonusVipSubscriptionId = "VipSubscription1"};
    for (int day = 0; day < days; ++day) campaign.Stages.push_back({.Missions = {{"Won", true}}});
    Bonus->Object().SetActive(true);
    Bonus->Show(model::VipCampaign(campaign));
}

void PopupVipCampaignStageReward::Setup(VipStageKey key) {
    stage_ = std::move(key);
    const model::VipCampaignStage* stage = FindStage(TheVipCampaignChain(), stage_);
    if (!stage) throw ArgumentError("Specified VIP campaign stage doesn't belongs to any VIP campaign.");
    Chest->Image = GetChestPicture(stage_);
    ShowReward(stage->Reward, stage->CanRewardBeCollected());

    for (const model::VipCampaign& campaign : TheVipCampaignChain().Campaigns()) {
        if (campaign.Id != stage_.CampaignId) continue;
        const bool hasBonus = !campaign.BonusVipSubscriptionId.empty() && campaign.CurrentStage() &&
                              campaign.IsBonusRewardAvailable() && stage == &campaign.Stages.back();
        Bonus->Object().SetActive(hasBonus);
        if (hasBonus) Bonus->Show(campaign);
    }
}

void PopupVipCampaignStageReward::Collect() {
    if (stage_.StageId.empty()) return Stage_Collected(MakeSample());
    model::VipCampaignChain& chain = TheVipCampaignChain();
    whileShown_ =
        chain.StageRewardCollected.Once([this](const PlayerReward& reward) { Stage_Collected(reward); });
    whileShown_ += chain.RewardCollectFailed.Once([this] { Hide(); });
    chain.CollectReward(stage_.CampaignId, stage_.StageId);
    ui::BlockInputUntilAnswer();
}

void PopupVipCampaignStageReward::Stage_Collected(PlayerReward reward) {
    ui::RewardCollectVisualizationSettings from =
        StageReward->Reward->GetRewardCollectVisualizationSettings();
    if (Bonus->Object().IsActiveSelf())
        from.push_back({.RewardComponent = PlayerRewardComponent::VipSubscripton,
                        .FxStartPosition = Bonus->Object().World().Position});
    ui::VisualizeCollect(reward, from);
    Hide();
}

void PopupVipCampaignStageReward::ShowExample() {
    SetupSample();
    Show();
}

}  // namespace kestrova::missions
