#pragma once

// Includes everything that a component class usually needs.
#include "engine/engine.h"
#include "engine/singleton.h"
#include "engine/templates/fields.h"
