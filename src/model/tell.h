#pragma once

#include "model/ask.h"

namespace kestrova::model {

/// For the answer to something that the game has done at once. An older answer may have come meanwhile and undone it on
/// the screen: then the server is asked how things stand.
[[nodiscard]] std::function<void()> MendWhatWasUndone();

/// Tells the server of such a thing. False: too much waits already.
template <class T>
bool Tell(const networking::Request<T>& request) {
    const auto answer = std::make_shared<Connection>();  // as long as the request lives
    return Ask(*answer, request, [answer, mend = MendWhatWasUndone()](const T&) { mend(); });
}

}  // namespace kestrova::model
