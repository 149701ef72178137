#include "platform/preferences.h"

#include "foundation/format.h"
#include "foundation/logger.h"
#include "foundation/read_file.h"

#include <charconv>
#include <sstream>

namespace kestrova::platform {

constexpr const char* fileName = "Preferences.json";

Preferences::Preferences(const Files& files) : files_(files) {
    try {
        Load();
    } catch (const UnreadableFile&) {
        throw;  // the file may be undamaged, and the next Save would replace it
    } catch (const Error&) {
        EngineLog::WriteCurrentError("Preferences");
        Repair();
    }
}

void Preferences::LogProblem(std::string_view problem, const std::string& key, const std::exception& error) {
    Logger::LogError(Format(problem, error.what(), key));
}

void Preferences::Load() {
    if (const std::optional<std::string> text = files_.Read(fileName)) Read(*text);
}

/// Renames a damaged file, which the next Save would overwrite, and reads the lines that are still valid. Each line
/// holds one value.
void Preferences::Repair() {
    std::istringstream lines(files_.Read(fileName).value_or(""));
    RunGuarded([this] { files_.RenameDamaged(fileName); }, [] { return "Preferences"; });
    for (std::string line; std::getline(lines, line);) {
        const std::size_t start = line.find('"'), end = line.find_last_not_of(" ,\r");
        if (start == line.npos) continue;
        try {
            Read("{" + line.substr(start, end + 1 - start) + "}");
        } catch (const Error&) {}  // skip the damaged line
    }
    if (!values_.empty()) Save();
}

void Preferences::Read(std::string_view text) {
    ReadJson(text,
             [this](JsonReader& reader) {
                 reader.Object([&](std::string_view key) {
                     const std::string name(key);
                     if (reader.PeekType() == JsonReader::ValueType::Text)
                         values_[name] = std::string(reader.Text());
                     else values_[name] = reader.Int32();
                 });
             },
             {.Source = fileName});
}

int Preferences::GetInt(const std::string& key, int otherwise) const {
    const Stored* const value = values_.Find(key);
    const int* const number = value ? std::get_if<int>(value) : nullptr;
    return number ? *number : otherwise;
}

std::string Preferences::GetString(const std::string& key, const std::string& otherwise) const {
    const Stored* const value = values_.Find(key);
    const std::string* const text = value ? std::get_if<std::string>(value) : nullptr;
    return text ? *text : otherwise;
}

DateTime Preferences::GetDateTime(const std::string& key, DateTime otherwise) const {
    const std::string text = GetString(key);
    DateTime time;
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, time.Ticks);
    return error == std::errc() && stop == end ? time : otherwise;
}

void Preferences::Set(const std::string& key, Stored value) {
    if (const Stored* const known = values_.Find(key); known && *known == value) return;
    values_[key] = std::move(value);
    Save();
}

void Preferences::DeleteKey(const std::string& key) {
    if (values_.Remove(key)) Save();
}

/// If the disk is full, the game goes on and keeps the values in memory until it ends.
void Preferences::Save() const {
    JsonWriter writer(true);
    writer.BeginObject();
    for (const auto& [key, value] : values_) {
        writer.Name(key);
        if (const int* const number = std::get_if<int>(&value)) writer.Int64(*number);
        else writer.Text(std::get<std::string>(value));
    }
    writer.EndObject();
    RunGuarded([&] { files_.WriteWithoutSync(fileName, writer.Take()); }, [] { return "Preferences"; });
}

}  // namespace kestrova::platform
