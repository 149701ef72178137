#pragma once

// The standard headers and libraries that most files use, and those of our own that nearly all of them include and
// nobody changes: they were a third of each file's time. A change to any of these builds the whole game.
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

#include "engine/core.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "foundation/event.h"
#include "foundation/json/record.h"
#include "foundation/json/register_record.h"
#include "foundation/json/value.h"
#include "model/player/player.h"
#include "ui/controls/ui_event_button.h"
#include "ui/text/loc.h"
