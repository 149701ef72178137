#pragma once

#include "networking/game_operation.h"

namespace kestrova::model {

/// Sends a request. The handler hears its answer as long as `answers` lives. False: too much waits already.
template <class T, class Handler>
bool Ask(Connection& answers, const networking::Request<T>& request, Handler handler) {
    answers += request->Succeeded.Connect(std::move(handler));
    return request->Send();
}

}  // namespace kestrova::model
