#pragma once

#include "networking/game_operation.h"

namespace kestrova::networking {

/// A request whose sender wants to hear that it was refused.
template <class T>
class IRefusableOperation : public IAsyncOperation<T> {
public:
    Event<> Refused;  // for the one reason that this request knows of
    Event<> Failed;   // for whatever reason, that one included
};

/// How a request takes refusals.
struct RefusalRules {
    ApiErrorCode Expected{};         // told by Refused; players see nothing of it
    bool IsExpectedShown = false;    // unless they shall
    bool IsFailureToldLast = false;  // after everybody else has dealt with it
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
