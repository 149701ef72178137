#include "foundation/assert_utils.h"

#include "foundation/engine_log.h"

namespace kestrova {

void AssertUtils::NotNull(bool isPresent, const std::string& name) {
    if (isPresent) return;
    const std::string message = "Argument is null: " + name;
    EngineLog::Write(LogKind::Error, message);
    throw ArgumentNullError(message, name);
}

void AssertUtils::NotEmpty(std::string_view argument, const std::string& name) {
    if (!argument.empty()) return;
    EngineLog::Write(LogKind::Error, "Argument is null or empty: " + name);
    throw ArgumentError("Argument '" + name + "' can't be empty.", name);
}

void AssertUtils::IsValidArg(bool condition, const std::string& name, const std::string& message) {
    if (condition) return;
    EngineLog::Write(LogKind::Error, "Argument is not valid: " + name + ". ");
    throw ArgumentError(message, name);
}

}  // namespace kestrova
