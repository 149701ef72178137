#pragma once

#include <string>

namespace kestrova::configuration {

/// Creates a mailto: address for a problem report, with facts about player and device in its text. `receiver` is used if
/// the configuration has no support address.
std::string MakeIssueReport(const std::string& playerId, const std::string& deviceId,
                            const std::string& receiver = {});

/// Opens a problem report in the player's mail program. False if there is none. An empty player id is sent as "N/A".
bool SendEmailReport(const std::string& playerId, const std::string& deviceId,
                     const std::string& receiver = {});

}  // namespace kestrova::configuration
