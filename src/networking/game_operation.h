#pragma once

#include "foundation/format.h"
#include "foundation/json/json.h"
#include "foundation/json/register_record.h"
#include "foundation/json/value.h"
#include "foundation/text_utils.h"
#include "networking/dto/response_ok.h"
#include "networking/operation.h"
#include "networking/request_texts.h"

#include <source_location>

namespace kestrova::networking {

struct PlayerDTO;

/// The connection data and services that all requests to the game server share.
struct ServerAccess {
    RestClient& Client;
    IKestrovaOperationsFailureHandler& FailureHandler;
    std::function<void()> SynchronizeOffers = [] {};
    /// Called for each profile that the server sends.
    std::function<void(const PlayerDTO&)> StoreMissions = [](const PlayerDTO&) {};
    std::string ClientVersion{};
    std::string ServerUrl{};
    std::string AuthToken{};  // the token of the session; each request copies it when it is created
};

/// The path of a request, with the pattern and the values from which it was made.
struct RequestPath {
    RequestPath(const char* text) : Text(text), Pattern(text) {}
    RequestPath(const std::string& text) : Text(text), Pattern(text) {}
    RequestPath(std::string text, std::string pattern, std::vector<FormatArgument> values)
        : Text(std::move(text)), Pattern(std::move(pattern)), Values(std::move(values)) {}
    std::string Text, Pattern;  // "/api/chests/open/2", "/api/chests/open/{0}"
    /// Only used for the log, which shows names of enumerations instead of numbers
    std::vector<FormatArgument> Values;
};

/// LogValuesOf(result, AnswerFacts) returns the values of a request's result that are logged. Overload it for each type
/// of result with such values. AnswerFacts is an empty tag by which the compiler finds the overloads.
struct AnswerFacts {};
using Facts = std::vector<FormatArgument>;
struct AnyResult {
    template <class T>
    AnyResult(const T&) {}
};
inline Facts LogValuesOf(const AnyResult&, AnswerFacts) { return {}; }

/// The base class of requests to the game server. Contains everything that does not depend on the type of the answer.
class GameOperation : public Operation {
public:
    GameOperation(ServerAccess& server, RequestType verb, const RequestPath& path, std::string body);
    std::string Body() const override { return body_; }
    std::string Name() const override { return name_.empty() ? Operation::Name() : name_; }
    void HandleExpiredSession() override;
    /// Sets the request's name to the name of the function that creates it, such as "SellSoldier".
    void NameAfter(const std::source_location& maker);

protected:
    void ProcessResponseError(const HttpResponse& response, const ResponseError* error) override;
    /// Handles an error that the server has sent. Override it for requests that handle certain error codes themselves.
    virtual void ProcessApiError(const ResponseError& error);
    /// Parses the body of an answer. Any thread may call it. Throws SerializationError if the answer has no ServerTime,
    /// because every answer of the game server has one.
    template <class Answer>
    static std::shared_ptr<const Answer> ReadAnswer(const std::string& body) {
        const auto answer = std::make_shared<const Answer>(FromJson<Answer>(body));
        if (answer->ServerTime == DateTime()) throw SerializationError("The answer has no server time.");
        return answer;
    }
    void ProcessEnvelope(const Envelope& envelope) const;
    void LogAnswer(const std::type_info& type, const Facts& facts) const;
    /// Adds the header Request-Id to a request that changes something. By this id the server recognises a repeated
    /// request, so that it does not execute it twice.
    void AddRequestId();
    /// Whether the request is sent again after the next login if the server refuses it because the session has expired.
    virtual bool IsSentAfterLogin() const { return true; }
    /// Arranges that the request is sent again after the next login, with the same Request-Id.
    void SendAfterLogin();

private:
    ServerAccess& server_;
    const RequestTexts* const texts_;
    std::string body_, name_;
    bool wasRepeated_ = false;
};

/// A request to the game server that converts the answer's Content to a T and raises Succeeded with it. `Interface` is
/// the class through which callers use the request.
template <class Interface, class T, class Content>
class AuthorizedOperationOf : public GameOperation, public Interface {
public:
    using Convert = std::function<T(const Content& content)>;

    AuthorizedOperationOf(ServerAccess& server, RequestType verb, const RequestPath& path, Convert convert,
                          std::string body = {})
        : GameOperation(server, verb, path, std::move(body)), convert_(std::move(convert)) {}

    bool Send() override {
        AddRequestId();
        return SendToClient();
    }

protected:
    Reader MakeReader() override {
        return [this](const std::string& body) -> std::function<void()> {
            return [this, answer = ReadAnswer<Answer>(body)] {
                ProcessEnvelope(*answer);
                const T result = convert_(ContentOf(*answer));
                LogAnswer(typeid(T), LogValuesOf(result, AnswerFacts()));
                this->Succeeded.Raise(result);
            };
        };
    }

private:
    // std::optional, because otherwise a missing record would be read as a default one: the player would have no gold
    // and no stars.
    using Answer = ResponseOk<std::conditional_t<IsRecord<Content>, std::optional<Content>, Content>>;
    static const Content& ContentOf(const Answer& answer) {
        if constexpr (!IsRecord<Content>) return answer.Content;
        else if (answer.Content) return *answer.Content;
        else throw SerializationError("The answer has no content.");
    }

    Convert convert_;
};
template <class T, class Content>
using AuthorizedOperation = AuthorizedOperationOf<IAsyncOperation<T>, T, Content>;

/// A request that has not been sent yet, as components return it.
template <class T>
using Request = std::shared_ptr<IAsyncOperation<T>>;

/// Converts a value for a path: texts are URL-encoded, enumerations are written as numbers.
template <class T>
std::string PathPart(const T& value) {
    if constexpr (std::is_enum_v<T>) return std::to_string(int(value));
    else if constexpr (std::is_convertible_v<T, std::string_view>) return UrlEncode(value);
    else return Format("{0}", value);
}
/// Fills the placeholders of a path such as "/api/chests/open/{0}". Values without a placeholder are only used for the
/// log.
template <class... Args>
RequestPath MakePath(std::string_view pattern, const Args&... values) {
    return {Format(pattern, PathPart(values)...), std::string(pattern), {FormatArgument(values)...}};
}

/// Creates a request and names it after the calling function, `maker`. A helper function that calls this must pass on
/// the `maker` of its own caller.
template <class Content, class Convert, class T = std::invoke_result_t<Convert, const Content&>>
Request<T> MakeOperation(ServerAccess& server, RequestType verb, const RequestPath& path, Convert convert,
                         std::string body = {},
                         const std::source_location& maker = std::source_location::current()) {
    const auto operation =
        std::make_shared<AuthorizedOperation<T, Content>>(server, verb, path, convert, std::move(body));
    operation->NameAfter(maker);
    return operation;
}
/// Creates a request whose answer has no content.
Request<EventArgs> MakeOperation(ServerAccess& server, RequestType verb, const RequestPath& path,
                                 std::string body = {},
                                 const std::source_location& maker = std::source_location::current());

}  // namespace kestrova::networking
