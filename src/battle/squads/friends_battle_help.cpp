#include "battle/squads/friends_battle_help.h"

#include "analytics/analytic_events.h"
#include "model/ask.h"
#include "model/social/social_connections.h"
#include "networking/components/social_connection_component.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

using model::FriendSoldierHelpData;

void FriendsBattleHelpManager::RequestFriendsSoldiers() {
    if (offers_) return FriendsSoldiersReceived.Raise();
    std::vector<SocialNetworkName> networks = connections_.GetAvailableNetworks();
    std::erase_if(networks, std::not_fn(&model::SocialConnections::IsConnected));
    model::Ask(answers_, connections_.Component().GetFriendsSoldiersHelp(networks),
               [this](const std::vector<FriendSoldierHelpData>& offers) {
                   offers_ = offers;
                   FriendsSoldiersReceived.Raise();
               });
}

std::vector<FriendSoldierHelpData> FriendsBattleHelpManager::AvailableSoldiers() const {
    std::vector<FriendSoldierHelpData> offers = offers_.value_or(std::vector<FriendSoldierHelpData>());
    std::erase_if(offers, [this](const FriendSoldierHelpData& each) {
        return !connections_.GetSocialUser(each.FriendSocialIdentity);
    });
    return offers;
}

bool FriendsBattleHelpManager::CanUseHelp() const {
    return int(squad_.AliveSoldiers().size()) < SquadInfo::SoldiersLimit;
}

void FriendsBattleHelpManager::UseHelp(const FriendSoldierHelpData& offer) {
    model::Ask(answers_,
               connections_.Component().UseFriendSoldierHelp(offer.FriendGameId, offer.SoldierData.Id),
               [this, offer](const Ref<SoldierInfo>& soldier) { Apply(offer, soldier); });
}

void FriendsBattleHelpManager::Apply(const FriendSoldierHelpData& offer, const Ref<SoldierInfo>& soldier) {
    AnalyticLogger::LogUseFriendHelp();
    const auto helper = std::make_shared<BattleSoldier>(soldier, BattleSoldier::FullHealth::FromHealthPoints);
    squad_.AddSoldier(helper);
    if (squad_.Consumable(BattleConsumableName::FriendsSoldiersHelp).CanConsume())
        squad_.Consume(BattleConsumableName::FriendsSoldiersHelp);
    connections_.NotifyUserAboutHelp(offer.FriendSocialIdentity,
                                     ui::Loc::GetTranslation("Social", "MessageToFriendAfterHelp"));
    if (offers_)
        std::erase_if(*offers_, [&](const auto& each) { return each.FriendGameId == offer.FriendGameId; });
    HelpApplied.Raise(helper);
}

}  // namespace kestrova::battle
