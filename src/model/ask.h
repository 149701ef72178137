#pragma once

#include "model/pending.h"
#include "networking/game_operation.h"

namespace kestrova::model {

/// Sends a request and calls `handler` with the answer, unless `answers` is destroyed before. The returned Pending is
/// true until the request was answered or dropped. If the request queue is full, nothing is sent and it is false at
/// once.
template <class T, class Handler>
Pending Ask(Connection& answers, const networking::Request<T>& request, Handler handler) {
    // Connect this before the handler, so that `order` is already false inside the handler.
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
