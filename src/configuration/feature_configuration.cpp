#include "configuration/feature_configuration.h"

#include "configuration/authored_file.h"
#include "foundation/engine_log.h"
#include "foundation/errors.h"
#include "foundation/json/register_record.h"

namespace kestrova::configuration {

REGISTER_RECORD(FeatureConfiguration)

FeatureConfiguration& FeatureConfiguration::Instance() {
    static FeatureConfiguration instance = [] {
        try {
            return ReadAuthored<FeatureConfiguration>("FeatureConfiguration");
        } catch (const FileNotFoundError&) {
            EngineLog::Write(LogKind::Warning,
                             "No instance of FeatureConfiguration found, using default values");
            return FeatureConfiguration();
        }
    }();
    return instance;
}

}  // namespace kestrova::configuration
