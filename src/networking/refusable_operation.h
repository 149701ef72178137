#pragma once

#include "networking/game_operation.h"

namespace kestrova::networking {

/// A request with events for the case that the server refuses it.
template <class T>
class IRefusableOperation : public IAsyncOperation<T> {
public:
    Event<> Refused;  // the server refused it with the error code in RefusalRules::Expected
    Event<> Failed;   // the server answered with any error, including the expected one
};

/// How a RefusableOperation handles errors from the server.
struct RefusalRules {
    ApiErrorCode Expected{};         // for this code, Refused is raised, and the player sees no message
    bool IsExpectedShown = false;    // true: the player also sees a message for the expected code
    bool IsFailureToldLast = false;  // whether Failed is raised after Refused and the messages, not before
};

template <class T, class Content>
class RefusableOperation : public AuthorizedOperationOf<IRefusableOperation<T>, T, Content> {
    using Base = AuthorizedOperationOf<IRefusableOperation<T>, T, Content>;

public:
    RefusableOperation(ServerAccess& server, RequestType verb, const RequestPath& path,
                       typename Base::Convert convert, RefusalRules rules, std::string body)
        : Base(server, verb, path, std::move(convert), std::move(body)), rules_(rules) {}

protected:
    bool IsSentAfterLogin() const override { return false; }
    void ProcessResponseError(const HttpResponse& response, const ResponseError* error) override {
        if (!rules_.IsFailureToldLast) this->Failed.Raise();
        Base::ProcessResponseError(response, error);
        if (rules_.IsFailureToldLast) this->Failed.Raise();
    }
    void ProcessApiError(const ResponseError& error) override {
        const bool isExpected = rules_.Expected != ApiErrorCode{} && error.Code == rules_.Expected;
        if (isExpected) this->Refused.Raise();
        if (!isExpected || rules_.IsExpectedShown) Base::ProcessApiError(error);
    }

private:
    RefusalRules rules_;
};

template <class Content, class Convert, class T = std::invoke_result_t<Convert, const Content&>>
std::shared_ptr<IRefusableOperation<T>> MakeRefusableOperation(
    ServerAccess& server, RequestType verb, const RequestPath& path, Convert convert, RefusalRules rules,
    std::string body = {}, const std::source_location& maker = std::source_location::current()) {
    const auto operation =
        std::make_shared<RefusableOperation<T, Content>>(server, verb, path, convert, rules, std::move(body));
    operation->NameAfter(maker);
    return operation;
}

}  // namespace kestrova::networking
