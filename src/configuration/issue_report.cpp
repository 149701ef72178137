#include "configuration/issue_report.h"

#include "configuration/app_configuration.h"
#include "configuration/document/social_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/device_clock.h"
#include "foundation/format.h"
#include "foundation/text_utils.h"

namespace kestrova::configuration {

namespace {

constexpr const char* body =
    "\n\n\n\n"
    "------DO NOT DELETE------\n"
    "UTC Time: {0}\n"
    "Version: {1}\n"
    "PlayerID: {2}\n"
    "Device Type: {3}\n"
    "OS Version: {4}\n"
    "DeviceID : {5}\n";

std::string TimeText(DateTime time) {
    const DateTime::Parts parts = time.Split();
    return Format("{0}/{1:00}/{2:00} {3:00}:{4:00}:{5:00}", parts.Year, parts.Month, parts.Day, parts.Hour,
                  parts.Minute, parts.Second);
}

}  // namespace

std::string MakeIssueReport(const std::string& playerId, const std::string& deviceId,
                            const std::string& receiver) {
    const platform::Device& device = Platform::Get().Device;
    const std::string text =
        Format(body, TimeText(UtcNow()), AppConfiguration::Get().Version, playerId.empty() ? "N/A" : playerId,
               device.Model, device.OperatingSystem, deviceId);
    const std::string& address = GameConfigProvider().LinksConfig().Feedback;
    return "mailto:" + address + "?subject=" + UrlEncode("Kestrova Issue") +
           "&body=" + UrlEncode((address.empty() ? receiver : "") + text);
}

bool SendEmailReport(const std::string& playerId, const std::string& deviceId, const std::string& receiver) {
    return Platform::Get().OpenLink(MakeIssueReport(playerId, deviceId, receiver));
}

}  // namespace kestrova::configuration
