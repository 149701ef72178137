#pragma once

#include "model/player/player_resources.h"
#include "networking/game_operation.h"

namespace kestrova::model {

/// Sends a request. The handler hears its answer as long as `answers` lives. False: too much waits already.
template <class T, class Handler>
bool Ask(Connection& answers, const networking::Request<T>& request, Handler handler) {
    answers += request->Succeeded.Connect(std::move(handler));
    return request->Send();
}

/// The same for what costs or brings something: that is counted at once. Older answers do not know of it yet and would give
/// it back; this one does.
template <class T, class Handler>
bool AskAndCount(Connection& answers, PlayerResources& resources, const PlayerResourcesEventArgs& change,
                 const networking::Request<T>& request, Handler handler) {
    const auto expected = std::make_shared<PlayerResourcesEventArgs>();
    answers += request->Succeeded.Connect([expected] { *expected = {}; });
    if (!Ask(answers, request, std::move(handler))) return false;
    *expected = change;
    resources.Expect(expected);
    return true;
}

}  // namespace kestrova::model
