#pragma once

#include <functional>

namespace kestrova::battle {

class Battle;

/// A function that shows the story's cutscene after a won battle and then leads to the base. Empty if there is no
/// cutscene.
std::function<void()> FindCutscene(const Battle& battle);

}  // namespace kestrova::battle
