#include "local_server/server.h"

#include "configuration/weapon.h"
#include "foundation/control_characters.h"
#include "foundation/device_clock.h"
#include "foundation/json/register_record.h"
#include "local_server/endpoint.h"
#include "local_server/missions.h"
#include "local_server/other_players.h"
#include "networking/dto/disk_full_message.h"

#include <cstdio>

namespace kestrova::local_server {

REGISTER_RECORD(Fault)

using namespace networking;

namespace {

/// Logs a line to standard error. The game's log may only be used by its own thread.
void LogError(const std::string& line) {
    constexpr int most = 1'000;  // characters: an error may quote a long request
    std::fprintf(stderr, "server: %s %.*s\n", ToText(UtcNow()).c_str(), most, ReplaceControls(line).c_str());
}

Answer Refuse(int status, ResponseError error) { return {.Status = status, .Body = ToJson(error)}; }

Answer RefuseToStore() { return Refuse(503, {.Message = std::string(DiskFullMessage)}); }

/// The error code for a request to this path whose body is not valid.
ApiErrorCode InvalidBodyCode(std::string_view path) {
    if (path.ends_with("/register")) return ApiErrorCode::InvalidRegisterRequestDTO;
    if (path.ends_with("/login")) return ApiErrorCode::InvalidLoginRequestDTO;
    if (path.ends_with("/connect") || path.ends_with("/relink"))
        return ApiErrorCode::InvalidSocialConnectRequestDTO;
    return ApiErrorCode::InternalServerError;
}

bool ReplacesAnswer(FaultKind kind) {
    return kind == FaultKind::Code || kind == FaultKind::Status || kind == FaultKind::Html ||
           kind == FaultKind::FullDisk;
}

Answer MakeFaultyAnswer(const Fault& fault) {
    switch (fault.Kind) {
        case FaultKind::Code:
            return Refuse(409, {.Code = ApiErrorCode(fault.Value), .Message = "On demand."});
        case FaultKind::Status: return {.Status = fault.Value};
        case FaultKind::FullDisk: return RefuseToStore();
        default:
            return {
                .Status = 502, .Body = "<html><body><h1>502 Bad Gateway</h1></body></html>", .IsHtml = true};
    }
}

}  // namespace

Server::Server(ServerOptions options) : realm_(std::make_unique<Realm>(std::move(options))) {
    // Reads the tables that are otherwise read on first use, so that a mistake in them ends the start with its message.
    ArmyName(0);
    Weapon::Of(noWeapon);
    WeighedMission::Of("");
    if (realm_->Options.IsStandalone) LogLastLogin();
}

Server::~Server() = default;

bool Server::ChecksSignatures() const { return !realm_->Options.PublicKey.empty(); }

void Server::AddFault(Fault fault) {
    const std::lock_guard lock(mutex_);
    if (fault.Kind == FaultKind::Maintenance)
        realm_->MaintainedTill = realm_->Now() + TimeSpan::Minutes(fault.Value);
    else faults_.push_back(std::move(fault));
}

void Server::AdvanceClock(TimeSpan time) {
    const std::lock_guard lock(mutex_);
    realm_->Ahead += time;
}

const Fault* Server::TakeFault(const Question& question) {
    const std::string request = question.Verb + " " + question.Path;
    for (auto fault = faults_.begin(); fault != faults_.end(); ++fault) {
        if (!request.starts_with(fault->Match)) continue;
        if (fault->Skip > 0) {
            --fault->Skip;
            continue;
        }
        current_ = *fault;
        if (--fault->Times <= 0) faults_.erase(fault);
        return &current_;
    }
    return nullptr;
}

Answer Server::Handle(const Question& question) {
    if (realm_->Options.AcceptsDeveloperRequests && question.Path.starts_with("/local/"))
        return HandleDeveloperRequest(question);
    const std::lock_guard lock(mutex_);
    const Fault* fault = TakeFault(question);
    if (fault && ReplacesAnswer(fault->Kind)) return MakeFaultyAnswer(*fault);
    Answer answer = Reply(question);
    if (answer.Status != 200) LogProblem(question, answer);
    if (fault && fault->Kind == FaultKind::Delay) answer.Delay = TimeSpan::FromMilliseconds(fault->Value);
    else if (fault) answer.Loss = fault->Kind == FaultKind::Drop ? Loss::Drop : Loss::Reset;
    return answer;
}

/// Logs whether the store is empty, as after a wrong path, and whether the clock has leapt since the last login: the
/// players' subscriptions would end too early. While the server runs, its clock cannot leap.
void Server::LogLastLogin() {
    const DateTime last = realm_->Storage.LastLogin();
    if (last == DateTime()) return LogError("There are no players yet.");
    const double days = (realm_->Now() - last).TotalDays();
    if (std::abs(days) > 1)
        LogError(Format("By this machine's clock, {0:F1} days have passed since the last login, at {1}.",
                        days, ToText(last)));
}

/// Logs which request of which player was refused or has failed, and why.
void Server::LogProblem(const Question& question, const Answer& answer) {
    constexpr int firstFailure = 500;
    if (answer.Status < firstFailure && !realm_->Options.IsStandalone) return;
    std::string player = "unknown";
    try {  // any session, even if it has expired
        player = realm_->Storage.FindPlayerOfSession(question.Token, DateTime()).value_or(player);
    } catch (const InputOutputError&) {}  // a store that can't be read: the line below says so
    LogError(Format("player {0}: {1} {2}: {3} {4}", player, question.Verb, question.Path, answer.Status,
                    answer.Body));
}

Answer Server::Reply(const Question& question) {
    try {
        Endpoint::Parts parts;
        const Endpoint* endpoint = Endpoint::Find(question.Verb, question.Path, parts);
        // Not 404, which the client would take for the answer of another server.
        if (!endpoint)
            return Refuse(500, {.Message = Format("There is no {0} {1}.", question.Verb, question.Path)});
        return RunEndpoint(question, *endpoint, parts);
    } catch (const Refusal& refusal) {
        return Refuse(409, refusal.Answer);
    } catch (const Unauthorized& refusal) {
        return Refuse(401, {.Code = ApiErrorCode::RequestNotAuthorized, .Message = refusal.what()});
    } catch (const DamagedProfile& damaged) {
        const bool isKept = realm_->Options.IsStandalone;
        LogError(Format("The profile of player {0} is damaged{1}: {2}", damaged.Player,
                        isKept ? "" : " and set aside", damaged.what()));
        if (isKept) return Refuse(503, {.Message = "The player's profile is damaged."});
        realm_->Storage.RetireDamagedProfile(damaged.Player);
        return Reply(question);  // the player is unknown now
    } catch (const NewerProfile& newer) {
        return Refuse(503, {.Message = newer.what()});
    } catch (const LockedStore& locked) {
        return Refuse(503, {.Message = locked.what()});
    } catch (const SerializationError& error) {
        const ApiErrorCode code = InvalidBodyCode(question.Path);
        return Refuse(code == ApiErrorCode::InternalServerError ? 500 : 409,
                      {.Code = code, .Message = error.what()});
    } catch (const StorageError& error) {
        LogError(error.what());
        return RefuseToStore();
    } catch (const std::exception& error) { return Refuse(500, {.Message = error.what()}); }
}

Answer Server::RunEndpoint(const Question& question, const Endpoint& endpoint, const Endpoint::Parts& parts) {
    Store::Transaction change(realm_->Storage);
    Visit visit{.Realm = *realm_, .Question = question, .Now = realm_->Now()};
    Answer answer{.Body = endpoint.Run(visit, parts)};
    change.Commit();
    return answer;
}

}  // namespace kestrova::local_server
