#include "ui/gallery/social_network_tester.h"

#include "engine/templates/register_component.h"
#include "foundation/engine_log.h"
#include "foundation/format.h"
#include "platform/platform.h"
#include "ui/controls/caption.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SocialNetworkTester)

using platform::SocialNetworkErrorType;
using platform::SocialNetworkUser;

void SocialNetworkTester::Say(const std::string& text) {
    constexpr int fits = 14;  // lines
    EngineLog::Write(LogKind::Log, text);
    std::string& shown = Answers->Text;
    shown += text + '\n';
    while (std::ranges::count(shown, '\n') > fits) shown.erase(0, shown.find('\n') + 1);
}

static std::string ListOf(const std::vector<SocialNetworkUser>& friends) {
    std::string text = "##### Friends List:";
    for (const SocialNetworkUser& each : friends)
        text += Format("\n # ID: {0} FirstName: {1} LastName: {2}", each.Id, each.FirstName, each.LastName);
    return text;
}

void SocialNetworkTester::FirstFrame() {
    platform::SocialNetworkManager& network = Platform::Get().SocialNetwork(EnumName(Network));
    const char* const failure = Network == SocialNetworkName::Facebook
                                    ? "FacebookSocialNetwork_ErrorOccurred ErrorType: {0} Description: {1}"
                                    : "##### Error Occurred\nType: {0}\n Message: {1}";
    const auto tell = [self = Handle(*this), failure](SocialNetworkErrorType ifFailed, auto describe) {
        return [=](const std::string& problem, const auto&... brought) {
            if (self) self->Say(problem.empty() ? describe(brought...) : Format(failure, ifFailed, problem));
        };
    };
    using enum SocialNetworkErrorType;
    const auto start = tell(ApplicationError, [] { return "##### Start succeeded."; });
    const auto login = tell(AccessTokenReceiveFailed, [&network] {
        return Format("##### Login succeeded. UserId: {0}", network.UserId());
    });
    const auto friends = tell(CantReceiveFriendsList, &ListOf);
    const auto group = tell(CantJoinGroup, [] { return "##### Group succeeded."; });
    const auto invited = tell(CantSendAppRequest, [](const std::vector<SocialNetworkUser>& all) {
        return Format("##### Invited: {0}", all.size());
    });
    const std::pair<const char*, std::function<void()>> deeds[] = {
        {"Log in", [&network, login] { network.LogIn(login); }},
        {"Log out", [&network] { network.LogOut(); }},
        {"Friends", [&network, friends] { network.AskForFriends(true, friends); }},
        {"Join group", [&network, group] { network.JoinGroup("test", group); }},
        {"Thank a friend", [&network] { network.Notify("test", "Thank you!"); }},
        {"Invite",
         [&network, invited] { network.Invite({.Title = "Friends", .Message = "Come!"}, invited); }},
    };
    for (std::size_t i = 0; i < std::size(deeds) && i < Deeds.size(); ++i) {
        CaptionOf(*Deeds[i]).Text = deeds[i].first;
        Listen(Deeds[i]->Click, deeds[i].second);
    }
    network.Initialize(start);
}

void SocialNetworkTester::Frame() {
    const platform::SocialNetworkManager& network = Platform::Get().SocialNetwork(EnumName(Network));
    if (!network.IsLoggedIn()) {
        State->Text = Format("{0}: nobody", Network);
        return;
    }
    const platform::SocialSession session = network.Session();
    State->Text = Format("{0}: {1}\nAppId: {2}  Expire at: {3}", Network, network.UserId(),
                         session.ApplicationId, ToText(session.ExpiresAt));
}

}  // namespace kestrova::ui
