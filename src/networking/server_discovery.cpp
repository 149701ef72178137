#include "networking/server_discovery.h"

#include "foundation/logger.h"
#include "networking/game_operation.h"

namespace kestrova::networking {

namespace {

/// Whether this is a scheme, a host and at most a port and a path. Anything else would let the answer choose how the
/// game's requests end or with which password they log in, so that they could control devices in the player's network.
bool IsBaseAddress(std::string_view uri) {
    constexpr std::string_view marks = ":/.-_~[]";
    return (uri.starts_with("http://") || uri.starts_with("https://")) &&
           std::ranges::all_of(uri, [marks](char each) {
               return std::isalnum(std::uint8_t(each)) || marks.find(each) != marks.npos;
           });
}

class GetServerUrlOperation : public Operation, public IAsyncOperation<ServerUrlData> {
public:
    using Operation::Operation;
    bool Send() override { return SendToClient(); }

protected:
    Reader MakeReader() override {
        return [this](const std::string& body) -> std::function<void()> {
            auto answer = FromJson<ServerUrlData>(body);
            if (answer.Uri.empty() && !answer.Maintenance)
                throw SerializationError("The answer names no game server.");
            if (!answer.Uri.empty() && !IsBaseAddress(answer.Uri))
                throw SerializationError("The game server's address is more than host, port and path.");
            return [this, data = std::move(answer)] {
                Logger::Log(Format("Process GET SERVER URL operation response. Uri: {0}, IsProduction {1}, "
                                   "CompressRequestContentSizeThreshold: {2}, Maintenance: {3}, "
                                   "MaintenanceFinishUtcTime: {4}",
                                   data.Uri, data.IsProduction, data.CompressRequestContentSizeThreshold,
                                   data.Maintenance, data.MaintenanceFinishUtcTime),
                            DebugGroup::NETWORKING);
                Succeeded.Raise(data);
            };
        };
    }

    void ProcessResponseError(const HttpResponse& response, const ResponseError* error) override {
        if (response.StatusCode == HttpStatusCode::NotFound ||
            response.StatusCode == HttpStatusCode::Conflict) {
            Logger::LogWarning(
                "Server URL is not found. The client version is deprecated. The client should be updated.");
            LogNoAnswer(Format("HTTP status {0}", int(response.StatusCode)));
            return FailureHandler().HandleNewClientVersionIsAvailable();
        }
        Operation::ProcessResponseError(response, error);
    }
};

}  // namespace

std::shared_ptr<IAsyncOperation<ServerUrlData>> GetServerUrl(
    RestClient& restClient, IKestrovaOperationsFailureHandler& failureHandler, const std::string& service,
    const std::string& version, const std::string& deviceId) {
    Logger::Log("Create GET SERVER URL operation", DebugGroup::NETWORKING);
    return std::make_shared<GetServerUrlOperation>(
        restClient, failureHandler, RequestType::GET,
        service +
            MakePath("/services/serverurl/{0}?checkProduction=true&deviceId={1}", version, deviceId).Text);
}

}  // namespace kestrova::networking
