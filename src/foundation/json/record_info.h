#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace kestrova {

class JsonReader;
class JsonWriter;

/// How values of one type look in JSON; codecs.h makes them.
struct Codec {
    void (*Read)(JsonReader& reader, void* value);
    void (*Write)(JsonWriter& writer, const void* value);
    /// Only of references between authored objects: looks for the target of that name in `scope`.
    bool (*Bind)(void* value, void* scope, std::string_view name);
};

/// One member of a record.
struct Field {
    std::string_view Name;
    std::size_t Offset;
    const Codec* Form;
    bool IsOptional;

    void* In(void* record) const { return static_cast<std::byte*>(record) + Offset; }
    const void* In(const void* record) const { return static_cast<const std::byte*>(record) + Offset; }
};

/// What the records of a namespace call themselves in "$type": "<Space>.<record>, <Module>". Without a space it is the
/// bare name.
struct RecordSpaceName {
    std::string_view Space;
    std::string_view Module;
};

/// All that is known of a record. Made before main() and never changed or freed, so that every thread may read it.
struct RecordInfo {
    RecordInfo(std::string_view name, const RecordInfo* base, std::span<const Field> ownFields,
               std::size_t size, void (*construct)(void*), void (*destroy)(void*));

    std::string Name;
    std::string TypeName;  // the text of "$type"; empty for generic records, which never carry one
    const RecordInfo* Base;
    std::vector<Field> Fields;  // the base's come first
    std::size_t Size;
    void (*Construct)(void* place);  // none for abstract records
    void (*Destroy)(void* record);

    bool IsOrDerivesFrom(const RecordInfo& other) const;
    const Field* FindField(std::string_view name) const;

    /// Makes the record known under its full name. Two of one name stop the program at its start.
    const RecordInfo& Enter(const RecordSpaceName& space);
    static const RecordInfo* Find(std::string_view typeName);  // none: there is no such record
    static std::vector<const RecordInfo*> All();
};

}  // namespace kestrova
