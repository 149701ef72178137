#pragma once

#include "foundation/errors.h"
#include "foundation/json/codecs.h"

#include <variant>

namespace kestrova {

/// JSON kept as its text, to be read later or passed on unread.
struct RawJson {
    std::string Text = "null";
};

/// A value whose type only the data tells: null, a flag, a 32-bit number, a fraction, a text, a record that names its
/// type, or any other JSON.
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
    Value(E value) : content_(std::int32_t(value)) {}  // enumerations travel as their numbers

    bool IsNull() const { return std::holds_alternative<std::monostate>(content_); }

    /// As int, an enumeration, bool, double, std::string, RawJson or Ref<record>; InvalidCastError if it is none. Null
    /// is a null Ref and an empty text.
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
double Value::To<double>() const;  // whole numbers, too
template <>
std::string Value::To<std::string>() const;
template <>
RecordRef Value::To<RecordRef>() const;  // a record of any type; null if it is none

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
