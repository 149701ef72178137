#include "foundation/json/reader.h"

#include "foundation/errors.h"
#include "foundation/json/record.h"
#include "foundation/json/record_info.h"
#include "foundation/json/describe_place.h"

#include <simdjson.h>
#include <strings.h>

#include <cstring>
#include <limits>

namespace kestrova {

namespace ondemand = simdjson::ondemand;

namespace {

constexpr int DeepestLevel = 200;
// Unused bytes after the text in its buffer. simdjson needs 64, and IsNamed may compare a long name beyond the end.
constexpr std::size_t Padding = 128;

bool IsSpace(char c) { return c == ' ' || c == '\n' || c == '\r' || c == '\t'; }

/// Whether the line is valid UTF-8 and closes all its strings.
bool IsValidLine(std::string_view line) {
    bool isInString = false;
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '"') isInString = !isInString;
        if (line[i] == '\\') ++i;
        else if (isInString && std::uint8_t(line[i]) < ' ') return false;
    }
    return !isInString && simdjson::validate_utf8(line);
}

/// The buffers for parsing one text. Each thread keeps a small one for reuse.
struct Workspace {
    ondemand::parser Parser;
    std::unique_ptr<char[]> Buffer;
    std::size_t Size = 0;

    static constexpr std::size_t Small = 16 * 1024;
    static inline thread_local std::unique_ptr<Workspace> Spare;

    static std::unique_ptr<Workspace> Take(std::size_t size) {
        std::unique_ptr<Workspace> workspace = std::move(Spare);
        if (workspace && workspace->Size >= size) return workspace;
        workspace = std::make_unique<Workspace>();
        workspace->Size = std::max(size, Small);
        workspace->Buffer = std::make_unique_for_overwrite<char[]>(workspace->Size);
        if (workspace->Parser.allocate(workspace->Size)) throw std::bad_alloc();
        return workspace;
    }
    static void GiveBack(std::unique_ptr<Workspace> workspace) {
        if (workspace->Size <= Small) Spare = std::move(workspace);
    }
};

/// Whether the member name that starts at `key` in the JSON text equals `name`.
bool IsNamed(const char* key, std::string_view name) {
    return std::memcmp(key, name.data(), name.size()) == 0 && key[name.size()] == '"';
}

/// Finds a field by its name, ignoring case. Not inlined, because that would slow down FindField, where it is rarely
/// needed.
[[gnu::noinline]] const Field* FindFieldInAnyCase(const RecordInfo& type, const char* key) {
    for (const Field& field : type.Fields)
        if (key[field.Name.size()] == '"' && strncasecmp(key, field.Name.data(), field.Name.size()) == 0)
            return &field;
    return nullptr;
}

/// Finds a field by its name. `next` is the index after the last found field: the search starts there, because the
/// members mostly have the same order as the fields.
const Field* FindField(const RecordInfo& type, const char* key, std::size_t& next) {
    for (std::size_t tries = type.Fields.size(); tries > 0; --tries) {
        if (next == type.Fields.size()) next = 0;
        const Field& field = type.Fields[next++];
        if (IsNamed(key, field.Name)) return &field;
    }
    return FindFieldInAnyCase(type, key);
}

}  // namespace

/// Parses the text with simdjson. The text is copied and put in brackets, as a JSON list with one element, because
/// simdjson treats a top-level value differently. `Value` points to the current element or member, which is a
/// variable of the loop over its container.
class JsonReader::Parsing {
public:
    Parsing(std::string_view text, const ReadOptions& options) : Options(options), text_(text) {
        if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
        shift_ = std::size_t(text.data() - text_.data());
        size_ = text.size() + 2;
        workspace_ = Workspace::Take(size_ + Padding);
        buffer_ = workspace_->Buffer.get();
        buffer_[0] = '[';
        std::memcpy(buffer_ + 1, text.data(), text.size());
        buffer_[size_ - 1] = ']';
        std::memset(buffer_ + size_, 0, Padding);
    }
    Parsing(const Parsing&) = delete;
    Parsing& operator=(const Parsing&) = delete;
    ~Parsing() { Workspace::GiveBack(std::move(workspace_)); }

