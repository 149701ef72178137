#pragma once

#include "platform/files.h"

namespace kestrova::platform {

/// Stores small secrets such as login tokens. Phones have a keystore for this; here the secrets are encrypted, and only
/// this user can read the key file.
class Secrets {
public:
    explicit Secrets(const Files& files) : files_(files) {}
    std::string Get(const std::string& name) const;  // empty if it is missing or can't be decrypted
    void Set(const std::string& name, const std::string& secret) const;

private:
    const Files& files_;
};

}  // namespace kestrova::platform
