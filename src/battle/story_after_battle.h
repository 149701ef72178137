#pragma once

#include <functional>

namespace kestrova::battle {

class Battle;

/// What the story tells after this battle, if it is won; it leads to the base. Empty: nothing.
std::function<void()> FindCutscene(const Battle& battle);

}  // namespace kestrova::battle
