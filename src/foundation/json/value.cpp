#include "foundation/json/value.h"

namespace kestrova {

template <>
double Value::To<double>() const {
    const std::int32_t* whole = std::get_if<std::int32_t>(&content_);
    return whole ? *whole : Get<double>();
}

template <>
std::string Value::To<std::string>() const {
    return IsNull() ? "" : Get<std::string>();
}
template <>
RecordRef Value::To<RecordRef>() const {
    const RecordRef* const record = std::get_if<RecordRef>(&content_);
    return record ? *record : RecordRef();
}

std::string_view Value::NameOf(const Content& content) {
    static constexpr std::string_view names[] = {"null",   "a flag",   "a whole number", "a fraction",
                                                 "a text", "raw JSON", "a record"};
    return names[content.index()];
}

void Value::ThrowMismatch(std::string_view wanted) const {
    const RecordRef* record = std::get_if<RecordRef>(&content_);
    throw InvalidCastError(fmt::format("The value is {}, not {}.",
                                       record ? std::string_view(record->Type().Name) : NameOf(content_),
                                       wanted));
}

void CodecFor<Value>::Read(JsonReader& reader, Value& value) {
    switch (reader.PeekType()) {
        case JsonReader::ValueType::Null: value = {}; break;
        case JsonReader::ValueType::Bool: value = reader.Bool(); break;
        case JsonReader::ValueType::Fraction: value = reader.Double(); break;
        case JsonReader::ValueType::Text: value = std::string(reader.Text()); break;
        case JsonReader::ValueType::List:
        case JsonReader::ValueType::Object: value = RawJson{std::string(reader.Raw())}; break;
        case JsonReader::ValueType::Integer: {
            const std::int64_t number = reader.Int64();
            if (number != std::int32_t(number)) throw OverflowError("The value does not fit into 32 bits.");
            value = std::int32_t(number);
            break;
        }
        case JsonReader::ValueType::Record: {
            RecordRef record;
            reader.Reference(record, nullptr);
            value = std::move(record);
            break;
        }
    }
}

void CodecFor<Value>::Write(JsonWriter& writer, const Value& value) {
    std::visit(
        [&]<class T>(const T& content) {
            if constexpr (std::is_same_v<T, std::monostate>) writer.Null();
            else if constexpr (std::is_same_v<T, RecordRef>)
                writer.Record(content.Address(), content.Type(), true);
            else CodecFor<T>::Write(writer, content);
        },
        value.content_);
}

}  // namespace kestrova
