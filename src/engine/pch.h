#pragma once

// The standard headers and libraries that most files use, and the engine's headers that many files include and that
// rarely change: a change to any of these builds everything anew. Static members in them are defined in a .cpp: an
// inline one that must be made or destroyed is compiled with every file.
#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <concepts>
#include <coroutine>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <numeric>
#include <optional>
#include <random>
#include <ranges>
#include <set>
#include <span>
#include <sstream>
#include <string>
#include <string_view>
#include <tuple>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include <fmt/format.h>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/animation/animator.h"
#include "engine/core.h"
#include "engine/layers.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/render/surroundings.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "engine/ui/ui.h"
#include "foundation/event.h"
#include "foundation/json/record.h"
#include "foundation/json/register_record.h"
#include "foundation/json/value.h"
#include "foundation/timers/schedule.h"
