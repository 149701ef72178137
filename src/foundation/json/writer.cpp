#include "foundation/json/writer.h"

#include "foundation/json/record.h"
#include "foundation/json/record_info.h"

#include <charconv>
#include <cmath>

namespace kestrova {

void JsonWriter::BeginValue() {
    if (followsName_) {
        followsName_ = false;
        return;
    }
    if (!isEmpty_) text_ += ',';
    if (depth_ > 0) NewLine();
    isEmpty_ = false;
}

void JsonWriter::NewLine() {
    if (isIndented_) text_.append(1, '\n').append(2 * depth_, ' ');
}

void JsonWriter::Open(char bracket) {
    BeginValue();
    text_ += bracket;
    ++depth_;
    isEmpty_ = true;
}

void JsonWriter::Close(char bracket) {
    --depth_;
    if (!isEmpty_) NewLine();
    text_ += bracket;
    isEmpty_ = false;
}

void JsonWriter::Raw(std::string_view json) {
    BeginValue();
    text_ += json;
}

template <class T>
void JsonWriter::Number(T value) {
    BeginValue();
    char digits[32];
    text_.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
}

template <class T>
void JsonWriter::Fraction(T value) {
    if (std::isnan(value)) return Text("NaN");
    if (std::isinf(value)) return Text(value < 0 ? "-Infinity" : "Infinity");
    const std::size_t start = text_.size();
    Number(value);
    // Write 5 as "5.0", so that the reader recognises a Fraction, not an Integer.
    if (text_.find_first_of(".e", start) == text_.npos) text_ += ".0";
}
template void JsonWriter::Number(std::int64_t);
template void JsonWriter::Number(std::uint64_t);
template void JsonWriter::Fraction(float);
template void JsonWriter::Fraction(double);

void JsonWriter::Text(std::string_view value) {
    BeginValue();
    Quote(value);
}

void JsonWriter::Name(std::string_view name) {
    BeginValue();
    Quote(name);
    text_ += isIndented_ ? ": " : ":";
    followsName_ = true;
}

void JsonWriter::Quote(std::string_view value) {
    constexpr std::string_view special = "\"\\\n\r\t", letters = "\"\\nrt";
    text_ += '"';
    std::size_t done = 0;
    for (std::size_t i = 0; i < value.size(); ++i) {
        const char c = value[i];
        if (static_cast<unsigned char>(c) >= 0x20 && c != '"' && c != '\\') continue;
        text_.append(value, done, i - done);
        done = i + 1;
        if (const std::size_t known = special.find(c); known != special.npos)
            text_.append(1, '\\') += letters[known];
        else text_.append("\\u00").append(1, char('0' + c / 16)) += "0123456789abcdef"[c % 16];
    }
    text_.append(value, done);
    text_ += '"';
}

void JsonWriter::Record(const void* record, const RecordInfo& type, bool isNamed) {
    BeginObject();
    if (isNamed) {
        Name("$type");
        Text(type.TypeName);
    }
    for (const Field& field : type.Fields) {
        Name(field.Name);
        field.ValueCodec->Write(*this, field.AddressIn(record));
    }
    EndObject();
}

void JsonWriter::Reference(const RecordRef& reference, const RecordInfo& declared) {
    if (!reference) return Null();
    Record(reference.Address(), reference.Type(), &reference.Type() != &declared);
}

}  // namespace kestrova
