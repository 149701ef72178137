#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

inline constexpr const char* serverName = "local";

/// The data is what the client has signed.
void CheckSignature(const Visit& visit, const std::string& data, const std::string& signature,
                    networking::ApiErrorCode refusal);
/// A new session for this player, and what his client does not have yet.
networking::LoginResponseDTO LogIn(Visit& visit, const networking::LoginRequestDTO& request,
                                   const std::string& player);
void FillLoginAnswer(Call& call, const networking::LoginRequestDTO& request,
                     networking::RegistrationResponseDTO& answer);

}  // namespace kestrova::local_server
