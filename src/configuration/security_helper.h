#pragma once

#include <string>
#include <string_view>

/// By its signature the game server knows that a request comes from this game.
namespace kestrova::configuration::SecurityHelper {

/// With the key of the deployment. Where there is none, the game makes one at its first start and keeps it in its data
/// folder; the server on this machine gets the public half.
std::string SignData(std::string_view data);
bool VerifyData(std::string_view data, std::string_view signature);
std::string EncryptData(std::string_view data);
std::string PublicKey();  // PEM

}  // namespace kestrova::configuration::SecurityHelper
