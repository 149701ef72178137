#pragma once

#include "model/pending.h"
#include "records/social_data.h"

namespace kestrova::networking {
class PlayerComponent;
}

namespace kestrova::model {

class Player;

/// The messages from the server to the player, some with rewards.
class Inbox {
public:
    Inbox(Player& player, networking::PlayerComponent& component) : player_(player), component_(component) {}

    Event<> MessagesLoaded;
    Event<> MessagesCountChanged;
    Event<> RewardsCollected;

    const std::vector<AnyInboxItemData>& Messages() const { return messages_; }  // rewards of leagues first
    /// Without a connected social network, messages for its users don't count.
    int NewMessagesCount() const;
    void SetInboxMessagesCount(int all, int social);

    void LoadMessages();
    /// Removes the message and performs its action at once, usually giving its reward. False if the message is gone already.
    bool ApplyAction(const std::string& id);
    void CollectRewards();  // collects the rewards of all messages

private:
    struct Count {
        int Others = 0, Social = 0;
        bool operator==(const Count&) const = default;
    };
    void ShowCount(Count count);
    /// Sends the request for the message's action.
    Pending SendCollectRequest(const AnyInboxItemData& message);
    void SetMessages(const std::vector<AnyInboxItemData>& messages);
    void ApplyAnswer(const CollectNotificationEventArgs& answer);

    Player& player_;
    networking::PlayerComponent& component_;
    std::vector<AnyInboxItemData> messages_;
    Count count_;
    PendingChanges<std::vector<AnyInboxItemData>> pendingMessages_;
    PendingChanges<Count> pendingCount_;
    Connection loading_, collecting_, answers_;
};

/// The message's id on the server.
const std::string& GetNotificationId(const AnyInboxItemData& message);

}  // namespace kestrova::model
