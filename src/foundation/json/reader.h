#pragma once

#include "foundation/json/function_ref.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace kestrova {

class RecordRef;
struct RecordInfo;

struct ReadOptions {
    std::string_view Source = {};  // file name for error messages
    bool AllowsUnknown = true;     // false for authored files, where unknown members are misspelt
    void* Scope = nullptr;         // context for the codecs of authored files, available as JsonReader::Scope
    /// The whole text of the file, if only a part of it is read. Needed for the line numbers in error messages.
    std::string_view Whole = {};
};

/// Points to one value of a JSON text. A codec reads it with one call; unread values are skipped. Reading another type
/// of value throws SerializationError with the member's path and line.
class JsonReader {
public:
    JsonReader(const JsonReader&) = delete;
    JsonReader& operator=(const JsonReader&) = delete;

    /// The type of the current value, without reading it. Numbers with a point or an exponent are a Fraction, objects
    /// that begin with "$type" a Record.
    enum class ValueType : std::uint8_t { Null, Bool, Integer, Fraction, Text, List, Object, Record };
    ValueType PeekType() const;

    bool IsNull();  // if true, the value has been read
    bool Bool();
    std::int32_t Int32();  // throws for a number with a point, even 5.0
    std::int64_t Int64();
    std::uint64_t UInt64();
    double Double();
    std::string_view Digits();  // the text of a number
    std::string_view Text();    // valid as long as the reader
    std::string_view Raw();     // the JSON text of the value

    void List(FunctionRef<void()> readElement);
    void Object(FunctionRef<void(std::string_view name)> readMember);
    void Record(void* record, const RecordInfo& type);
    /// Reads a new record or null into `reference`. If `declared` is null, the object must have a "$type".
    void Reference(RecordRef& reference, const RecordInfo* declared);

    [[noreturn]] void Fail(std::string_view why) const;
    void* Scope() const;

private:
    friend void ReadJson(std::string_view, FunctionRef<void(JsonReader&)>, const ReadOptions&);
    class Parsing;  // hides simdjson from this header
    explicit JsonReader(Parsing& parsing) : parsing_(parsing) {}

    Parsing& parsing_;
};

/// Parses a text and calls `read` with a reader for its top-level value.
void ReadJson(std::string_view text, FunctionRef<void(JsonReader&)> read, const ReadOptions& options = {});

}  // namespace kestrova
