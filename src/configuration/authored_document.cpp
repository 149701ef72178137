#include "configuration/authored_document.h"

#include "configuration/authored_file.h"
#include "configuration/authored_skills.h"
#include "configuration/document/client_config.h"
#include "foundation/json/record_info.h"

namespace kestrova::configuration {

Ref<ClientConfig> ReadAuthoredDocument() {
    const Ref<ClientConfig> config = New<ClientConfig>();
    // The login request contains this version. No server has a document with it, so each server sends its own document.
    config->Version = "INVALID";
    for (const Field& section : ClientConfig::Info().Fields)
        if (section.Name != "Version" && section.Name != "SkillsPresentationConfig")
            ReadAuthored("GameConfiguration/" + std::string(section.Name), section.AddressIn(config.Get()),
                         *section.ValueCodec);
    AddSkills(*config, ReadAuthored<AuthoredSkills>("GameConfiguration/Skills"));
    return config;
}

}  // namespace kestrova::configuration
