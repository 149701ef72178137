#pragma once

// Everything that a scene class usually needs.
#include "engine/engine.h"
#include "engine/singleton.h"
#include "engine/templates/fields.h"
