#pragma once

#include <string>

namespace kestrova::configuration {

/// The address that opens a new message to those who mend the game, with the facts that they need below the text.
/// `receiver`: who that is, for a version that names no address.
std::string MakeIssueReport(const std::string& playerId, const std::string& deviceId,
                            const std::string& receiver = {});

/// Opens it in the player's mail program. Without a player the id is "N/A". False when there is no such program.
bool SendEmailReport(const std::string& playerId, const std::string& deviceId,
                     const std::string& receiver = {});

}  // namespace kestrova::configuration
