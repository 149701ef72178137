#pragma once

#include "model/pending.h"
#include "networking/game_operation.h"

namespace kestrova::model {

/// Sends a request. The result is true until the request has been answered or dropped; it is false at once if the request
/// queue is full. `handler` gets the answer, unless `answers` is destroyed before.
template <class T, class Handler>
Pending Ask(Connection& answers, const networking::Request<T>& request, Handler handler) {
    /// Connected first, so that it is already false inside the handler
    const Pending order(request->Succeeded);
    answers += request->Succeeded.Connect(std::move(handler));
    return request->Send() ? order : Pending();
}
/// Sends a request whose answer needs no handling.
template <class T>
Pending Ask(const networking::Request<T>& request) {
    Connection nobody;
    return Ask(nobody, request, [] {});
}

}  // namespace kestrova::model
