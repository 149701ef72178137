#pragma once

#include "foundation/json/function_ref.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace kestrova {

class JsonReader;

/// An authored file, or a piece of JSON that was made in its place.
struct AuthoredText {
    std::string Name;  // for messages
    std::string Json;
};

/// One named value of an authored file, kept as its text until somebody knows what it means. Errors tell the file, the
/// member and the line, however late they come.
struct AuthoredValue {
    std::string Name;
    std::shared_ptr<const AuthoredText> Source;
    std::string_view Json;  // a part of Source

    static AuthoredValue Made(std::string name, std::string json);

    void Read(FunctionRef<void(JsonReader&)> read, void* scope = nullptr) const;
    [[noreturn]] void Fail(const std::string& why) const;
    bool operator==(const AuthoredValue& other) const { return Name == other.Name && Json == other.Json; }
};

using AuthoredValues = std::vector<AuthoredValue>;

const AuthoredValue* Find(const AuthoredValues& values, std::string_view name);
/// Takes the place of the value of that name, or comes last.
void Set(AuthoredValues& values, AuthoredValue value);

}  // namespace kestrova