    void Run(FunctionRef<void(JsonReader&)> read) {
        JsonReader reader(*this);
        if (const auto error = workspace_->Parser.iterate(buffer_, size_, size_ + Padding).get(document_))
            FailAt(EndOfBrokenLine(), simdjson::error_message(error));
        ondemand::array top;
        if (const auto error = document_.get_array().get(top)) Refuse(simdjson::error_message(error));
        int count = 0;
        for (auto element : top) {
            StandOn(element);
            if (++count > 1) Fail("There is more text after the value.");
            read(reader);
        }
        if (count == 0) Refuse("The text is empty.");
        if (!document_.current_location().error()) Refuse("There is more text after the value.");
    }

    /// Reads an object into `record`. If `record` is null, creates it for `reference`, with the type from the object's
    /// "$type" or else the declared type. An existing `record` also accepts an object of a derived type and ignores its
    /// additional members.
    void ReadRecord(JsonReader& reader, void* record, const RecordInfo* type, RecordRef* reference) {
        std::size_t next = 0;
        bool isFirst = true;
        RunOver('{', "An object was expected.", [&](const char* key) {
            const bool isTypeName = isFirst && IsNamed(key, "$type");
            if (isTypeName) {
                const RecordInfo& named = TypeNamedHere(reader, type);
                if (reference) type = &named;
            }
            if (isFirst && reference) record = Make(*reference, *type);
            isFirst = false;
            if (isTypeName) return;
            if (const Field* field = FindField(*type, key, next))
                field->ValueCodec->Read(reader, field->AddressIn(record));
            else if (!Options.AllowsUnknown && std::strncmp(key, "//", 2) != 0)
                Fail(type->Name + " has no such member.");
        });
        if (isFirst && reference) Make(*reference, *type);  // {}
    }

    void ReadMembers(FunctionRef<void(std::string_view)> readMember) {
        RunOver('{', "An object was expected.",
                [&](const char*) { readMember(Take(key_->unescaped_key())); });
    }

    void ReadElements(FunctionRef<void()> readElement) {
        const Level level(*this, '[', "A list was expected.");
        ondemand::array list = Take(Value->get_array());
        for (auto element : list) {
            StandOn(element);
            readElement();
        }
    }

    template <class T>
    T Take(simdjson::simdjson_result<T> result) {
        if (result.error()) FailToParse(result.error());
        return std::move(result).value_unsafe();
    }

    std::string_view Token() const { return Value->raw_json_token(); }

    /// Converts a part of the copied text to the same part of the caller's text.
    std::string_view Original(std::string_view part) const {
        while (!part.empty() && IsSpace(part.back())) part.remove_suffix(1);
        return text_.substr(std::size_t(part.data() - buffer_) - 1 + shift_, part.size());
    }

    [[noreturn]] void Fail(std::string_view why) const { FailAt(Token().data(), why); }

    const ReadOptions& Options;
    ondemand::value* Value = nullptr;

private:
    /// Iterates over a list or an object. Each element in turn becomes the reader's current value. Afterwards the
    /// container is the current value again, for error messages.
    class Level {
    public:
        Level(Parsing& parsing, char bracket, std::string_view expected)
            : parsing_(parsing), container_(parsing.Value) {
            if (parsing.Token()[0] != bracket) parsing.Fail(expected);
            if (parsing.depth_ == DeepestLevel) parsing.Fail("The text is nested too deeply.");
            ++parsing.depth_;
        }
        Level(const Level&) = delete;
        Level& operator=(const Level&) = delete;
        ~Level() {
            --parsing_.depth_;
            parsing_.Value = container_;
        }

