#include "platform/log/datadog_log_writer.h"

#include "foundation/constants.h"
#include "foundation/text_utils.h"

namespace kestrova::platform {

static const std::vector<std::string> knownMessages{Constants::Log::EGL_ERROR,
                                                    Constants::Log::UNAVAILABLE_PRODUCT,
                                                    Constants::Log::GLSL_UNSUPPORTED_ARRAY_PARAMETER};

/// Adds https:// if the host has no scheme. Otherwise an error message would quote the whole URL with its API key.
static std::string SecureAddress(const std::string& host) {
    return host.empty() || host.find("://") != host.npos ? host : "https://" + host;
}

static std::string ProblemOf(const HttpAnswer& answer) {
    constexpr int firstRefusal = 400;
    return answer.Status < firstRefusal ? answer.Problem : "HTTP status " + std::to_string(answer.Status);
}

DatadogLogWriter::DatadogLogWriter(Settings settings, const Files& files, IHttpClient& http)
    : settings_(std::move(settings)),
      level_(LevelLogFilter(LogLevel::Warnings)),
      version_(ClientVersionLogFilter({settings_.ClientVersion})),
      message_(MessageLogFilter(knownMessages)),
      sendQueue_(files, FILE_NAME),
      http_(http) {
    settings_.Host = SecureAddress(settings_.Host);
    frame_ = Engine::Get().Input.Connect([this] { Frame(); });
}

void DatadogLogWriter::WriteLog(const LogObject& logObject) {
    if (!CanEnqueueReport(logObject)) return;
    sendQueue_.Enqueue(logObject);
    isSaved_ = false;
    if (logObject.Level() == LogLevel::Errors) SaveQueue();  // the game may be about to crash
}

bool DatadogLogWriter::CanEnqueueReport(const LogObject& logObject) const {
    const LogObject* const last = sendQueue_.Last();
    const bool isRepeat = last && last->Message() == logObject.Message();
    return sendQueue_.Count() <= queueSize && level_(logObject) && version_(logObject) &&
           message_(logObject) && !isRepeat;
}

bool DatadogLogWriter::CanSendReport() const {
    return !settings_.Host.empty() && sendQueue_.Count() && GameClock().Now - lastLogSendTime_ > sendRate;
}

void DatadogLogWriter::Frame() {
    constexpr double saveRate = 1;
    if (GameClock().RealNow - savedAt_ >= saveRate) SaveQueue();
    if (!CanSendReport()) return;
    std::vector<LogObject> batch;
    while (batch.size() < batchSize && sendQueue_.Count()) batch.push_back(sendQueue_.Dequeue());
    SendLogs(batch);
}

/// Writes the whole queue to its file, unless it is unchanged. Slow for a long queue.
void DatadogLogWriter::SaveQueue() {
    if (isSaved_) return;
    sendQueue_.Save();
    savedAt_ = GameClock().RealNow;
    isSaved_ = true;
}

void DatadogLogWriter::SendLogs(const std::vector<LogObject>& batch) {
    std::string body;
    for (const LogObject& log : batch) body += (body.empty() ? "[" : ",") + ToJson(log.Data);
    http_.Send({.Verb = "POST",
                .Url = settings_.Host + "/v1/input/" + UrlEncode(settings_.ApiKey),
                .Headers = {{"Content-Type", "application/json;charset=UTF-8"}},
                .Body = body + "]"},
               [this, isAlive = std::weak_ptr(isAlive_)](const HttpAnswer& answer) {
                   if (isAlive.expired()) return;
                   lastLogSendTime_ = GameClock().Now;
                   isSaved_ = false;
                   if (const std::string problem = ProblemOf(answer); !problem.empty())
                       EngineLog::Write(LogKind::Log, "DatadogLogWriter send log error: " + problem);
               });
}

}  // namespace kestrova::platform
