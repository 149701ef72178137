#pragma once

// The standard headers and the two libraries that nearly every file uses. Nothing of ours: a change here builds all.
#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <concepts>
#include <coroutine>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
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
