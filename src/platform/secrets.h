#pragma once

#include "platform/files.h"

namespace kestrova::platform {

/// Small secrets, such as tokens, that the game needs again after its end. A phone has a protected store for them; here
/// they are encrypted, and only this user can read the key.
class Secrets {
public:
    explicit Secrets(const Files& files) : files_(files) {}
    std::string Get(const std::string& name) const;  // empty: none, or none that can still be read
    void Set(const std::string& name, const std::string& secret) const;

private:
    const Files& files_;
};

}  // namespace kestrova::platform
