#pragma once

#include <stdexcept>
#include <string>
#include <utility>

namespace kestrova {

/// Base class of the game's exceptions. Messages are complete English sentences. Tests compare them.
struct Error : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// A function got an invalid argument. Parameter is the argument's name, or empty.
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

// Declares an exception class without members of its own.
#define PLAIN_ERROR(Kind)   \
    struct Kind : Error {   \
        using Error::Error; \
    };
PLAIN_ERROR(InvalidOperationError)  // the object's state does not allow the call
PLAIN_ERROR(NullReferenceError)
PLAIN_ERROR(KeyNotFoundError)
PLAIN_ERROR(InvalidCastError)
PLAIN_ERROR(OverflowError)
PLAIN_ERROR(FormatError)
PLAIN_ERROR(SerializationError)
PLAIN_ERROR(FileNotFoundError)
PLAIN_ERROR(InputOutputError)  // reading or writing a file failed
PLAIN_ERROR(NotSupportedError)
PLAIN_ERROR(NotImplementedError)
#undef PLAIN_ERROR

}  // namespace kestrova
