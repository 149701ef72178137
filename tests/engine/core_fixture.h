#pragma once

#include "engine/core.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace kestrova {

using Lines = std::vector<std::string>;

/// An engine that the test advances frame by frame, with a journal of the hooks that ran and the log.
class CoreTest : public testing::Test {
protected:
    CoreTest() {
        Journal.clear();
        Log.clear();
        EngineLog::SetCapture([](std::string_view message, std::string_view trace, LogKind) {
            trace = trace.substr(0, trace.find('\n'));  // without the functions of an exception
            Log.push_back(std::string(message) + (trace.empty() ? "" : " | ") + std::string(trace));
        });
    }
    ~CoreTest() override { EngineLog::SetCapture({}); }

    void Step(double seconds = 0.1) { Game.RunFrame(seconds); }
    static Lines TakeJournal() { return std::exchange(Journal, {}); }

    Engine Game;

public:
    static inline Lines Journal;
    static inline Lines Log;
};

/// Writes each hook that runs into the journal: "Trooper Created".
class HookRecorder : public Component {
public:
    void Created() override { Note("Created"); }
    void Enabled() override { Note("Enabled"); }
    void FirstFrame() override { Note("FirstFrame"); }
    void Frame() override { Note("Frame"); }
    void LateFrame() override { Note("LateFrame"); }
    void Disabled() override { Note("Disabled"); }
    void Destroyed() override { Note("Destroyed"); }

private:
    void Note(const char* hook) const { CoreTest::Journal.push_back(Object().Name + ' ' + hook); }
};

}  // namespace kestrova
