#pragma once

#include "foundation/game/player_records.h"
#include "records/player_data.h"
#include "networking/game_operation.h"

namespace kestrova::networking {

/// Creates the requests about the player's name, language, tutorial, inbox, offers and VIP subscription. The caller
/// sends them.
class PlayerComponent {
public:
    explicit PlayerComponent(ServerAccess& server) : server_(server) {}

    Request<ValidateNameResult> ValidateName(const std::string& name);
    Request<model::PlayerNameChangedEventArgs> ChangeName(const std::string& name);
    Request<EventArgs> ChangeGameLanguage(const std::string& language);
    Request<EventArgs> AcceptGDPR();
    Request<EventArgs> ResetGameProgress();
    Request<EventArgs> DeclineGameProgressReset();
    Request<EventArgs> UpdateTutorialProgress(const std::string& completedPart);
    Request<EventArgs> UpdateContextTutorialProgress(const std::string& completedPart);

    Request<model::VipSubscriptionEventArgs> AddVipSubscription(const std::string& subscriptionId);
    Request<model::VipSubscriptionEventArgs> SynchronizeVipSubscription();
    Request<model::OffersCollectionData> SynchronizeOffers();

    Request<model::LeaderboardsReceivedEventArgs> GetLeaderboards();
    /// Its result has the messages in the server's order. Messages of unknown kinds are left out.
    Request<std::vector<model::AnyInboxItemData>> GetInboxMessages();
    Request<model::CollectNotificationEventArgs> CollectInboxNotification(const std::string& notificationId);
    Request<model::CollectNotificationEventArgs> CollectAllInboxNotifications();

private:
    ServerAccess& server_;
};

}  // namespace kestrova::networking
