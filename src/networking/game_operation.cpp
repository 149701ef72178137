#include "networking/game_operation.h"

#include "engine/engine.h"
#include "foundation/constants.h"
#include "foundation/logger.h"
#include "foundation/random.h"
#include "foundation/server_time.h"

namespace kestrova::networking {

/// Logs `text` with `values`, unless `text` is empty. Exceptions, for example because `text` has too many placeholders,
/// are caught here, so that the request itself does not fail.
static void LogIfAny(std::string_view text, const std::vector<FormatArgument>& values) {
    if (text.empty()) return;
    RunGuarded([&] { Logger::Log(FormatAll(text, values), DebugGroup::NETWORKING); },
               [text] { return text; });
}

GameOperation::GameOperation(ServerAccess& server, RequestType verb, const RequestPath& path,
                             std::string body)
    : Operation(server.Client, server.FailureHandler, verb, server.ServerUrl + path.Text),
      server_(server),
      texts_(FindRequestTexts(path.Pattern)),
      body_(std::move(body)) {
    if (texts_) LogIfAny(texts_->Created, path.Values);
    AddHeader("ClientVersion", server.ClientVersion);
    AddHeader("ApiVersion", Constants::Common::SERVER_API_VERSION);
    AddHeader("Content-Type", "application/json; charset=utf-8");
    if (!server.AuthToken.empty()) AddHeader("Authorization", "Bearer " + server.AuthToken);
}

void GameOperation::NameAfter(const std::source_location& maker) {
    const std::string_view signature = maker.function_name();  // "Request<T> Component::SellSoldier(int)"
    const std::string_view upToName = signature.substr(0, signature.find('('));
    name_ = upToName.substr(upToName.find_last_of(": ") + 1);
}

void GameOperation::AddRequestId() {
    // Only requests that change something need an id. All of them use another verb than GET, except those that collect
    // rewards for play time.
    if (RestRequestType != RequestType::GET || Uri.ends_with("/collect")) AddHeader("Request-Id", NewGuid());
}

void GameOperation::HandleExpiredSession() {
    if (IsSentAfterLogin() && !std::exchange(wasRepeated_, true)) SendAfterLogin();
    // This request would have changed something and is not repeated. An empty function tells the handler to inform the
    // player.
    else if (RestRequestType != RequestType::GET) FailureHandler().SendAfterLogin({});
}

void GameOperation::SendAfterLogin() {
    FailureHandler().SendAfterLogin([self = shared_from_this(), this] {
        // The login may have brought new prices. By the earlier session, the server knows which the player has seen.
        const auto earlier = std::ranges::find(Headers(), "Authorization", &Header::Name);
        if (earlier != Headers().end()) AddHeader("Earlier-Authorization", std::string(earlier->Value));
        AddHeader("Authorization", "Bearer " + server_.AuthToken);
        SendToClient();
    });
}

void GameOperation::LogAnswer(const std::type_info& type, const Facts& facts) const {
    if (texts_) LogIfAny(texts_->Answered, facts);
    else Logger::Log(Format("Process {0} operation response.", Name()), DebugGroup::NETWORKING);
    Logger::Log("Executing succeeded operation event with args of type: " + ClassName(type),
                DebugGroup::BASE_OPERATION);
}

void GameOperation::ProcessEnvelope(const Envelope& envelope) const {
    if (envelope.HasNewOffers) server_.SynchronizeOffers();
    Logger::Log(Format("Updating delta time with server. Server UTC Time: {0}, Response Time: {1}",
                       envelope.ServerTime, RoundTripTime()),
                DebugGroup::NETWORKING);
    ServerTime::UpdateServerDeltaTime(envelope.ServerTime, RoundTripTime());
}

void GameOperation::ProcessResponseError(const HttpResponse& response, const ResponseError* error) {
    const HttpStatusCode status = response.StatusCode;
    if (status == HttpStatusCode::Unauthorized) {
        HandleExpiredSession();
        return FailureHandler().HandleUnauthorizedError();
    }
    const bool isRefusal =
        status == HttpStatusCode::InternalServerError || status == HttpStatusCode::Conflict;
    if (!isRefusal || !error) return Operation::ProcessResponseError(response, error);
    Logger::LogWarning(
        Format("Operation has failed with API error. Operation: {0}, API error code: {1}, Message: {2}",
               Name(), error->Code, error->Message),
        DebugGroup::NETWORKING);
    ProcessApiError(*error);
}

void GameOperation::ProcessApiError(const ResponseError& error) {
    if (error.Code == ApiErrorCode::InvalidClientVersion) {
        Logger::LogWarning("New client version is available. The client should be updated.",
                           DebugGroup::NETWORKING);
        FailureHandler().HandleNewClientVersionIsAvailable();
    } else if (error.Code == ApiErrorCode::InternalServerError) {
        Logger::LogWarning("API Internal server error.", DebugGroup::NETWORKING);
        FailureHandler().HandleInternalServerError();
    } else {
        FailureHandler().HandleUnkownApiError();
    }
}

Request<EventArgs> MakeOperation(ServerAccess& server, RequestType verb, const RequestPath& path,
                                 std::string body, const std::source_location& maker) {
    return MakeOperation<RawJson>(
        server, verb, path, [](const RawJson&) { return EventArgs(); }, std::move(body), maker);
}

}  // namespace kestrova::networking
