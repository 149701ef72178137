#pragma once

#include "foundation/dictionary.h"
#include "platform/files.h"

#include <variant>

namespace kestrova::platform {

/// Small values that the device keeps for the game. Each change is on the disk before the call returns.
class Preferences {
public:
    explicit Preferences(const Files& files);

    bool HasKey(const std::string& key) const { return values_.Contains(key); }
    // A key that is missing or holds the other kind gives the default.
    int GetInt(const std::string& key, int otherwise = 0) const;
    std::string GetText(const std::string& key, const std::string& otherwise = {}) const;
    void SetInt(const std::string& key, int value) { Set(key, value); }
    void SetText(const std::string& key, const std::string& value) { Set(key, value); }
    void DeleteKey(const std::string& key);

private:
    using Stored = std::variant<int, std::string>;
    void Load();
    void Set(const std::string& key, Stored value);
    void Save() const;

    const Files& files_;
    Dictionary<std::string, Stored> values_;
};

}  // namespace kestrova::platform