    private:
        Parsing& parsing_;
        ondemand::value* container_;
    };

    template <class ReadMember>
    void RunOver(char bracket, std::string_view expected, ReadMember readMember) {
        const Level level(*this, bracket, expected);
        ondemand::object object = Take(Value->get_object());
        for (auto member : object) {
            if (member.error()) FailToParse(member.error());
            // A reference, since copying simdjson's fields is slow.
            auto& field = const_cast<ondemand::field&>(std::as_const(member).value_unsafe());
            key_ = &member;
            Value = &field.value();
            readMember(field.key().raw());
        }
    }

    void StandOn(simdjson::simdjson_result<ondemand::value>& element) {
        if (element.error()) FailToParse(element.error());
        Value = &element.value();
    }

    const RecordInfo& TypeNamedHere(JsonReader& reader, const RecordInfo* declared) {
        const std::string name(reader.Text());
        const RecordInfo* named = RecordInfo::Find(name);
        if (!named) Fail("There is no record type \"" + name + "\".");
        if (declared && !named->IsOrDerivesFrom(*declared))
            Fail("\"" + name + "\" is no " + declared->Name + ".");
        return *named;
    }

    void* Make(RecordRef& reference, const RecordInfo& type) const {
        if (!type.Construct) Fail(type.Name + " is abstract: the object must begin with \"$type\".");
        reference = RecordRef::Make(type);
        return reference.Address();
    }

    [[noreturn]] void FailToParse(simdjson::error_code error) {
        const char* at = nullptr;
        if (document_.current_location().get(at)) at = buffer_ + size_ - 1;
        FailAt(at, simdjson::error_message(error));
    }

    /// Finds the line with an open string or invalid UTF-8. simdjson reports these errors without a position.
    const char* EndOfBrokenLine() const {
        const char* const end = buffer_ + size_ - 1;
        const char* lineEnd = buffer_;
        for (const char* start = buffer_ + 1; lineEnd != end; start = lineEnd + 1) {
            lineEnd = std::find(start, end, '\n');
            if (!IsValidLine({start, lineEnd})) break;
        }
        return lineEnd;
    }

    [[noreturn]] void FailAt(const char* at, std::string_view why) const {
        const auto inBuffer = std::size_t(at - buffer_);
        std::size_t place = inBuffer == 0 || inBuffer > size_ ? 0 : inBuffer - 1 + shift_;
        std::string_view whole = text_;
        if (!Options.Whole.empty()) {
            place += std::size_t(text_.data() - Options.Whole.data());
            whole = Options.Whole;
        }
        Refuse(std::string(why) + " At " + DescribePlace(whole, place) + ".");
    }

    [[noreturn]] void Refuse(std::string_view why) const {
        throw SerializationError(Options.Source.empty()
                                     ? std::string(why)
                                     : std::string(Options.Source) + ": " + std::string(why));
    }

    std::string_view text_;
    std::size_t shift_;  // the length of a byte order mark that was skipped in the caller's text
    std::size_t size_;
    std::unique_ptr<Workspace> workspace_;
    char* buffer_;
    ondemand::document document_;
    simdjson::simdjson_result<ondemand::field>* key_ = nullptr;
    int depth_ = 0;
};

void ReadJson(std::string_view text, FunctionRef<void(JsonReader&)> read, const ReadOptions& options) {
    JsonReader::Parsing(text, options).Run(read);
}

JsonReader::ValueType JsonReader::PeekType() const {
    const std::string_view token = parsing_.Token();
    switch (token[0]) {
        case 'n': return ValueType::Null;
        case 't':
        case 'f': return ValueType::Bool;
        case '"': return ValueType::Text;
        case '[': return ValueType::List;
        case '{': {
            const char* first = token.data() + 1;
            while (IsSpace(*first)) ++first;
            return std::strncmp(first, "\"$type\"", 7) == 0 ? ValueType::Record : ValueType::Object;
        }
        default: return token.find_first_of(".eE") == token.npos ? ValueType::Integer : ValueType::Fraction;
    }
}

