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

/// Everything that requests to the game server share.
struct ServerAccess {
    RestClient& Client;
    IKestrovaOperationsFailureHandler& FailureHandler;
    std::function<void()> SynchronizeOffers = [] {};
    std::function<void(const PlayerDTO&)> StoreMissions = [](const PlayerDTO&) {};  // of a profile that came
    std::string ClientVersion{};
    std::string ServerUrl{};
    std::string AuthToken{};  // of the login; requests take it when they are made
};

/// Where a request goes.
struct RequestPath {
    RequestPath(const char* text) : Text(text), Pattern(text) {}
    RequestPath(const std::string& text) : Text(text), Pattern(text) {}
    RequestPath(std::string text, std::string pattern, std::vector<FormatArgument> values)
        : Text(std::move(text)), Pattern(std::move(pattern)), Values(std::move(values)) {}
    std::string Text, Pattern;           // "/api/chests/open/2", "/api/chests/open/{0}"
    std::vector<FormatArgument> Values;  // for the log, which calls enumerations by their names
};

/// What the log tells of a result. Types with something to tell have a FactsOf of their own, which takes this, too.
struct AnswerFacts {};
using Facts = std::vector<FormatArgument>;
struct AnyResult {
    template <class T>
    AnyResult(const T&) {}
};
inline Facts FactsOf(const AnyResult&, AnswerFacts) { return {}; }

/// A request in the game's own protocol. What does not depend on its answer stands here.
class GameOperation : public Operation {
public:
    GameOperation(ServerAccess& server, RequestType verb, const RequestPath& path, std::string body);
    std::string Body() const override { return body_; }
    std::string Name() const override { return name_.empty() ? Operation::Name() : name_; }
    void WaitForLogin() override;
    void NameAfter(const std::source_location& maker);  // "SellSoldier", the function that makes it

protected:
    void ProcessResponseError(const HttpResponse& response, const ResponseError* error) override;
    /// For requests that know what to do about a code of their own.
    virtual void ProcessApiError(const ResponseError& error);
    /// Reads a body, on any thread. What says not even the server's time is no answer: SerializationError.
    template <class Answer>
    static std::shared_ptr<const Answer> ReadAnswer(const std::string& body) {
        const auto answer = std::make_shared<const Answer>(FromJson<Answer>(body));
        if (answer->ServerTime == DateTime()) throw SerializationError("The answer has no server time.");
        return answer;
    }
    void ProcessEnvelope(const Envelope& envelope) const;
    void LogAnswer(const std::type_info& type, const Facts& facts) const;
    /// Sent again after a lost answer it must not be paid for twice.
    void MakeRecognizable();
    /// Whether it is sent once more when the session had expired. Not where the sender hears of the failure himself.
    virtual bool IsSentAfterLogin() const { return true; }

private:
    void SendAfterLogin();

    ServerAccess& server_;
    const RequestTexts* const texts_;
    std::string body_, name_;
    bool wasRepeated_ = false;
};

/// Reads the answer's content and turns it into what the receivers want. Interface: how they see the request.
template <class Interface, class T, class Content>
class AuthorizedOperationOf : public GameOperation, public Interface {
public:
    using Convert = std::function<T(const Content& content)>;

    AuthorizedOperationOf(ServerAccess& server, RequestType verb, const RequestPath& path, Convert convert,
                          std::string body = {})
        : GameOperation(server, verb, path, std::move(body)), convert_(std::move(convert)) {}

    bool Send() override {
        MakeRecognizable();
        return SendToClient();
    }

protected:
    Reader MakeReader() override {
        return [this](const std::string& body) -> std::function<void()> {
            return [this, answer = ReadAnswer<Answer>(body)] {
                ProcessEnvelope(*answer);
                const T result = convert_(ContentOf(*answer));
                LogAnswer(typeid(T), FactsOf(result, AnswerFacts()));
                this->Succeeded.Raise(result);
            };
        };
    }

private:
    // An empty record would look like an answer: no gold, no stars.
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

/// What components give: a request that is not yet sent.
template <class T>
using Request = std::shared_ptr<IAsyncOperation<T>>;

/// A path with its placeholders filled. Texts are escaped, enumerations become their numbers. What the pattern leaves
/// out is for the log alone.
template <class T>
std::string PathPart(const T& value) {
    if constexpr (std::is_enum_v<T>) return std::to_string(int(value));
    else if constexpr (std::is_convertible_v<T, std::string_view>) return UrlEncode(value);
    else return Format("{0}", value);
}
template <class... Args>
RequestPath MakePath(std::string_view pattern, const Args&... values) {
    return {Format(pattern, PathPart(values)...), std::string(pattern), {FormatArgument(values)...}};
}

/// The request is called like the function that asks for it here; helpers pass their own `maker` on.
template <class Content, class Convert, class T = std::invoke_result_t<Convert, const Content&>>
Request<T> MakeOperation(ServerAccess& server, RequestType verb, const RequestPath& path, Convert convert,
                         std::string body = {},
                         const std::source_location& maker = std::source_location::current()) {
    const auto operation =
        std::make_shared<AuthorizedOperation<T, Content>>(server, verb, path, convert, std::move(body));
    operation->NameAfter(maker);
    return operation;
}
/// For answers without content.
Request<EventArgs> MakeOperation(ServerAccess& server, RequestType verb, const RequestPath& path,
                                 std::string body = {},
                                 const std::source_location& maker = std::source_location::current());

}  // namespace kestrova::networking
