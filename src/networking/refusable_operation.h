#pragma once

#include "networking/game_operation.h"

namespace kestrova::networking {

/// A request whose sender handles a refusal.
template <class T>
class IRefusableOperation : public IAsyncOperation<T> {
public:
    Event<> Refused;  // with the error code that this request expects
    Event<> Failed;   // for any reason, including an expected refusal
};

/// How a request handles refusals.
struct RefusalRules {
    ApiErrorCode Expected{};         // raises Refused without a message to the player
    bool IsExpectedShown = false;    // true: the player sees a message, too
    bool IsFailureToldLast = false;  // true: raises Failed after all other handling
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
