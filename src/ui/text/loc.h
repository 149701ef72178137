#pragma once

#include "foundation/dictionary.h"
#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/languages.h"

#include <map>
#include <set>
#include <string>
#include <string_view>

/// Texts in the player's language. Each group of them is a file: assets/texts/en/Hints.json.
namespace kestrova::ui::Loc {

using kestrova::Languages;  // what each is called stands in the group PopupSettings

/// Reads the texts of a language and shows every label with a key in it. Groups or keys that it lacks are English.
void SetLanguage(const std::string& code);
const std::string& Language();
/// For development: reads changed files again. Labels with a key show them at once, others when they are next filled.
void Reload();

std::string GetGlobalKey(std::string_view group, std::string_view key);  // "Hints/NotEnoughGold"
bool IsKeyExists(std::string_view group, std::string_view key);
std::string GetTranslation(std::string_view group, std::string_view key);  // none: the key itself
/// Of what the server sent in several languages: the player's, else "en-US", else nothing.
std::string SelectTranslation(const Dictionary<std::string, std::string>& texts);

/// Texts that are newer than the game, by language, group and key: {"de": {"Hints": {"Hint3": "…"}}}. A damaged table is a
/// SerializationError and changes nothing.
void Import(std::string_view json);

/// For those who look through the texts: the groups, and what a language has for each term of one. Empty: it lacks it.
std::set<std::string> GetGroups();
std::map<std::string, std::string> GetTerms(std::string_view group, const std::string& language);

/// How many texts are numbered from 0 on without a gap: ("LoadingScreen", "Tip{0}").
int GetIndexedKeysCount(std::string_view group, std::string_view keyTemplate);

/// Fills the text's placeholders, with whole numbers as they are read: "1,976". A text that does not fit them is logged
/// and reads as empty.
template <class... Args>
std::string GetFormattedTranslation(std::string_view group, std::string_view key, const Args&... values);

void LogWrongFormat(std::size_t valuesCount, std::string_view text);

FormatArgument AsRead(int number);
template <class T>
const T& AsRead(const T& value) {
    return value;
}

template <class... Args>
std::string GetFormattedTranslation(std::string_view group, std::string_view key, const Args&... values) {
    const std::string text = GetTranslation(group, key);
    try {
        return Format(text, AsRead(values)...);
    } catch (const FormatError&) {
        LogWrongFormat(sizeof...(values), text);
        return {};
    }
}

}  // namespace kestrova::ui::Loc
