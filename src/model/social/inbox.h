#pragma once

#include "foundation/event.h"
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
    void Apply(const AnyInboxItemData& message);
    void SetMessages(const std::vector<AnyInboxItemData>& messages);
    void Take(int all, int social = 0);
    void Collect(const std::string& id, std::function<void(const CollectNotificationEventArgs&)> apply);
    void ApplyAnswer(const CollectNotificationEventArgs& answer);

    Player& player_;
    networking::PlayerComponent& component_;
    std::vector<AnyInboxItemData> messages_;
    int allMessagesCount_ = 0, socialMessagesCount_ = 0;
    Connection loading_, collecting_, answers_;
};

/// The server's name of a message.
const std::string& GetNotificationId(const AnyInboxItemData& message);

}  // namespace kestrova::model