bool JsonReader::IsNull() { return parsing_.Token()[0] == 'n' && parsing_.Take(parsing_.Value->is_null()); }

bool JsonReader::Bool() {
    bool value = false;
    if (parsing_.Value->get_bool().get(value)) Fail("true or false was expected.");
    return value;
}

std::int64_t JsonReader::Int64() {
    std::int64_t value = 0;
    if (parsing_.Value->get_int64().get(value)) Fail("A whole number was expected.");
    return value;
}

std::int32_t JsonReader::Int32() {
    const std::int64_t value = Int64();
    if (value != std::int32_t(value)) Fail("The number does not fit into 32 bits.");
    return std::int32_t(value);
}

std::uint64_t JsonReader::UInt64() {
    std::uint64_t value = 0;
    if (parsing_.Value->get_uint64().get(value)) Fail("A whole number from 0 up was expected.");
    return value;
}

double JsonReader::Double() {
    double value = 0;
    if (!parsing_.Value->get_double().get(value)) return value;
    constexpr double infinity = std::numeric_limits<double>::infinity();
    if (PeekType() == ValueType::Text) {  // the writer writes NaN and infinities as strings
        const std::string_view text = Text();
        if (text == "NaN") return std::numeric_limits<double>::quiet_NaN();
        if (text == "Infinity") return infinity;
        if (text == "-Infinity") return -infinity;
    }
    Fail("A number was expected.");
}

std::string_view JsonReader::Digits() {
    const ValueType form = PeekType();
    if (form != ValueType::Integer && form != ValueType::Fraction) Fail("A number was expected.");
    return Raw();
}

std::string_view JsonReader::Text() {
    std::string_view token = parsing_.Token();
    if (token[0] != '"') Fail("A text was expected.");
    token = token.substr(1, token.rfind('"') - 1);  // white space may follow the closing quote
    if (token.find('\\') != token.npos) return parsing_.Take(parsing_.Value->get_string());
    parsing_.Take(parsing_.Value->get_raw_json_string());  // without escapes no copy is needed
    return token;
}

std::string_view JsonReader::Raw() {
    switch (PeekType()) {
        case ValueType::Object:
        case ValueType::Record:
            return parsing_.Original(parsing_.Take(parsing_.Take(parsing_.Value->get_object()).raw_json()));
        case ValueType::List:
            return parsing_.Original(parsing_.Take(parsing_.Take(parsing_.Value->get_array()).raw_json()));
        default: return parsing_.Original(parsing_.Token());
    }
}

/// Also accepts a list with its type: {"$type": …, "$values": […]}.
void JsonReader::List(FunctionRef<void()> readElement) {
    if (PeekType() != ValueType::Record) return parsing_.ReadElements(readElement);
    bool isList = false;
    parsing_.ReadMembers([&](std::string_view name) {
        if (name != "$values") return;
        isList = true;
        parsing_.ReadElements(readElement);
    });
    if (!isList) Fail("A list was expected.");
}
void JsonReader::Object(FunctionRef<void(std::string_view)> readMember) { parsing_.ReadMembers(readMember); }
void JsonReader::Record(void* record, const RecordInfo& type) {
    parsing_.ReadRecord(*this, record, &type, nullptr);
}

void JsonReader::Reference(RecordRef& reference, const RecordInfo* declared) {
    if (IsNull()) {
        reference = {};
        return;
    }
    if (!declared && PeekType() != ValueType::Record) Fail("The object must begin with \"$type\".");
    parsing_.ReadRecord(*this, nullptr, declared, &reference);
}

void JsonReader::Fail(std::string_view why) const { parsing_.Fail(why); }
void* JsonReader::Scope() const { return parsing_.Options.Scope; }

}  // namespace kestrova
