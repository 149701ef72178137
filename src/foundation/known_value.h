#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// Returns `value`, or `usual` if `value` has no name. Game servers newer than this client send such values.
template <NamedEnum E>
E KnownOr(E value, E usual) {
    return TableOf(value).Name(std::int32_t(value)).empty() ? usual : value;
}

}  // namespace kestrova
