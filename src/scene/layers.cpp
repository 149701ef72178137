#include "scene/layers.h"

namespace kestrova {

ENUM_TABLE(Layer)

}  // namespace kestrova
