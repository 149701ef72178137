#pragma once

#include <string>

namespace kestrova::configuration {

/// Creates a mailto: link for a problem report. Its text contains facts about the player and the device. `receiver` is
/// only used if the configuration has no support address.
std::string MakeIssueReport(const std::string& playerId, const std::string& deviceId,
                            const std::string& receiver = {});

/// Opens a problem report in the player's mail program. Returns false if the device has no mail program. An empty
/// player id is sent as "N/A".
bool SendEmailReport(const std::string& playerId, const std::string& deviceId,
                     const std::string& receiver = {});

}  // namespace kestrova::configuration
