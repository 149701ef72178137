#pragma once

#include "foundation/json/function_ref.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace kestrova {

class RecordRef;
struct RecordInfo;

struct ReadOptions {
    std::string_view Source = {};  // the file, for messages
    bool AllowsUnknown = true;     // authored content says false: a misspelt member is an error there
    void* Scope = nullptr;  // whatever the codecs of authored content need; JsonReader::Scope gives it back
    std::string_view Whole = {};  // the text of which the read one is a part: messages then give its lines
};

/// Stands on one value of a JSON text. A codec takes it with one call; what it leaves is skipped. A value of another
/// form raises SerializationError with the member's path and line.
class JsonReader {
public:
    JsonReader(const JsonReader&) = delete;
    JsonReader& operator=(const JsonReader&) = delete;

    /// What stands here: a number with a point or an exponent is a Fraction, an object that begins with "$type" a
    /// Record. Takes nothing.
    enum class Form : std::uint8_t { Null, Bool, Integer, Fraction, Text, List, Object, Record };
    Form Next() const;

    bool IsNull();  // takes the value only if it is null
    bool Bool();
    std::int32_t Int32();  // 5.0 is no whole number
    std::int64_t Int64();
    std::uint64_t UInt64();
    double Double();
    std::string_view Digits();  // a number as it is written
    std::string_view Text();    // lives as long as the reader
    std::string_view Raw();     // the value's own part of the text

    void List(FunctionRef<void()> readElement);
    void Object(FunctionRef<void(std::string_view name)> readMember);
    void Record(void* record, const RecordInfo& type);
    /// Makes a record, or null. Without a declared type the object must name its own.
    void Reference(RecordRef& reference, const RecordInfo* declared);

    [[noreturn]] void Fail(std::string_view why) const;
    void* Scope() const;

private:
    friend void ReadJson(std::string_view, FunctionRef<void(JsonReader&)>, const ReadOptions&);
    class Parsing;  // the only place that knows the parser
    explicit JsonReader(Parsing& parsing) : parsing_(parsing) {}

    Parsing& parsing_;
};

/// Reads one text: `read` gets a reader that stands on its value.
void ReadJson(std::string_view text, FunctionRef<void(JsonReader&)> read, const ReadOptions& options = {});

}  // namespace kestrova
