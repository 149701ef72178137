#include "model/game_context.h"

namespace kestrova::model {

Event<> GameContext::GameChanged;
std::map<std::type_index, void*> GameContext::parts_;

}  // namespace kestrova::model
