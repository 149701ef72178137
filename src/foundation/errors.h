#pragma once

#include <stdexcept>
#include <string>
#include <utility>

namespace kestrova {

/// Every error of the game. Whoever throws writes the whole message, in English; tests compare it.
struct Error : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The caller passed something that cannot be. Parameter names the argument, where one is to blame.
struct ArgumentError : Error {
    explicit ArgumentError(const std::string& message, std::string parameter = {})
        : Error(message), Parameter(std::move(parameter)) {}

    std::string Parameter;
};
struct ArgumentNullError : ArgumentError {
    using ArgumentError::ArgumentError;
};
struct ArgumentOutOfRangeError : ArgumentError {
    using ArgumentError::ArgumentError;
};

// Kinds without members of their own.
#define PLAIN_ERROR(Kind)   \
    struct Kind : Error {   \
        using Error::Error; \
    };
PLAIN_ERROR(InvalidOperationError)  // not now, not in this state
PLAIN_ERROR(NullReferenceError)
PLAIN_ERROR(KeyNotFoundError)
PLAIN_ERROR(InvalidCastError)
PLAIN_ERROR(OverflowError)
PLAIN_ERROR(FormatError)
PLAIN_ERROR(SerializationError)
PLAIN_ERROR(FileNotFoundError)
PLAIN_ERROR(InputOutputError)  // the disk refuses
PLAIN_ERROR(NotSupportedError)
PLAIN_ERROR(NotImplementedError)
#undef PLAIN_ERROR

}  // namespace kestrova
