#include "configuration/document/tutorial_config.h"

#include "configuration/document/record_space.h"
#include "configuration/lookup.h"
#include "foundation/json/register_record.h"

namespace kestrova::configuration {

REGISTER_RECORD(TutorialParameter)
REGISTER_RECORD(TutorialActionCondition)
REGISTER_RECORD(TutorialTextMessage)
REGISTER_RECORD(TutorialWaitUserAction)
REGISTER_RECORD(TutorialStepConfig)
REGISTER_RECORD(TutorialPartConfig)
REGISTER_RECORD(ContextAdviceAction)
REGISTER_RECORD(ContextAdviceConfig)
REGISTER_RECORD(ContextAdvicesScheduleTime)
REGISTER_RECORD(ContextAdvicesConfig)

bool HasParameter(const std::vector<TutorialParameter>& parameters, TutorialParameterName name) {
    return Find(parameters, &TutorialParameter::Name, name) != nullptr;
}

const TutorialParameter& GetParameter(const std::vector<TutorialParameter>& parameters,
                                      TutorialParameterName name) {
    return Require(parameters, &TutorialParameter::Name, name,
                   "Can not found tutorial parameter with name {0}");
}

}  // namespace kestrova::configuration
