#pragma once

#include "foundation/date_time.h"
#include "platform/social.h"

namespace kestrova::social {

struct FriendInvitationData {
    RECORD(FriendInvitationData)
    FIELD(std::string, FriendSocialId)
    FIELD(std::int64_t, InviteDateTicks)
};

/// The friends whom the player has invited on this device within the last week. He can't invite them again in this
/// time.
class Invitations {
public:
    Invitations();
    /// The `friends` whom the player hasn't invited within the last week, 50 at most.
    std::vector<platform::SocialNetworkUser> WhoCanBeInvited(
        const std::vector<platform::SocialNetworkUser>& friends) const;
    void Remember(const std::string& friendId);

private:
    std::vector<FriendInvitationData> sent_;
};

}  // namespace kestrova::social
