#pragma once

#include "foundation/json/codecs.h"

namespace kestrova {

enum class JsonLayout { Compact, Indented };

/// Converts a value to JSON. A record at the top level is written without "$type".
template <class T>
std::string ToJson(const T& value, JsonLayout layout = JsonLayout::Compact);

/// Reads a value from JSON. Invalid JSON, or JSON of another type, is logged and throws SerializationError.
template <class T>
T FromJson(std::string_view json);

/// Replaces the values of tokens, signatures and receipts by "***". Call it for all JSON that is logged.
std::string MaskCredentials(std::string_view json);

namespace json_detail {

void Read(std::string_view json, void* value, const Codec& form, std::string_view type);

template <class T>
constexpr std::string_view TypeName() {
    if constexpr (IsRecord<T>) return T::RecordName;
    else return "value";
}

}  // namespace json_detail

template <class T>
std::string ToJson(const T& value, JsonLayout layout) {
    JsonWriter writer(layout == JsonLayout::Indented);
    if constexpr (!std::is_base_of_v<RecordRef, T>) CodecFor<T>::Write(writer, value);
    else if (value) writer.Record(value.Address(), value.Type());
    else writer.Null();
    return writer.Take();
}

template <class T>
T FromJson(std::string_view json) {
    T value{};
    json_detail::Read(json, &value, CodecOf<T>, json_detail::TypeName<T>());
    return value;
}

}  // namespace kestrova
