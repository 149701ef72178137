#pragma once

#include "model/pending.h"
#include "networking/game_operation.h"

namespace kestrova::model {

/// Sends a request, and says yes until its answer comes or never will; no at once: too much waits already. The handler
/// hears the answer as long as `answers` lives.
template <class T, class Handler>
Pending Ask(Connection& answers, const networking::Request<T>& request, Handler handler) {
    const Pending order(request->Succeeded);  // first: for the handler it is over
    answers += request->Succeeded.Connect(std::move(handler));
    return request->Send() ? order : Pending();
}
/// For an answer that has nothing to tell.
template <class T>
Pending Ask(const networking::Request<T>& request) {
    Connection nobody;
    return Ask(nobody, request, [] {});
}

}  // namespace kestrova::model
