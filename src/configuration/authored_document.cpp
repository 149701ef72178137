#include "configuration/authored_document.h"

#include "configuration/authored_checks.h"
#include "configuration/authored_file.h"
#include "configuration/authored_skills.h"
#include "configuration/document/client_config.h"
#include "foundation/json/record_info.h"

namespace kestrova::configuration {

Ref<ClientConfig> ReadAuthoredDocument() {
    const Ref<ClientConfig> config = New<ClientConfig>();
    // The login request contains this version. No server has a document with it, so each server sends its own document.
    config->Version = "INVALID";
    std::vector<std::string> files{"Skills"};
    for (const Field& section : ClientConfig::Info().Fields) {
        if (section.Name == "Version" || section.Name == "SkillsPresentationConfig") continue;
        ReadAuthored("GameConfiguration/" + files.emplace_back(section.Name), section.AddressIn(config.Get()),
                     *section.ValueCodec);
    }
    const auto skills = ReadAuthored<AuthoredSkills>("GameConfiguration/Skills");
    CheckNamedEntries(files);
    AddSkills(*config, skills);
    return config;
}

}  // namespace kestrova::configuration
