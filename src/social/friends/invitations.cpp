#include "social/friends/invitations.h"

#include "foundation/json/register_record.h"
#include "foundation/server_time.h"
#include "model/player/authorized_player_prefs.h"
#include "platform/platform.h"

#include <algorithm>

namespace kestrova::social {

REGISTER_RECORD(FriendInvitationData)

static std::string Key() { return model::AuthorizedPlayerPrefs::Key("InvitedFriendsKey"); }

Invitations::Invitations()
    : sent_(Platform::Get().Preferences->GetObject<std::vector<FriendInvitationData>>(Key())) {
    constexpr TimeSpan minIntervalBetweenInvites = TimeSpan::Days(7);
    const std::int64_t oldest = (ServerTime::UtcNow() - minIntervalBetweenInvites).Ticks;
    std::erase_if(sent_, [&](const FriendInvitationData& each) { return each.InviteDateTicks < oldest; });
}

std::vector<platform::SocialNetworkUser> Invitations::WhoCanBeInvited(
    const std::vector<platform::SocialNetworkUser>& friends) const {
    constexpr std::size_t most = 50;
    std::vector<platform::SocialNetworkUser> others;
    for (const platform::SocialNetworkUser& each : friends)
        if (others.size() < most &&
            !std::ranges::count(sent_, each.Id, &FriendInvitationData::FriendSocialId))
            others.push_back(each);
    return others;
}

void Invitations::Remember(const std::string& friendId) {
    sent_.push_back({.FriendSocialId = friendId, .InviteDateTicks = ServerTime::UtcNow().Ticks});
    Platform::Get().Preferences->SetObject(Key(), sent_);
}

}  // namespace kestrova::social
