#pragma once

#include "foundation/date_time.h"
#include "platform/social.h"

namespace kestrova::social {

struct FriendInvitationData {
    RECORD(FriendInvitationData)
    FIELD(std::string, FriendSocialId)
    FIELD(std::int64_t, InviteDateTicks)
};

/// Whom the player has invited lately. On this device he asks nobody twice in a week.
class Invitations {
public:
    Invitations();
    /// At most fifty of them.
    std::vector<platform::SocialUser> WhoCanBeInvited(const std::vector<platform::SocialUser>& friends) const;
    void Remember(const std::string& friendId);

private:
    std::vector<FriendInvitationData> sent_;
};

}  // namespace kestrova::social
