#include "foundation/json/json.h"
#include "foundation/json/register_record.h"
#include "local_server/call.h"

namespace kestrova::local_server {

using namespace networking;

// Requests with which developers control a running server: POST /local/faults, POST /local/clock, GET and PUT
// /local/profile?ID. They need no session, so only a server with AcceptsDeveloperRequests answers them.

struct ClockChange {
    RECORD(ClockChange)
    FIELD(TimeSpan, Advance)
};
REGISTER_RECORD(ClockChange)

Answer Server::HandleDeveloperRequest(const Question& question) try {
    const std::string request = question.Verb + " " + question.Path;
    const std::string player = question.Query.empty() ? "1" : question.Query;
    if (request == "POST /local/faults") AddFault(FromJson<Fault>(question.Body));
    else if (request == "POST /local/clock") AdvanceClock(FromJson<ClockChange>(question.Body).Advance);
    else if (request == "GET /local/profile") {
        const std::lock_guard lock(mutex_);
        const auto stored = realm_->Profiles.Open(player);
        return stored ? Answer{.Body = ToJson(stored->Profile)} : Answer{.Status = 404};
    } else if (request == "PUT /local/profile") {
        auto profile = FromJson<ServerProfile>(question.Body);  // throws for an invalid profile
        const std::lock_guard lock(mutex_);
        realm_->Profiles.Save({.Profile = std::move(profile)});
    } else return {.Status = 404};
    return {.Body = "{}"};
} catch (const Error& error) { return {.Status = 400, .Body = error.what()}; }

}  // namespace kestrova::local_server
