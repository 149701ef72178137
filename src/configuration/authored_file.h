#pragma once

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

}  // namespace kestrova::configuration
