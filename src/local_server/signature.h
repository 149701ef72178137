#pragma once

#include "foundation/rsa_helper.h"

namespace kestrova::local_server {

/// Whether `signature` (Base64) is the signature of `text` by the owner of the public key (PEM).
inline bool IsSignedBy(const std::string& publicKey, const std::string& text, const std::string& signature) {
    return !signature.empty() && RSAHelper::FromPublicPem(publicKey).Verify(text, signature);
}

}  // namespace kestrova::local_server
