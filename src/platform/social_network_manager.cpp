#include "platform/social_network_manager.h"

#include <algorithm>

namespace kestrova::platform {

constexpr double timeoutSeconds = 10;
constexpr const char* noAnswer = "The network does not answer.";

const SocialNetworkUser* SocialNetworkManager::FindFriend(std::string_view userId) const {
    if (userId.empty()) return nullptr;
    for (const People* people : {&friendsInApp_, &player_}) {
        const auto found = std::ranges::find(people->Value, userId, &SocialNetworkUser::Id);
        if (found != people->Value.end()) return &*found;
    }
    return nullptr;
}

void SocialNetworkManager::LogIn(Done done) {
    logIn_ = std::move(done);
    const int number = ++logInNumber_;
    focus_ = Engine::Get().FocusChanged.Connect([this, number](bool hasFocus) {
        if (hasFocus)
            later_.Call(timeoutSeconds, [this, number] { EndLogIn(number, "Failed To Receive Token"); });
    });
    kit_->LogIn([this, number](const std::string& problem) { EndLogIn(number, problem); });
}

void SocialNetworkManager::EndLogIn(int number, const std::string& problem) {
    if (number != logInNumber_) return;
    if (!logIn_) {
        // The login came after the timeout: the game has continued without it
        if (problem.empty()) kit_->LogOut();
        return;
    }
    focus_.Disconnect();
    const Done done = std::exchange(logIn_, {});
    done(problem);
}

void SocialNetworkManager::LogOut() {
    kit_->LogOut();
    ++session_;
    for (People* people : {&player_, &friendsInApp_, &friendsNotInApp_}) people->Clear();
    groups_.clear();
}

/// Wraps `receiver` so that it is called once: with the answer, or with an error after the timeout. A later answer only
/// updates `memory`.
ISocialNetwork::Users SocialNetworkManager::MakeCachingReceiver(People& memory, Users receiver) {
    const auto waiting = std::make_shared<Users>(std::move(receiver));
    const auto tell = [waiting](const std::string& problem, const std::vector<SocialNetworkUser>& users) {
        if (const Users waits = std::exchange(*waiting, {})) waits(problem, users);
    };
    later_.Call(timeoutSeconds, [tell] { tell(noAnswer, {}); });
    return [this, &memory, tell, session = session_](const std::string& problem,
                                                     const std::vector<SocialNetworkUser>& users) {
        if (problem.empty() && session == session_) {
            memory.Store(users);
            // A friend who has just begun to play may be in both lists. The later answer is right.
            People* const others = &memory == &friendsInApp_      ? &friendsNotInApp_
                                   : &memory == &friendsNotInApp_ ? &friendsInApp_
                                                                  : nullptr;
            if (others)
                std::erase_if(others->Value, [&](const SocialNetworkUser& each) {
                    return std::ranges::count(users, each.Id, &SocialNetworkUser::Id) > 0;
                });
            UsersUpdated.Raise();
        }
        tell(problem, users);
    };
}

void SocialNetworkManager::AskForPlayer(Users receiver) {
    if (player_.IsFresh()) return receiver("", std::vector(player_.Value));
    kit_->AskForPlayer(MakeCachingReceiver(player_, std::move(receiver)));
}

void SocialNetworkManager::AskForFriends(bool whoPlay, Users receiver) {
    People& memory = whoPlay ? friendsInApp_ : friendsNotInApp_;
    if (memory.IsFresh()) return receiver("", std::vector(memory.Value));
    kit_->AskForFriends(whoPlay, MakeCachingReceiver(memory, std::move(receiver)));
}

bool SocialNetworkManager::IsGroupMember(const std::string& groupId) const {
    const auto known = groups_.find(groupId);
    return known != groups_.end() && known->second.Value;
}
void SocialNetworkManager::StoreMembership(const std::string& groupId, bool isMember) {
    Group(groupId).Store(isMember);
    GroupsUpdated.Raise();
}
void SocialNetworkManager::CheckGroupMembership(const std::string& groupId, Answer receiver) {
    if (const TimedCache<bool>& known = Group(groupId); known.IsFresh()) return receiver("", known.Value);
    kit_->CheckGroupMembership(groupId, [this, groupId, receiver = std::move(receiver), session = session_](
                                            const std::string& problem, bool isMember) {
        if (problem.empty() && session == session_) StoreMembership(groupId, isMember);
        receiver(problem, isMember);
    });
}

void SocialNetworkManager::JoinGroup(const std::string& groupId, Done done) {
    const auto isOver = std::make_shared<bool>(false);
    later_.Call(timeoutSeconds, [done, isOver] {
        if (!std::exchange(*isOver, true)) done(noAnswer);
    });
    kit_->JoinGroup(groupId, [this, groupId, done = std::move(done), isOver,
                              session = session_](const std::string& problem) {
        const bool isLate = std::exchange(*isOver, true);
        if (problem.empty() && session == session_) StoreMembership(groupId, true);
        if (problem.empty() || !isLate) done(problem);
    });
}

}  // namespace kestrova::platform
