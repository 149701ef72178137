#pragma once

#include "foundation/rsa_helper.h"

namespace kestrova::local_server {

/// Whether this Base64 text is the signature of the text by the owner of the key (PEM).
inline bool IsSignedBy(const std::string& publicKey, const std::string& text, const std::string& signature) {
    return !signature.empty() && RSAHelper::FromPublicPem(publicKey).Verify(text, signature);
}

}  // namespace kestrova::local_server
