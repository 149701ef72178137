#pragma once

#include "networking/rest_client.h"
#include "tests/platform/scripted_http.h"

#include <thread>

namespace kestrova {

/// Runs frames until all answers have been parsed, which happens on another thread. Game time stands still while it
/// waits for the thread, because that takes long on a busy machine.
template <class Step>
void SettleAnswers(networking::RestClient& client, platform::ScriptedHttp& http, Step step) {
    for (int quietFrames = 0; quietFrames < 20;) {
        const bool isReading = client.IsWaiting() && http.Waiting() == 0;
        step(isReading ? 0 : 0.01);
        quietFrames = isReading ? 0 : quietFrames + 1;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

}  // namespace kestrova
