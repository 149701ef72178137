#include "ui/text/loc.h"

#include "engine/ui/ui.h"
#include "foundation/assets.h"
#include "foundation/json/json.h"
#include "foundation/json/reader.h"
#include "foundation/logger.h"
#include "foundation/number_separators.h"
#include "foundation/text_utils.h"

#include <unordered_map>

namespace kestrova::ui::Loc {

namespace {

constexpr const char *defaultLanguage = "en", *usEnglishCode = "en-US";

using Texts = std::unordered_map<std::string, std::string>;  // by "Group/Key"

struct File {
    std::filesystem::file_time_type Time;
    Texts Own;  // the file's texts, from the last time when it could be read
};

struct Table {
    std::string Language = defaultLanguage;
    std::map<std::filesystem::path, File> Files;
    Dictionary<std::string, Texts> Imported;  // by language
    Texts Shown;
    std::set<std::string> Missed;  // keys without a text, which were already logged
};

/// Replaces each "^n" by a line break.
std::string WithLineBreaks(std::string text) {
    for (std::size_t mark = 0; (mark = text.find("^n", mark)) != text.npos;) text.replace(mark, 2, "\n");
    return text;
}

void ReadGroup(JsonReader& reader, const std::string& group, Texts& texts) {
    reader.Object([&](std::string_view key) {
        const std::string text = WithLineBreaks(std::string(reader.Text()));
        if (!text.empty()) texts[GetGlobalKey(group, key)] = text;
    });
}

/// Reads the file if it has changed, and returns whether there are new texts. Keeps the old ones if the file is missing
/// or damaged, e.g. while an editor replaces it.
bool Update(const std::filesystem::path& path, File& file) {
    std::error_code gone;
    const auto time = std::filesystem::last_write_time(path, gone);
    if (gone || std::exchange(file.Time, time) == time) return false;
    return RunGuarded(
        [&] {
            Texts texts;
            ReadJson(ReadTextFile(path),
                     [&](JsonReader& reader) { ReadGroup(reader, path.stem().string(), texts); },
                     {.Source = path.string()});
            file.Own = std::move(texts);
        },
        [] { return "reading texts"; });
}

void AddLanguage(Table& table, const std::string& language) {
    const auto add = [&](const Texts& texts) {
        for (const auto& [key, text] : texts) table.Shown[key] = text;
    };
    for (const std::filesystem::path& path : Assets::FilesBelow("texts/" + language, ".json")) {
        File& file = table.Files[path];
        Update(path, file);
        add(file.Own);
    }
    if (const Texts* imported = table.Imported.Find(language)) add(*imported);
}

void Load(Table& table, const std::string& language) {
    table.Language = language;
    table.Shown.clear();
    table.Missed.clear();
    AddLanguage(table, defaultLanguage);
    if (language != defaultLanguage) AddLanguage(table, language);
}

Table& Current() {
    static Table table = [] {
        Table first;
        Load(first, defaultLanguage);
        return first;
    }();
    return table;
}

/// Null if there is no such text. The missing text is logged once.
const std::string* Find(const std::string& term) {
    Table& table = Current();
    if (const auto text = table.Shown.find(term); text != table.Shown.end()) return &text->second;
    if (table.Missed.insert(term).second) EngineLog::Write(LogKind::Warning, "There is no text " + term);
    return nullptr;
}

}  // namespace

void SetLanguage(const std::string& code) {
    Load(Current(), code);
    SetNumberLanguage(code);
    Ui& ui = Ui::Get();
    ui.Translate = [](const std::string& term) {
        const std::string* const text = Find(term);
        return text ? *text : term;
    };
    ++ui.Language;
}

void Reload() {
    bool hasChanged = false;
    for (auto& [path, file] : Current().Files) hasChanged |= Update(path, file);
    if (hasChanged) SetLanguage(Language());
}

const std::string& Language() { return Current().Language; }

std::string GetGlobalKey(std::string_view group, std::string_view key) {
    return std::string(group) + '/' + std::string(key);
}

bool IsKeyExists(std::string_view group, std::string_view key) {
    return Current().Shown.contains(GetGlobalKey(group, key));
}

std::string GetTranslation(std::string_view group, std::string_view key) {
    const std::string* const text = Find(GetGlobalKey(group, key));
    return text ? *text : std::string(key);
}

std::string SelectTranslation(const Dictionary<std::string, std::string>& texts) {
    if (const std::string* own = texts.Find(Language())) return *own;
    if (const std::string* english = texts.Find(usEnglishCode)) return *english;
    Logger::LogError(
        Format("Provided dictionary of texts doesn't have proper keys: neither current language key '{0}' "
               "nor default '{1}'.",
               Language(), usEnglishCode));
    return {};
}

void Import(std::string_view json) {
    Dictionary<std::string, Texts> imported;
    ReadJson(json, [&](JsonReader& reader) {
        reader.Object([&](std::string_view language) {
            Texts& texts = imported[std::string(language)];
            reader.Object([&](std::string_view group) { ReadGroup(reader, std::string(group), texts); });
        });
    });
    Current().Imported = std::move(imported);
    SetLanguage(Language());
}

std::set<std::string> GetGroups() {
    std::set<std::string> groups;
    for (const auto& [term, text] : Current().Shown) groups.insert(term.substr(0, term.find('/')));
    return groups;
}

std::map<std::string, std::string> GetTerms(std::string_view group, const std::string& language) {
    Table table{.Imported = Current().Imported};
    AddLanguage(table, language);
    std::map<std::string, std::string> terms;
    for (const Texts* texts : {&table.Shown, &Current().Shown})  // the current texts contain every term
        for (const auto& [term, text] : *texts)
            if (term.starts_with(GetGlobalKey(group, "")))
                terms.try_emplace(term, texts == &table.Shown ? text : "");
    return terms;
}

int GetIndexedKeysCount(std::string_view group, std::string_view keyTemplate) {
    int count = 0;
    while (IsKeyExists(group, Format(keyTemplate, count))) ++count;
    return count;
}

/// Numbers below 1000 are not converted to text, so that placeholders such as {1:00} can format them.
FormatArgument WithSeparators(int number) {
    return std::abs(number) < 1000 ? FormatArgument(number) : FormatArgument(InGroupsOfThree(number));
}

void LogWrongFormat(std::size_t valuesCount, std::string_view text) {
    Logger::LogWarning(Format("Incorrect format error. Attempt to set {0} parameters to the string {1}.",
                              int(valuesCount), text));
}

}  // namespace kestrova::ui::Loc
