#include "foundation/json/authored_values.h"

#include "foundation/json/reader.h"

#include <fmt/format.h>

#include <algorithm>

namespace kestrova {

using enum JsonReader::ValueType;

void ForEachAuthoredValue(JsonReader& reader, std::string& path, FunctionRef<void()> visit) {
    switch (reader.PeekType()) {
        case Object:
        case Record:
            return reader.Object([&](std::string_view name) {
                const std::size_t length = path.size();
                path.append(".").append(name);
                ForEachAuthoredValue(reader, path, visit);
                path.resize(length);
            });
        case List: return reader.List([&] { ForEachAuthoredValue(reader, path, visit); });
        case Integer:
        case Fraction:
        case Text: return visit();
        case Null:
        case Bool: return;
    }
}

void CheckNumber(JsonReader& reader, std::string_view path, std::span<const NumberLimits> limits) {
    if (reader.PeekType() == Text) {  // for example "-01:30:00"
        const std::string_view text = reader.Raw();
        if (text.starts_with("\"-") && text.find(':') != text.npos)
            reader.Fail("A time must not be negative.");
        return;
    }
    const auto known =
        std::ranges::find_if(limits, [&](const NumberLimits& each) { return path.ends_with(each.Member); });
    const NumberLimits its = known == limits.end() ? NumberLimits() : *known;
    const double number = reader.Double();
    if (number < its.Least) reader.Fail(fmt::format("The number must be at least {}.", its.Least));
    if (number > its.Most) reader.Fail(fmt::format("The number must be at most {}.", its.Most));
}

}  // namespace kestrova
