#include "configuration/authored_file.h"

#include "configuration/authored_checks.h"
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
    const std::string text = ReadConfigurationText(name);
    ReadJson(text, [&](JsonReader& reader) { form.Read(reader, value); },
             {.Source = FileOf(name), .AllowsUnknown = false});
    CheckNumbersAndAssets(FileOf(name), text);
}

}  // namespace kestrova::configuration
