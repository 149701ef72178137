#include "platform/log/bug_reporter.h"

#include "foundation/server_time.h"
#include "foundation/utf8.h"

#include <cstdio>

namespace kestrova::platform {

/// Logs exceptions of a writer: a full disk must stop neither the game nor the other writers.
template <class Work>
static void Try(Work work) {
    try {
        work();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The log cannot be kept: %s\n", error.what());
    }
}

BugReporter::BugReporter(std::function<Facts()> facts) : facts_(std::move(facts)) {
    EngineLog::SetCapture([this](std::string_view message, std::string_view trace, LogKind kind) {
        // Ignore lines that the writers log themselves. They would cause an endless recursion.
        if (message.empty() || isBusy_) return;
        isBusy_ = true;
        // Decoding replaces invalid UTF-8, which would make the queue's file invalid. It comes from damaged files, and
        // from log lines that were truncated inside a letter.
        Try([&] { LogHandler(EncodeUtf8(DecodeUtf8(message)), EncodeUtf8(DecodeUtf8(trace)), kind); });
        isBusy_ = false;
    });
}

BugReporter::~BugReporter() { EngineLog::SetCapture({}); }

void BugReporter::ConfigureLocalLogging(LogLevel minLogLevel) {
    for (const auto& writer : localWriters_) writer->SetConfiguration(minLogLevel);
}

void BugReporter::ConfigureRemoteLogging(LogLevel minLogLevel) {
    for (const auto& writer : remoteWriters_) writer->SetConfiguration(minLogLevel);
}

/// The index after the brackets with which the message begins, or 0 if it has none. Later brackets belong to the text:
/// "… At .Rooms[2] (line 7)."
static std::size_t EndOfFirstBrackets(std::string_view message) {
    return message.starts_with('[') ? message.find(']') + 1 : 0;
}

std::string BugReporter::RemoveFirstBrackets(const std::string& message) {
    const std::size_t end = EndOfFirstBrackets(message);
    if (end == 0) return message;
    const std::size_t start = message.find_first_not_of(" \t\r\n", end);
    return start == message.npos ? "" : message.substr(start);
}

std::string BugReporter::GetFirstBracketsText(const std::string& message) {
    const std::size_t end = EndOfFirstBrackets(message);
    return end ? message.substr(1, end - 2) : "";
}

void BugReporter::LogHandler(const std::string& message, std::string_view stackTrace, LogKind kind) {
    const std::string withoutTime = RemoveFirstBrackets(message);
    LogObject log(ServerTime::UtcNow(), ToLogLevel(kind), RemoveFirstBrackets(withoutTime));
    const Facts facts = facts_();
    log.AddDataObject("logGroup", GetFirstBracketsText(withoutTime));
    log.AddDataObject("stackTrace", std::string(stackTrace));
    log.AddDataObject("deviceId", facts.DeviceId);
    log.AddDataObject("playerId", facts.PlayerId);
    log.AddDataObject("playerName", facts.PlayerName);
    log.AddDataObject("clientVersion", facts.ClientVersion);
    log.AddDataObject("deviceModel", facts.DeviceModel);
    log.AddDataObject("unityVersion", facts.EngineVersion);
    log.AddDataObject("scene", facts.Scene);
    ReportLog(log);
}

void BugReporter::ReportLog(const LogObject& logObject) {
    for (const auto* const writers : {&localWriters_, &remoteWriters_})
        for (const auto& writer : *writers) Try([&] { writer->WriteLog(logObject); });
}

}  // namespace kestrova::platform
