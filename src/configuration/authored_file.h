#pragma once

#include "foundation/dictionary.h"
#include "foundation/json/codecs.h"

namespace kestrova::configuration {

/// The text of assets/configuration/NAME.json; none: FileNotFoundError.
std::string ReadConfigurationText(const std::string& name);

/// What is written by hand is read strictly: a misspelt member is an error that names its line.
void ReadAuthored(const std::string& name, void* value, const Codec& form);

template <class T>
T ReadAuthored(const std::string& name) {
    T value{};
    ReadAuthored(name, &value, CodecOf<T>);
    return value;
}

/// Of a table that was read from there. A missing row is an error that names both.
template <NamedEnum K, class V>
const V& RowOf(const Dictionary<K, V>& table, K key, const std::string& name) {
    if (const V* const row = table.Find(key)) return *row;
    throw KeyNotFoundError("configuration/" + name + ".json has no row " + EnumName(key) + ".");
}

}  // namespace kestrova::configuration
