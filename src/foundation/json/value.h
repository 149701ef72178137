#pragma once

#include "foundation/errors.h"
#include "foundation/json/codecs.h"

#include <variant>

namespace kestrova {

/// Unparsed JSON text, to be parsed later or passed on.
struct RawJson {
    std::string Text = "null";
};

/// A value of dynamic type: null, bool, int32, double, string, a record with "$type", or any other JSON as RawJson.
class Value {
public:
    Value() = default;
    Value(bool value) : content_(value) {}
    Value(std::int32_t value) : content_(value) {}
    Value(double value) : content_(value) {}
    Value(std::string value) : content_(std::move(value)) {}
    Value(const char* value) : content_(std::string(value)) {}
    Value(RawJson value) : content_(std::move(value)) {}
    Value(RecordRef value) {
        if (value) content_ = std::move(value);
    }
    template <class E>
        requires std::is_enum_v<E>
    Value(E value) : content_(std::int32_t(value)) {}  // enumerations are stored as their numbers

    bool IsNull() const { return std::holds_alternative<std::monostate>(content_); }

    /// Converts to int, an enumeration, bool, double, std::string, RawJson or Ref<record>. Throws InvalidCastError if
    /// the value has another type. Null converts to a null Ref or an empty string.
    template <class T>
    T To() const {
        if constexpr (std::is_enum_v<T>) return T(To<std::int32_t>());
        else if constexpr (std::is_base_of_v<RecordRef, T>) return ToReference<T>();
        else return Get<T>();
    }

private:
    friend struct CodecFor<Value>;

    template <class T>
    const T& Get() const {
        const T* content = std::get_if<T>(&content_);
        if (!content) ThrowMismatch(NameOf(Content(T{})));
        return *content;
    }
    template <class T>
    T ToReference() const {
        if (IsNull()) return {};
        const RecordRef* record = std::get_if<RecordRef>(&content_);
        using Record = std::remove_reference_t<decltype(*T())>;
        if (!record || !record->Is(Record::Info())) ThrowMismatch(Record::RecordName);
        return T::Cast(*record);
    }

    using Content = std::variant<std::monostate, bool, std::int32_t, double, std::string, RawJson, RecordRef>;
    static std::string_view NameOf(const Content& content);
    [[noreturn]] void ThrowMismatch(std::string_view wanted) const;

    Content content_;
};
template <>
double Value::To<double>() const;  // also converts integers
template <>
std::string Value::To<std::string>() const;
template <>
RecordRef Value::To<RecordRef>() const;  // null if the value is not a record

template <>
struct CodecFor<RawJson> {
    static void Read(JsonReader& reader, RawJson& value) { value.Text = reader.Raw(); }
    static void Write(JsonWriter& writer, const RawJson& value) { writer.Raw(value.Text); }
};
template <>
struct CodecFor<Value> {
    static void Read(JsonReader& reader, Value& value);
    static void Write(JsonWriter& writer, const Value& value);
};

}  // namespace kestrova
