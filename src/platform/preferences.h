#pragma once

#include "foundation/dictionary.h"
#include "foundation/engine_log.h"
#include "foundation/json/json.h"
#include "platform/files.h"

#include <variant>

namespace kestrova::platform {

/// Small values stored on the device. Each change is saved immediately.
class Preferences {
public:
    explicit Preferences(const Files& files);

    bool HasKey(const std::string& key) const { return values_.Contains(key); }
    // Return `otherwise` if the key is missing or has another type.
    int GetInt(const std::string& key, int otherwise = 0) const;
    std::string GetString(const std::string& key, const std::string& otherwise = {}) const;
    bool GetBool(const std::string& key) const { return GetInt(key) != 0; }
    DateTime GetDateTime(const std::string& key, DateTime otherwise) const;
    void SetInt(const std::string& key, int value) { Set(key, value); }
    void SetString(const std::string& key, const std::string& value) { Set(key, value); }
    void SetBool(const std::string& key, bool value) { Set(key, int(value)); }
    void SetDateTime(const std::string& key, DateTime value) { Set(key, std::to_string(value.Ticks)); }

    /// Reads a record or a list that SetObject has stored as JSON. If it is damaged, returns an empty one and logs
    /// `problem`, where {0} is the error and {1} the key.
    template <class T>
    T GetObject(const std::string& key,
                std::string_view problem =
                    "Exception while deserializing the list from the player prefs key {1}: {0}") const;
    template <class T>
    void SetObject(const std::string& key, const T& value) {
        SetString(key, ToJson(value));
    }
    void DeleteKey(const std::string& key);

private:
    using Stored = std::variant<int, std::string>;
    static void LogProblem(std::string_view problem, const std::string& key, const std::exception& error);
    void Load();
    void Read(std::string_view text);
    void Repair();
    void Set(const std::string& key, Stored value);
    void Save() const;

    const Files& files_;
    Dictionary<std::string, Stored> values_;
};

template <class T>
T Preferences::GetObject(const std::string& key, std::string_view problem) const {
    const std::string text = GetString(key);
    try {
        if (!text.empty()) return FromJson<T>(text);
    } catch (const std::exception& error) { LogProblem(problem, key, error); }
    return {};
}

}  // namespace kestrova::platform
