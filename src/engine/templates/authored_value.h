#pragma once

#include "foundation/json/function_ref.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace kestrova {

class JsonReader;

/// The text of an authored file, or JSON that code has made instead.
struct AuthoredText {
    std::string Name;  // for error messages
    std::string Json;
};

/// A named value of an authored file. It stays text until Read converts it to its type. Errors contain the file, the
/// member and the line even then.
struct AuthoredValue {
    std::string Name;
    std::shared_ptr<const AuthoredText> Source;
    std::string_view Json;  // a part of Source

    static AuthoredValue FromJson(std::string name, std::string json);

    void Read(FunctionRef<void(JsonReader&)> read, void* scope = nullptr) const;
    [[noreturn]] void Fail(const std::string& why) const;
    bool operator==(const AuthoredValue& other) const { return Name == other.Name && Json == other.Json; }
};

using AuthoredValues = std::vector<AuthoredValue>;

const AuthoredValue* Find(const AuthoredValues& values, std::string_view name);
/// Replaces the value with the same name, or adds `value` at the end.
void Set(AuthoredValues& values, AuthoredValue value);

}  // namespace kestrova
