#pragma once

#include "foundation/dictionary.h"
#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/languages.h"

#include <map>
#include <set>
#include <string>
#include <string_view>

/// Texts in the player's language. Each group of texts is a file, e.g. assets/texts/en/Hints.json.
namespace kestrova::ui::Loc {

using kestrova::Languages;  // their names are in the group PopupSettings

/// Loads the texts of a language, and updates all labels that have a key. Missing texts are English.
void SetLanguage(const std::string& code);
const std::string& Language();
/// For development: reads changed files again. Labels with a key are updated at once, other labels when code sets their
/// text.
void Reload();

std::string GetGlobalKey(std::string_view group, std::string_view key);  // "Hints/NotEnoughGold"
bool IsKeyExists(std::string_view group, std::string_view key);
/// Returns the key if there is no such text
std::string GetTranslation(std::string_view group, std::string_view key);
/// Chooses from texts that the server has sent in several languages: the player's language, or "en-US" if that is
/// missing. Empty if both are missing.
std::string SelectTranslation(const Dictionary<std::string, std::string>& texts);

/// Adds downloaded texts, which replace those of the game: {"de": {"Hints": {"Hint3": "…"}}}. Throws SerializationError
/// and changes nothing if the JSON is damaged.
void Import(std::string_view json);

/// For tools: the names of all groups, and the texts of one group in a language. Texts that the language lacks are
/// empty.
std::set<std::string> GetGroups();
std::map<std::string, std::string> GetTerms(std::string_view group, const std::string& language);

/// Counts texts whose keys are numbered from 0 on without a gap, e.g. ("LoadingScreen", "Tip{0}").
int GetIndexedKeysCount(std::string_view group, std::string_view keyTemplate);

/// Replaces the placeholders of a text by the values. Integers get thousands separators: "1,976". If a placeholder
/// doesn't fit the values, it logs a warning and returns an empty text.
template <class... Args>
std::string GetFormattedTranslation(std::string_view group, std::string_view key, const Args&... values);

void LogWrongFormat(std::size_t valuesCount, std::string_view text);

FormatArgument WithSeparators(int number);
template <class T>
const T& WithSeparators(const T& value) {
    return value;
}

template <class... Args>
std::string GetFormattedTranslation(std::string_view group, std::string_view key, const Args&... values) {
    const std::string text = GetTranslation(group, key);
    try {
        return Format(text, WithSeparators(values)...);
    } catch (const FormatError&) {
        LogWrongFormat(sizeof...(values), text);
        return {};
    }
}

}  // namespace kestrova::ui::Loc
