#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

namespace kestrova {

class RecordRef;
struct RecordInfo;

/// Writes JSON from left to right and adds commas and line breaks itself.
class JsonWriter {
public:
    explicit JsonWriter(bool isIndented = false) : isIndented_(isIndented) {}

    void Null() { Raw("null"); }
    void Bool(bool value) { Raw(value ? "true" : "false"); }
    void Int64(std::int64_t value) { Number(value); }
    void UInt64(std::uint64_t value) { Number(value); }
    void Double(double value) { Fraction(value); }  // the shortest text that reads back as the same number
    void Float(float value) { Fraction(value); }
    void Text(std::string_view value);
    void Raw(std::string_view json);

    void BeginList() { Open('['); }
    void EndList() { Close(']'); }
    void BeginObject() { Open('{'); }
    void Name(std::string_view name);
    void EndObject() { Close('}'); }

    void Record(const void* record, const RecordInfo& type, bool isNamed = false);
    void Reference(const RecordRef& reference, const RecordInfo& declared);

    std::string Take() { return std::move(text_); }

private:
    template <class T>
    void Number(T value);
    template <class T>
    void Fraction(T value);
    void Quote(std::string_view value);
    void BeginValue();
    void NewLine();
    void Open(char bracket);
    void Close(char bracket);

    std::string text_;
    bool isIndented_;
    bool isEmpty_ = true;  // whether the list or object being written has no element yet
    bool followsName_ = false;
    std::size_t depth_ = 0;
};

}  // namespace kestrova
