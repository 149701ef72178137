#pragma once

#include "engine/core.h"
#include "platform/http_client.h"
#include "platform/log/file_object_queue.h"
#include "platform/log/log_object.h"

namespace kestrova::platform {

/// Sends warnings and errors to the log service Datadog in small batches. Unsent lines are kept in a file.
class DatadogLogWriter : public ILogWriter {
public:
    struct Settings {
        std::string Host;    // https is the default scheme; empty: lines are queued but not sent
        std::string ApiKey;  // part of the URL, so never log the URL
        std::string ClientVersion;
    };
    static constexpr const char* FILE_NAME = "DatadogLogQueue.txt";
    static constexpr double sendRate = 5;  // seconds of game time between two batches
    static constexpr std::size_t queueSize = 1000;
    static constexpr std::size_t batchSize = 5;

    DatadogLogWriter(Settings settings, const Files& files, IHttpClient& http);
    ~DatadogLogWriter() override { SaveQueue(); }
    void SetConfiguration(LogLevel minLogLevel) override { level_ = LevelLogFilter(minLogLevel); }
    void WriteLog(const LogObject& logObject) override;
    void Frame();  // called by the engine in each frame

private:
    bool CanEnqueueReport(const LogObject& logObject) const;
    bool CanSendReport() const;
    void SaveQueue();
    void SendLogs(const std::vector<LogObject>& batch);

    Settings settings_;
    LogObjectFilter level_, version_, message_;
    FileObjectQueue<LogObject> sendQueue_;
    IHttpClient& http_;
    double lastLogSendTime_ = 0;
    double savedAt_ = -1;
    bool isSaved_ = true;
    /// Expires with the writer, so that answers which arrive later are ignored.
    std::shared_ptr<bool> isAlive_ = std::make_shared<bool>(true);
    Connection frame_;
};

}  // namespace kestrova::platform
