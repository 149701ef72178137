#pragma once

#include "foundation/date_time.h"
#include "foundation/decimal.h"
#include "foundation/dictionary.h"
#include "foundation/enum.h"
#include "foundation/json/reader.h"
#include "foundation/json/record.h"
#include "foundation/json/record_info.h"
#include "foundation/json/writer.h"

#include <optional>
#include <set>
#include <string>
#include <vector>

namespace kestrova {

/// Converts a type from and to JSON with Read and Write. Bind resolves references between authored objects. To support
/// a new type, specialise CodecFor in the header of that type.
template <class T>
struct CodecFor;

template <class T>
constexpr Codec MakeCodec() {
    Codec codec{[](JsonReader& reader, void* value) { CodecFor<T>::Read(reader, *static_cast<T*>(value)); },
                [](JsonWriter& writer, const void* value) {
                    CodecFor<T>::Write(writer, *static_cast<const T*>(value));
                },
                nullptr};
    if constexpr (requires(T& value, void* scope, std::string_view name) {
                      CodecFor<T>::Bind(value, scope, name);
                  })
        codec.Bind = [](void* value, void* scope, std::string_view name) {
            return CodecFor<T>::Bind(*static_cast<T*>(value), scope, name);
        };
    return codec;
}
template <class T>
inline constexpr Codec CodecOf = MakeCodec<T>();

// Codecs for the types that JsonReader and JsonWriter support directly.
#define PLAIN_CODEC(Type, ReadAs, WriteAs)                                                   \
    template <>                                                                              \
    struct CodecFor<Type> {                                                                  \
        static void Read(JsonReader& reader, Type& value) { value = Type(reader.ReadAs()); } \
        static void Write(JsonWriter& writer, Type value) { writer.WriteAs(value); }         \
    };
PLAIN_CODEC(bool, Bool, Bool)
PLAIN_CODEC(std::int32_t, Int32, Int64)
PLAIN_CODEC(std::int64_t, Int64, Int64)
PLAIN_CODEC(std::uint64_t, UInt64, UInt64)
PLAIN_CODEC(float, Double, Float)
PLAIN_CODEC(double, Double, Double)
#undef PLAIN_CODEC

template <>
struct CodecFor<std::string> {  // null is read as an empty string
    static void Read(JsonReader& reader, std::string& value);
    static void Write(JsonWriter& writer, const std::string& value) { writer.Text(value); }
};
template <>
struct CodecFor<Decimal> {
    static void Read(JsonReader& reader, Decimal& value);
    static void Write(JsonWriter& writer, Decimal value) { writer.Raw(ToText(value)); }
};
template <>
struct CodecFor<DateTime> {
    static void Read(JsonReader& reader, DateTime& value);
    static void Write(JsonWriter& writer, DateTime value) { writer.Text(ToText(value)); }
};
template <>
struct CodecFor<TimeSpan> {
    static void Read(JsonReader& reader, TimeSpan& value);
    static void Write(JsonWriter& writer, TimeSpan value) { writer.Text(ToText(value)); }
};

/// Reads an enumeration from its number, even if the value has no name, or from names such as "Boss, Ladder", which
/// authored files use.
std::int32_t ReadEnum(JsonReader& reader, const EnumTable* names);
template <class E>
    requires std::is_enum_v<E>
struct CodecFor<E> {
    static void Read(JsonReader& reader, E& value) {
        const EnumTable* names = nullptr;
        if constexpr (NamedEnum<E>) names = &TableOf(E{});
        value = E(ReadEnum(reader, names));
    }
    static void Write(JsonWriter& writer, E value) { writer.Int64(std::int64_t(value)); }
};

template <class T>
struct CodecFor<std::optional<T>> {
    static void Read(JsonReader& reader, std::optional<T>& value) {
        value.reset();
        if (!reader.IsNull()) CodecFor<T>::Read(reader, value.emplace());
    }
    static void Write(JsonWriter& writer, const std::optional<T>& value) {
        if (value) CodecFor<T>::Write(writer, *value);
        else writer.Null();
    }
};

template <class T>
struct CodecFor<std::vector<T>> {  // null is read as an empty list; reading replaces the old elements
    static void Read(JsonReader& reader, std::vector<T>& value) {
        value.clear();
        if (!reader.IsNull()) reader.List([&] { CodecFor<T>::Read(reader, value.emplace_back()); });
    }
    static void Write(JsonWriter& writer, const std::vector<T>& value) {
        writer.BeginList();
        for (const T& each : value) CodecFor<T>::Write(writer, each);
        writer.EndList();
    }
};

/// Converts a map's key from and to text: a string, an integer or the name of an enumeration's value. Read returns
/// false if the text is no valid key.
struct MapKey {
    static bool Read(std::string_view text, std::string& key) {
        key = text;
        return true;
    }
    static bool Read(std::string_view text, std::int32_t& key);
    template <NamedEnum E>
    static bool Read(std::string_view text, E& key) {
        const std::optional<E> found = FindEnum<E>(text);
        if (found) key = *found;
        return found.has_value();
    }
    static const std::string& Write(const std::string& key) { return key; }
    static std::string Write(std::int32_t key) { return std::to_string(key); }
    template <NamedEnum E>
    static std::string Write(E key) {
        return EnumName(key);
    }
};

/// Null is read as an empty map. Entries with unknown names are skipped. Duplicate keys are an error.
template <class K, class V>
struct CodecFor<Dictionary<K, V>> {
    static void Read(JsonReader& reader, Dictionary<K, V>& value) {
        value.clear();
        if (reader.IsNull()) return;
        std::set<K> known;  // Dictionary searches linearly: 90,000 entries would take seconds
        reader.Object([&](std::string_view name) {
            K key{};
            if (!MapKey::Read(name, key)) return;
            if (!known.insert(key).second) reader.Fail("An item with the same key has already been added.");
            CodecFor<V>::Read(reader, value.Append(std::move(key)));
        });
    }
    static void Write(JsonWriter& writer, const Dictionary<K, V>& value) {
        writer.BeginObject();
        for (const auto& [key, each] : value) {
            writer.Name(MapKey::Write(key));
            CodecFor<V>::Write(writer, each);
        }
        writer.EndObject();
    }
};

template <class K, class V>
struct CodecFor<std::pair<K, V>> {  // {"Key":11,"Value":1}
    static void Read(JsonReader& reader, std::pair<K, V>& value) {
        reader.Object([&](std::string_view name) {
            if (name == "Key") CodecFor<K>::Read(reader, value.first);
            else if (name == "Value") CodecFor<V>::Read(reader, value.second);
        });
    }
    static void Write(JsonWriter& writer, const std::pair<K, V>& value) {
        writer.BeginObject();
        writer.Name("Key");
        CodecFor<K>::Write(writer, value.first);
        writer.Name("Value");
        CodecFor<V>::Write(writer, value.second);
        writer.EndObject();
    }
};

template <class T>
concept IsRecord = requires { T::RecordName; };

template <IsRecord T>
struct CodecFor<T> {  // null is read as a default record
    static void Read(JsonReader& reader, T& value) {
        if (reader.IsNull()) value = T{};
        else reader.Record(&value, T::Info());
    }
    static void Write(JsonWriter& writer, const T& value) { writer.Record(&value, T::Info()); }
};
template <class T>
struct CodecFor<Ref<T>> {
    static void Read(JsonReader& reader, Ref<T>& value) { reader.Reference(value, &T::Info()); }
    static void Write(JsonWriter& writer, const Ref<T>& value) { writer.Reference(value, T::Info()); }
};

}  // namespace kestrova
