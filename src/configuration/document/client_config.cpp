#include "configuration/document/client_config.h"

#include "configuration/document/record_space.h"
#include "foundation/errors.h"
#include "foundation/json/register_record.h"

namespace kestrova::configuration {

REGISTER_RECORD(ClientConfig)

namespace {
std::vector<Ref<ClientConfig>>& AllDocuments() {
    static std::vector<Ref<ClientConfig>> configs;
    return configs;
}
}  // namespace

Ref<ClientConfig> ClientConfig::Current() {
    if (AllDocuments().empty())
        throw InvalidOperationError(
            "Data is not up to date. Using entity before login or registration is not permitted.");
    return AllDocuments().back();
}

void ClientConfig::SetCurrent(Ref<ClientConfig> config) {
    if (AllDocuments().empty() || AllDocuments().back() != config)
        AllDocuments().push_back(std::move(config));
}

}  // namespace kestrova::configuration
