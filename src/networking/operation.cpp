#include "networking/operation.h"

#include "engine/core.h"
#include "foundation/background_task.h"
#include "foundation/format.h"
#include "foundation/json/json.h"
#include "foundation/json/register_record.h"
#include "foundation/logger.h"
#include "networking/rest_client.h"

#include <algorithm>

namespace kestrova::networking {

namespace {

/// Runs the routines that wait until a body was parsed on another thread.
class AsyncDeserializationResultAnalyst : public LazyPersistentSingleton<AsyncDeserializationResultAnalyst> {
};

bool IsHtml(const std::string& text) {
    constexpr std::string_view mark = "</html>";
    const auto found =
        std::ranges::search(text, mark, {}, [](char c) { return char(std::tolower(std::uint8_t(c))); });
    return !found.empty();
}

}  // namespace

std::string ToText(const HttpResponse& response) {
    return EnumName(response.StatusCode) + " Response: " + MaskCredentials(response.DataAsText);
}

std::string Operation::Name() const { return ClassName(typeid(*this)); }

bool Operation::SendToClient() { return restClient_.SendRequest(shared_from_this()); }

void Operation::RemoveHeader(const std::string& name) {
    std::erase_if(headers_, [&](const Header& each) { return each.Name == name; });
}
void Operation::AddHeader(const std::string& name, const std::string& value) {
    RemoveHeader(name);
    headers_.push_back({name, value});
}

void Operation::LogNoAnswer(std::string_view problem) const {
    // Without the URL's query, because it may contain the device's id
    Logger::LogError(Format("No answer from {0}: {1}", Uri.substr(0, Uri.find('?')), problem),
                     DebugGroup::REST_CLIENT);
}

void Operation::RejectAnswer(std::string_view problem) const {
    LogNoAnswer(problem);
    failureHandler_.HandleInvalidResponseDataFormat();
}

void Operation::HandleResponse(const HttpResponse& response) {
    Logger::Log(Format("Handling response: {0}. {1} ", Uri, ToText(response)), DebugGroup::BASE_OPERATION);
    if (response.StatusCode == HttpStatusCode::OK) HandleOk(response.DataAsText);
    else HandleRefusal(response);
}

void Operation::HandleOk(const std::string& body) {
    struct Job {
        std::function<void()> Telling;
        std::unique_ptr<BackgroundTask> Task;
    };
    const auto job = std::make_shared<Job>();
    job->Task = std::make_unique<BackgroundTask>(
        [job = job.get(), read = MakeReader(), body] { job->Telling = read(body); });
    const auto self = shared_from_this();
    AsyncDeserializationResultAnalyst::Instance()->StartRoutine([self, job]() -> Routine {
        co_await Until([job] { return job->Task->IsCompleted(); });
        self->Finish(job->Telling, job->Task->Error());
    });
}

/// Ends the request after the answer's body was parsed. Calls `telling`, which raises Succeeded. If `error` is set or a
/// handler throws, logs that and shows the player a message. In each case the next request can be sent then.
void Operation::Finish(const std::function<void()>& telling, const std::exception_ptr& error) {
    struct Handled {
        bool& Flag;
        ~Handled() { Flag = true; }
    } const handled{isResponseHandled_};
    if (!restClient_.IsFromCurrentLogin(*this)) return;
    receiveTime_ = UtcNow();  // set after parsing, because the device may have been asleep during it
    try {
        if (error) std::rethrow_exception(error);
        telling();
    } catch (const std::exception& wrong) {
        const bool isUnreadable = dynamic_cast<const SerializationError*>(&wrong);
        Logger::LogError(
            Format(isUnreadable
                       ? "An error has occurred while handling response. Error message: {1}"
                       : "An error has occurred while handling response of operation {0}. Error message: {1}",
                   Name(), wrong.what()),
            DebugGroup::BASE_OPERATION);
        if (isUnreadable) RejectAnswer(wrong.what());
        // An error in the game itself, since the answer was readable
        else failureHandler_.HandleInternalServerError();
    }
}

void Operation::HandleUnsent() {
    isResponseHandled_ = true;
    failureHandler_.HandleInternalServerError();
}

void Operation::HandleRefusal(const HttpResponse& response) {
    std::optional<ResponseError> error;
    if (!response.DataAsText.empty() && !IsHtml(response.DataAsText)) {
        try {
            error = FromJson<ResponseError>(response.DataAsText);
        } catch (const SerializationError& wrong) {
            Logger::LogError(
                Format(
                    "An error has occurred while deserializing error response. StatusCode: {0}, Message: {1}",
                    response.StatusCode, wrong.what()),
                DebugGroup::BASE_OPERATION);
        }
    }
    isResponseHandled_ = true;  // set before ProcessResponseError, which may send the operation again
    ProcessResponseError(response, error ? &*error : nullptr);
}

void Operation::ProcessResponseError(const HttpResponse& response, const ResponseError* error) {
    const auto warn = [&](std::string_view what) {
        Logger::LogWarning(Format("{0} Operation: {1}. {2}", what, Name(), ToText(response)),
                           DebugGroup::BASE_OPERATION);
    };
    if (response.StatusCode == HttpStatusCode::ServiceUnavailable) {
        warn("Service is unavailable.");
        failureHandler_.HandleServiceUnavailable(shared_from_this(), error);
    } else if (response.StatusCode == HttpStatusCode::InternalServerError) {
        warn("Internal Server Error.");
        failureHandler_.HandleInternalServerError();
    } else {  // even if the body is valid JSON: it may come from a gateway
        RejectAnswer(Format("HTTP status {0}", int(response.StatusCode)));
    }
}

}  // namespace kestrova::networking
