#include "foundation/json/codecs.h"

#include <charconv>

namespace kestrova {

void CodecFor<std::string>::Read(JsonReader& reader, std::string& value) {
    if (reader.IsNull()) value.clear();
    else value = reader.Text();
}

void CodecFor<Decimal>::Read(JsonReader& reader, Decimal& value) {
    if (!Parse(reader.Digits(), value)) reader.Fail("A decimal number of up to 18 digits was expected.");
}

void CodecFor<DateTime>::Read(JsonReader& reader, DateTime& value) {
    if (!Parse(reader.Text(), value)) reader.Fail("A date such as 2020-01-02T03:04:05Z was expected.");
}

void CodecFor<TimeSpan>::Read(JsonReader& reader, TimeSpan& value) {
    if (!Parse(reader.Text(), value)) reader.Fail("A time span such as 1.09:00:00 was expected.");
}

std::int32_t ReadEnum(JsonReader& reader, const EnumTable* names) {
    if (!names || reader.PeekType() != JsonReader::ValueType::Text) return reader.Int32();
    const std::string_view name = reader.Text();
    const std::optional<std::int32_t> value = names->FindFlags(name);
    if (!value) reader.Fail(fmt::format("There is no {} \"{}\".", names->Type(), name));
    return *value;
}

bool MapKey::Read(std::string_view text, std::int32_t& key) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), key);
    return error == std::errc{} && end == text.data() + text.size();
}

}  // namespace kestrova
