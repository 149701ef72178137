#include "engine/templates/authored_value.h"

#include "foundation/errors.h"
#include "foundation/json/reader.h"
#include "foundation/json/describe_place.h"

namespace kestrova {

AuthoredValue AuthoredValue::FromJson(std::string name, std::string json) {
    const auto source = std::make_shared<const AuthoredText>(AuthoredText{name, std::move(json)});
    return {std::move(name), source, source->Json};
}

void AuthoredValue::Read(FunctionRef<void(JsonReader&)> read, void* scope) const {
    ReadJson(Json, read,
             {.Source = Source->Name, .AllowsUnknown = false, .Scope = scope, .Whole = Source->Json});
}

void AuthoredValue::Fail(const std::string& why) const {
    const auto place = std::size_t(Json.data() - Source->Json.data());
    throw SerializationError(
        fmt::format("{}: {} At {}.", Source->Name, why, DescribePlace(Source->Json, place)));
}

const AuthoredValue* Find(const AuthoredValues& values, std::string_view name) {
    const auto found = std::ranges::find(values, name, &AuthoredValue::Name);
    return found == values.end() ? nullptr : &*found;
}

void Set(AuthoredValues& values, AuthoredValue value) {
    const auto known = std::ranges::find(values, value.Name, &AuthoredValue::Name);
    if (known == values.end()) values.push_back(std::move(value));
    else *known = std::move(value);
}

}  // namespace kestrova
