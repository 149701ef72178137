#include "tutorial/story/cutscene.h"

#include "configuration/authored_file.h"
#include "foundation/json/register_record.h"

namespace kestrova::tutorial {

REGISTER_RECORD(CutsceneStep)
REGISTER_RECORD(Cutscene)

Cutscene Cutscene::Of(const std::string& scene) {
    return configuration::ReadAuthored<Cutscene>("Cutscenes/" + scene);
}

float Cutscene::Length() const {
    float length = 0;
    for (const CutsceneStep& step : Steps) length += step.Seconds;
    return length;
}

}  // namespace kestrova::tutorial
