#pragma once

#include <string>
#include <string_view>

/// Signs requests, so that the game server can verify that they come from this game.
namespace kestrova::configuration::SecurityHelper {

/// Signs a text with the deployment's key, RequestSigningKey. If there is none, the game creates a key at its first
/// start and stores it in its data folder. The local server gets the public key.
std::string SignData(std::string_view data);
bool VerifyData(std::string_view data, std::string_view signature);
std::string EncryptData(std::string_view data);
std::string PublicKey();  // PEM

}  // namespace kestrova::configuration::SecurityHelper
