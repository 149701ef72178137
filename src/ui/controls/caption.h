#pragma once

#include "engine/ui/controls.h"

namespace kestrova::ui {

/// The label on a button.
inline Label& CaptionOf(const Button& button) { return *button.Object().GetBelow<Label>(Inactive::Included); }

}  // namespace kestrova::ui
