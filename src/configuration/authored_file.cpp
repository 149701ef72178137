#include "configuration/authored_file.h"

#include "foundation/assets.h"

namespace kestrova::configuration {

namespace {
std::string FileOf(const std::string& name) { return "configuration/" + name + ".json"; }
}  // namespace

std::string ReadConfigurationText(const std::string& name) {
    if (!Assets::Exists(FileOf(name)))
        throw FileNotFoundError("Error reading configuration from resources. File name: Configuration/" +
                                name + ".");
    return Assets::Read(FileOf(name));
}

void ReadAuthored(const std::string& name, void* value, const Codec& form) {
    ReadJson(ReadConfigurationText(name), [&](JsonReader& reader) { form.Read(reader, value); },
             {.Source = FileOf(name), .AllowsUnknown = false});
}

}  // namespace kestrova::configuration
