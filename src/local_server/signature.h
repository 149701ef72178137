#pragma once

#include <string>

namespace kestrova::local_server {

/// Whether this Base64 text is the signature (RSA, SHA-1, PKCS #1 v1.5) of the text by the owner of the key (PEM).
bool IsSignedBy(const std::string& publicKey, const std::string& text, const std::string& signature);

}  // namespace kestrova::local_server
