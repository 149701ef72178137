#pragma once

#include "engine/core.h"
#include "platform/http_client.h"
#include "platform/log/file_object_queue.h"
#include "platform/log/log_object.h"

namespace kestrova::platform {

/// Sends warnings and errors to the people who mend them, a few at a time. What has not left yet is kept in a file.
class DatadogLogWriter : public ILogWriter {
public:
    struct Settings {
        std::string Host;    // none: everything waits; without a scheme: https
        std::string ApiKey;  // goes into the address, so the address never reaches a log
        std::string ClientVersion;
    };
    static constexpr const char* FILE_NAME = "DatadogLogQueue.txt";
    static constexpr double sendRate = 5;  // seconds of the game between a send and the next
    static constexpr std::size_t queueSize = 1000;
    static constexpr std::size_t batchSize = 5;

    DatadogLogWriter(Settings settings, const Files& files, IHttpClient& http);
    ~DatadogLogWriter() override { SaveQueue(); }
    void SetConfiguration(LogLevel minLogLevel) override { level_ = LevelLogFilter(minLogLevel); }
    void WriteLog(const LogObject& logObject) override;
    void Frame();  // connected to the engine's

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
    std::shared_ptr<bool> isAlive_ = std::make_shared<bool>(true);  // answers may come later than the end
    Connection frame_;
};

}  // namespace kestrova::platform
