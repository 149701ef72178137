#pragma once

#include "foundation/dictionary.h"
#include "foundation/json/codecs.h"

namespace kestrova::configuration {

/// Reads assets/configuration/NAME.json. Throws FileNotFoundError if it is missing.
std::string ReadConfigurationText(const std::string& name);

/// Reads assets/configuration/NAME.json into `value`. Throws an error with the line if the file has an unknown member.
void ReadAuthored(const std::string& name, void* value, const Codec& form);

template <class T>
T ReadAuthored(const std::string& name) {
    T value{};
    ReadAuthored(name, &value, CodecOf<T>);
    return value;
}

/// Finds a row in a table from assets/configuration/NAME.json. Throws KeyNotFoundError if it is missing.
template <NamedEnum K, class V>
const V& RowOf(const Dictionary<K, V>& table, K key, const std::string& name) {
    if (const V* const row = table.Find(key)) return *row;
    throw KeyNotFoundError("configuration/" + name + ".json has no row " + EnumName(key) + ".");
}

}  // namespace kestrova::configuration
