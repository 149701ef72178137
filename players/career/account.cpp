#include "players/career/account.h"

namespace kestrova::career {

using namespace networking;

Account::Account(local_server::Server& server, DateTime& now,
                 const Ref<configuration::ClientConfig>& document, std::string device)
    : Now(now), Rules(document), server_(server), device_(std::move(device)) {
    RegisterRequestDTO request;
    request.DeviceId = device_;
    request.ArmyName = "Army";
    request.Country = "DE";
    const auto answer =
        Ask<RegistrationResponseDTO>("POST", "/api/account/device/register", ToJson(request)).value();
    version_ = answer.Config->Version;
    Player = answer.Player;
    token_ = Player->AuthToken;
}

void Account::LogIn() {
    LoginRequestDTO request;
    request.DeviceId = device_;
    request.ClientConfigVersion = version_;
    const auto answer = Ask<LoginResponseDTO>("POST", "/api/account/device/login", ToJson(request)).value();
    token_ = answer.Player->AuthToken;
    ReloadProfile();
}

local_server::Answer Account::Send(const std::string& verb, const std::string& path,
                                   const std::string& body) {
    local_server::Answer answer = server_.Handle({.Verb = verb, .Path = path, .Token = token_, .Body = body});
    if (answer.Status >= 500) throw InvalidOperationError(path + ": " + answer.Body);
    return answer;
}

bool Account::Try(const std::string& verb, const std::string& path, const std::string& body) {
    return Send(verb, path, body).Status == 200;
}

bool Account::TryAndReload(const std::string& verb, const std::string& path, const std::string& body) {
    const bool isDone = Try(verb, path, body);
    if (isDone) ReloadProfile();
    return isDone;
}

/// Reads the stored profile, which is faster than a login.
void Account::ReloadProfile() {
    Profile = FromJson<local_server::ServerProfile>(
        server_.Handle({.Verb = "GET", .Path = "/local/profile", .Query = Player->Id}).Body);
    Player = Profile.Player;
}

void Account::SetFighter(int soldier, bool isFighter) {
    Try("PUT", Format("/api/soldiers/{0}/fighterstatus/{1}", soldier, isFighter ? "True" : "False"));
}

int Account::Improvement(RoomImprovementName name, RoomImprovementParameterName parameter) const {
    for (const RoomDTO& room : Player->MilitaryBase->Rooms)
        for (const RoomImprovementDTO& each : room.Improvements)
            if (each.Name == name) return int(Rules.GetImprovementParameter(name, parameter, each.Level));
    return 0;
}

std::vector<std::pair<int, RoomImprovementName>> Account::ImprovementsLeft() const {
    std::vector<std::pair<int, RoomImprovementName>> left;
    for (const RoomDTO& room : Player->MilitaryBase->Rooms)
        for (const RoomImprovementDTO& each : room.Improvements)
            if (each.Level < Rules.GetImprovementMaxLevel(each.Name))
                left.push_back({Rules.GetImprovementUpgradeCost(each.Name, each.Level).Virtual, each.Name});
    std::ranges::sort(left);
    return left;
}

std::vector<Ref<SoldierDTO>> Account::Army() const {
    std::vector<Ref<SoldierDTO>> all = Player->Army->Soldiers;
    std::ranges::stable_sort(all, std::greater(), [](const Ref<SoldierDTO>& each) {
        return 1'000 * (each->Status == SoldierStatus::Ready) + 10 * each->Level + 5 * int(each->Grade);
    });
    return all;
}

std::vector<Ref<SoldierDTO>> Account::Squad() const {
    auto squad = Army();
    squad.resize(std::min(squad.size(), std::size_t(Rules.FightingSquadLimit())));
    return squad;
}

std::vector<Ref<SoldierDTO>> Account::Fighters() const {
    std::vector<Ref<SoldierDTO>> fighters = Player->Army->Soldiers;
    std::erase_if(fighters,
                  [](const auto& each) { return !each->IsFighter || each->Status != SoldierStatus::Ready; });
    return fighters;
}

Ref<SoldierDTO> Account::Find(int soldier) const {
    return *std::ranges::find(Player->Army->Soldiers, soldier, [](const auto& each) { return each->Id; });
}

}  // namespace kestrova::career
