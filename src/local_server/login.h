#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

inline constexpr const char* serverName = "local";

/// Throws a Refusal with the code `refusal` if `signature` is not the client's signature of `data`. Does nothing if the
/// server has no public key.
void CheckSignature(const Visit& visit, const std::string& data, const std::string& signature,
                    networking::ApiErrorCode refusal);
/// Starts a session for the player. The answer has his data, and the game's rules if the client has old ones.
networking::LoginResponseDTO LogIn(Visit& visit, const networking::LoginRequestDTO& request,
                                   const std::string& player);
void FillLoginAnswer(Call& call, const networking::LoginRequestDTO& request,
                     networking::RegistrationResponseDTO& answer);

}  // namespace kestrova::local_server
