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

    /// Sorted by kind, rewards of leagues first
    const std::vector<AnyInboxItemData>& Messages() const { return messages_; }
    /// If no social network is connected, messages about friends' help are not counted.
    int NewMessagesCount() const;
    void SetInboxMessagesCount(int all, int social);

    void LoadMessages();
    /// Removes the message and collects its reward immediately. Returns false if the message is gone already, or the
    /// request queue is full.
    bool ApplyAction(const std::string& id);
    void CollectRewards();  // of all messages

private:
    struct Count {
        int Others = 0, Social = 0;
        bool operator==(const Count&) const = default;
    };
    void ShowCount(Count count);
    /// Requests the reward of the message.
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

/// The id that the server uses for the message.
const std::string& GetNotificationId(const AnyInboxItemData& message);

}  // namespace kestrova::model
