#pragma once

#include <cstdlib>
#include <map>
#include <string>

namespace kestrova {

/// Sets environment variables until it is destroyed. An empty value removes the variable.
class Environment {
public:
    explicit Environment(const std::map<std::string, std::string>& values) {
        for (const auto& [name, value] : values) {
            const char* const before = std::getenv(name.c_str());
            before_[name] = before ? before : "";
            Set(name, value);
        }
    }
    Environment(const Environment&) = delete;
    Environment& operator=(const Environment&) = delete;
    ~Environment() {
        for (const auto& [name, value] : before_) Set(name, value);
    }

private:
    static void Set(const std::string& name, const std::string& value) {
        if (value.empty()) unsetenv(name.c_str());
        else setenv(name.c_str(), value.c_str(), true);
    }

    std::map<std::string, std::string> before_;
};

}  // namespace kestrova
