#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The scenes of the game. Each value has the name of its file in assets/scenes/.
ENUM(SceneName, Empty = -2, Initialization, Start, MilitaryBase, DebugStart, Registration, NewYork = 1001,
     London, Paris, Mexico, Tokyo, MultiwaveDesert = 2001, MultiwaveHelicarrier = 3001,
     MultiwaveJungle = 4001, MultiwaveHelicarrierChristmas = 5001, MultiwaveHelicarrierSpringFestival = 6001,
     CutsceneOpening, Cutscene2, CutsceneFinal, CutsceneHypnosysPt1, CutsceneHypnosysPt2, CutsceneSpyResque,
     CutsceneCommandoReturn, CutsceneRavoltReveal, Unknown)

}  // namespace kestrova
