#include "ui/text/loc.h"

#include "engine/ui/ui.h"
#include "foundation/assets.h"
#include "foundation/json/json.h"
#include "foundation/json/reader.h"
#include "foundation/logger.h"

#include <unordered_map>

namespace kestrova::ui::Loc {

namespace {

constexpr const char* defaultLanguage = "en";

struct Table {
    std::string Language;
    std::unordered_map<std::string, std::string> Texts;  // by "Group/Key"
};

/// "^n" begins a new line.
std::string WithLineBreaks(std::string text) {
    for (std::size_t mark = 0; (mark = text.find("^n", mark)) != text.npos;) text.replace(mark, 2, "\n");
    return text;
}

void Read(Table& table, const std::string& language) {
    for (const std::filesystem::path& file : Assets::FilesBelow("texts/" + language, ".json")) {
        const std::string group = file.stem().string();
        ReadJson(ReadTextFile(file),
                 [&](JsonReader& reader) {
                     reader.Object([&](std::string_view key) {
                         const std::string text = WithLineBreaks(std::string(reader.Text()));
                         if (!text.empty()) table.Texts[GetGlobalKey(group, key)] = text;
                     });
                 },
                 {.Source = file.filename().string()});
    }
}

Table Load(const std::string& language) {
    Table table{language, {}};
    Read(table, defaultLanguage);
    if (language != defaultLanguage) Read(table, language);
    return table;
}

Table& Current() {
    static Table table = Load(defaultLanguage);
    return table;
}

}  // namespace

void SetLanguage(const std::string& code) {
    Current() = Load(code);
    Ui& ui = Ui::Get();
    ui.Translate = [](const std::string& term) {
        const auto text = Current().Texts.find(term);
        return text == Current().Texts.end() ? term : text->second;
    };
    ++ui.Language;
}

const std::string& Language() { return Current().Language; }

std::string GetGlobalKey(std::string_view group, std::string_view key) {
    return std::string(group) + '/' + std::string(key);
}

bool IsKeyExists(std::string_view group, std::string_view key) {
    return Current().Texts.contains(GetGlobalKey(group, key));
}

std::string GetTranslation(std::string_view group, std::string_view key) {
    const auto text = Current().Texts.find(GetGlobalKey(group, key));
    return text == Current().Texts.end() ? std::string(key) : text->second;
}

int GetIndexedKeysCount(std::string_view group, std::string_view keyTemplate) {
    int count = 0;
    while (IsKeyExists(group, Format(keyTemplate, count))) ++count;
    return count;
}

void LogWrongFormat(std::size_t valuesCount, std::string_view text) {
    Logger::LogWarning(Format("Incorrect format error. Attempt to set {0} parameters to the string {1}.",
                              int(valuesCount), text));
}

}  // namespace kestrova::ui::Loc
