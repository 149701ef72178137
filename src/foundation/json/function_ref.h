#pragma once

#include <memory>
#include <type_traits>
#include <utility>

namespace kestrova {

template <class>
class FunctionRef;

/// A reference to any callable, for parameters. Don't store it: the callable may end with the call.
template <class Result, class... Args>
class FunctionRef<Result(Args...)> {
public:
    template <class F>
        requires(!std::is_same_v<std::remove_cvref_t<F>, FunctionRef>)
    FunctionRef(F&& function)
        : callable_(const_cast<void*>(static_cast<const void*>(std::addressof(function)))) {
        call_ = [](void* callable, Args... args) -> Result {
            return (*static_cast<std::remove_reference_t<F>*>(callable))(std::forward<Args>(args)...);
        };
    }
    Result operator()(Args... args) const { return call_(callable_, std::forward<Args>(args)...); }

private:
    void* callable_;
    Result (*call_)(void*, Args...);
};

}  // namespace kestrova
