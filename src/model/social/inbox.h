#pragma once

#include "model/pending.h"
#include "records/social_data.h"

namespace kestrova::networking {
class PlayerComponent;
}

namespace kestrova::model {

class Player;

/// The messages that the server keeps for the player.
class Inbox {
public:
    Inbox(Player& player, networking::PlayerComponent& component) : player_(player), component_(component) {}

    Event<> MessagesLoaded;
    Event<> MessagesCountChanged;
    Event<> RewardsCollected;

    const std::vector<AnyInboxItemData>& Messages() const { return messages_; }  // ladders first
    /// Some are only for those who are connected to a social network.
    int NewMessagesCount() const;
    void SetInboxMessagesCount(int all, int social);

    void LoadMessages();
    /// Takes the message out and does what it is for: mostly it gives its reward, at once. False: it is gone already.
    bool ApplyAction(const std::string& id);
    void CollectRewards();  // of all messages

private:
    struct Count {
        int Others = 0, Social = 0;
        bool operator==(const Count&) const = default;
    };
    void ShowCount(Count count);
    /// Asks for what the message is for.
    Pending Collect(const AnyInboxItemData& message);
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

/// The server's name of a message.
const std::string& GetNotificationId(const AnyInboxItemData& message);

}  // namespace kestrova::model
