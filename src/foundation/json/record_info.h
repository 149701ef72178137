#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace kestrova {

class JsonReader;
class JsonWriter;

/// Functions that convert a type from and to JSON, taken from its CodecFor.
struct Codec {
    void (*Read)(JsonReader& reader, void* value);
    void (*Write)(JsonWriter& writer, const void* value);
    /// Only for references between authored objects: finds the target by name in `scope`.
    bool (*Bind)(void* value, void* scope, std::string_view name);
};

/// A field of a record, declared by FIELD.
struct Field {
    std::string_view Name;
    std::size_t Offset;
    const Codec* ValueCodec;
    bool IsOptional;

    void* AddressIn(void* record) const { return static_cast<std::byte*>(record) + Offset; }
    const void* AddressIn(const void* record) const { return static_cast<const std::byte*>(record) + Offset; }
};

/// How a namespace's records are named in "$type": "<Space>.<record>, <Module>", or only "<record>" without a Space.
struct RecordSpaceName {
    std::string_view Space;
    std::string_view Module;
};

/// The description of a record type. Created before main() and constant from then on, so all threads may read it.
struct RecordInfo {
    RecordInfo(std::string_view name, const RecordInfo* base, std::span<const Field> ownFields,
               std::size_t size, void (*construct)(void*), void (*destroy)(void*));

    std::string Name;
    /// As written in "$type"; empty for generic records, which are written without "$type"
    std::string TypeName;
    const RecordInfo* Base;
    std::vector<Field> Fields;  // the fields of the base class first, then its own
    std::size_t Size;
    void (*Construct)(void* place);  // null for abstract records
    void (*Destroy)(void* record);

    bool IsOrDerivesFrom(const RecordInfo& other) const;
    const Field* FindField(std::string_view name) const;

    /// Registers the record under its full name. Two records with the same name abort the program at its start.
    const RecordInfo& Register(const RecordSpaceName& space);
    static const RecordInfo* Find(std::string_view typeName);  // null if no record has this name
    static std::vector<const RecordInfo*> All();
};

}  // namespace kestrova
