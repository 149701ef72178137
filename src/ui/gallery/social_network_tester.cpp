#include "ui/gallery/social_network_tester.h"

#include "engine/templates/register_component.h"
#include "foundation/engine_log.h"
#include "foundation/format.h"
#include "foundation/text_utils.h"
#include "platform/platform.h"
#include "ui/controls/caption.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SocialNetworkTester)

using platform::SocialUser;

void SocialNetworkTester::Say(const std::string& line) {
    constexpr std::size_t fits = 14;
    EngineLog::Write(LogKind::Log, Format("##### {0}: {1}", Network, line));
    lines_.push_back(line);
    if (lines_.size() > fits) lines_.erase(lines_.begin());
    Answers->Text = Join(lines_, "\n");
}

void SocialNetworkTester::FirstFrame() {
    platform::SocialNetworkManager& network = Platform::Get().SocialNetwork(EnumName(Network));
    const auto done = [self = Handle(*this)](const std::string& deed) {
        return [self, deed](const std::string& problem) {
            if (self) self->Say(problem.empty() ? deed + " succeeded" : deed + " failed. " + problem);
        };
    };
    const auto users = [self = Handle(*this)](const std::string& deed) {
        return [self, deed](const std::string& problem, const std::vector<SocialUser>& all) {
            if (!self) return;
            self->Say(problem.empty() ? Format("{0}: {1}", deed, all.size()) : deed + " failed. " + problem);
            for (const SocialUser& each : all) self->Say(Format("  {0} {1}", each.Id, each.FullName()));
        };
    };
    const std::pair<const char*, std::function<void()>> deeds[] = {
        {"Log in", [&network, done] { network.LogIn(done("Login")); }},
        {"Log out", [&network] { network.LogOut(); }},
        {"Friends", [&network, users] { network.AskForFriends(true, users("Friends")); }},
        {"Join group", [&network, done] { network.JoinGroup("test", done("Group")); }},
        {"Thank a friend", [&network] { network.Notify("test", "Thank you!"); }},
        {"Invite",
         [&network, users] { network.Invite({.Title = "Friends", .Message = "Come!"}, users("Invited")); }},
    };
    for (std::size_t i = 0; i < std::size(deeds) && i < Deeds.size(); ++i) {
        CaptionOf(*Deeds[i]).Text = deeds[i].first;
        Listen(Deeds[i]->Click, deeds[i].second);
    }
    network.Initialize(done("Start"));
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
