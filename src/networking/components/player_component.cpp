#include "networking/components/player_component.h"

#include "networking/mapping/results_mapping.h"

namespace kestrova::networking {

using enum RequestType;

Request<ValidateNameResult> PlayerComponent::ValidateName(const std::string& name) {
    return MakeOperation<ValidateNameResult>(
        server_, POST, MakePath("/api/players/validatename", name),
        [](const ValidateNameResult& result) { return result; }, ToJson(name));
}
Request<model::PlayerNameChangedEventArgs> PlayerComponent::ChangeName(const std::string& name) {
    return MakeOperation<RenameResponseDTO>(
        server_, PUT, MakePath("/api/players/rename", name),
        [](const RenameResponseDTO& dto) {
            return model::PlayerNameChangedEventArgs{ToTotals(dto), dto.ChangedName};
        },
        ToJson(name));
}
Request<EventArgs> PlayerComponent::ChangeGameLanguage(const std::string& language) {
    return MakeOperation(server_, PUT, MakePath("/api/players/setlanguage/{0}", language));
}
Request<EventArgs> PlayerComponent::AcceptGDPR() {
    return MakeOperation(server_, POST, "/api/players/acceptgdpr");
}
Request<EventArgs> PlayerComponent::ResetGameProgress() {
    return MakeOperation(server_, POST, "/api/players/reset");
}
Request<EventArgs> PlayerComponent::DeclineGameProgressReset() {
    return MakeOperation(server_, POST, "/api/players/resetProposal/decline");
}
Request<EventArgs> PlayerComponent::UpdateTutorialProgress(const std::string& completedPart) {
    return MakeOperation(server_, PUT, MakePath("/api/players/tutorial/updateprogress/{0}", completedPart));
}
Request<EventArgs> PlayerComponent::UpdateContextTutorialProgress(const std::string& completedPart) {
    return MakeOperation(server_, PUT,
                         MakePath("/api/players/contexttutorial/updateprogress/{0}", completedPart));
}

Request<model::VipSubscriptionEventArgs> PlayerComponent::AddVipSubscription(
    const std::string& subscriptionId) {
    return MakeOperation<BuyVipSubscriptionResponseDTO>(
        server_, PUT, MakePath("/api/shop/buy/vipsubscription/{0}", subscriptionId));
}
Request<model::VipSubscriptionEventArgs> PlayerComponent::SynchronizeVipSubscription() {
    return MakeOperation<BuyVipSubscriptionResponseDTO>(server_, PUT,
                                                        "/api/players/vipsubscription/synchronize");
}
Request<model::OffersCollectionData> PlayerComponent::SynchronizeOffers() {
    return MakeOperation<OfferProgressDTO>(server_, PUT, "/api/shop/offers/synchronize");
}

Request<model::LeaderboardsReceivedEventArgs> PlayerComponent::GetLeaderboards() {
    return MakeOperation<LeaderboardsDTO>(
        server_, GET, "/api/leaderboards/get", [](const LeaderboardsDTO& dto) {
            return model::LeaderboardsReceivedEventArgs{ToEntities(dto.GlobalLeaderboard),
                                                        ToEntities(dto.RankLeaderboard),
                                                        ToEntities(dto.LocalLeaderboard)};
        });
}
Request<std::vector<model::AnyInboxItemData>> PlayerComponent::GetInboxMessages() {
    using Notifications = std::vector<Ref<NotificationDTO>>;
    return MakeOperation<Notifications>(server_, GET, "/api/notifications/inbox",
                                        [](const Notifications& dtos) {
                                            std::vector<model::AnyInboxItemData> items;
                                            for (const auto& dto : dtos)
                                                if (auto item = ToEntity(dto))
                                                    items.push_back(std::move(*item));
                                            return items;
                                        });
}
Request<model::CollectNotificationEventArgs> PlayerComponent::CollectInboxNotification(
    const std::string& notificationId) {
    return MakeOperation<CollectNotificationResponseDTO>(
        server_, PUT, MakePath("/api/notifications/{0}/collect", notificationId));
}
Request<model::CollectNotificationEventArgs> PlayerComponent::CollectAllInboxNotifications() {
    return MakeOperation<CollectNotificationResponseDTO>(server_, PUT, "/api/notifications/collectAll");
}

}  // namespace kestrova::networking
