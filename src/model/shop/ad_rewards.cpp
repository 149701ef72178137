#include "model/shop/ad_rewards.h"

#include "configuration/game_config_provider.h"
#include "model/ask.h"
#include "model/player/player.h"

namespace kestrova::model {

bool AdRewards::HasAvailableAdRewardTickets() const {
    return data_.AvailableAdTickets >= GameConfigProvider().GetAdPrice();
}
int AdRewards::RequiredBattlesCountForReceiptVideo() const {
    const GameConfigProvider rules;
    const int perBattle = rules.GetAdTicketsForBattle();
    if (perBattle == 0) return 0;
    const int missing = std::abs(data_.AvailableAdTickets - rules.GetAdPrice());
    return (missing + perBattle - 1) / perBattle;
}
const AdRewardData* AdRewards::GetRewardData(configuration::AdRewardName name) const {
    const auto found = std::ranges::find(data_.AdRewardDatas, name, &AdRewardData::Name);
    return found == data_.AdRewardDatas.end() ? nullptr : &*found;
}
bool AdRewards::CanReceiveAdReward(configuration::AdRewardName name) const {
    const AdRewardData* reward = GetRewardData(name);
    return reward && reward->Advance > 0;
}

void AdRewards::Update(const AdRewardsData& data) {
    data_ = data;
    Updated.Raise();
}

void AdRewards::SendRewardRequest(const networking::AdWatchingRewardComponent::ApplyRequest& request,
                                  const Apply& apply) {
    Ask(answers_, request, [this, apply](const ApplyAdRewardEventArgs& answer) {
        player_.Resources.SetResources(answer);
        Update(answer.AdRewards);
        if (apply) apply(answer);
        AdWatchingRewardReceived.Raise(answer.AdRewards);
    });
}
AdRewards::Apply AdRewards::MakeArmyUpdate() const {
    return [&army = player_.Army](const ApplyAdRewardEventArgs& answer) {
        army.UpdateArmyData(answer.ArmyData);
        army.Arsenal.UpdateData(answer.ArsenalData);
    };
}

void AdRewards::RequestTrainSoldierReward(int soldierId, int provider) {
    SendRewardRequest(component_.ReceiveTrainSoldierReward(soldierId, provider), MakeArmyUpdate());
}
void AdRewards::RequestHealSoldierReward(int soldierId, int provider) {
    SendRewardRequest(component_.ReceiveHealSoldierReward(soldierId, provider), MakeArmyUpdate());
}
void AdRewards::RequestGradeUpSoldierReward(int provider) {
    SendRewardRequest(component_.ReceiveGradeUpSoldierReward(provider), MakeArmyUpdate());
}
void AdRewards::RequestGradeUpSkillReward(int provider) {
    SendRewardRequest(component_.ReceiveGradeUpSkillReward(provider), MakeArmyUpdate());
}
void AdRewards::RequestGenerateRookiesReward(int provider) {
    SendRewardRequest(component_.ReceiveGenerateRookiesReward(provider),
                      [this](const ApplyAdRewardEventArgs& answer) {
                          player_.RecruitmentField.InitializeTrainingField(answer.TrainingFieldData);
                      });
}
void AdRewards::RequestVipSubscriptionReward(int provider) {
    SendRewardRequest(component_.ReceiveVipSubscriptionReward(provider),
                      [this](const ApplyAdRewardEventArgs& answer) {
                          player_.UpdateVipSubscription(answer.VipSubscription);
                      });
}
void AdRewards::RequestResourceReward(ResourceType type, int amount, int provider) {
    SendRewardRequest(component_.ReceiveResourceReward(type, amount, provider));
}
void AdRewards::RequestBattleConsumableReward(BattleConsumableName consumable, int provider) {
    SendRewardRequest(component_.ReceiveBattleConsumableReward(consumable, provider));
}
void AdRewards::RequestBattleBonusReward(int provider) {
    SendRewardRequest(component_.ReceiveBattleBonusReward(provider));
}

}  // namespace kestrova::model
