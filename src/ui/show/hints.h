#pragma once

namespace kestrova::ui {

/// Shows a short message: the text `key` of the group "Hints". `color` is a name from assets/theme.json.
void ShowHint(const char* key, const char* color = "paper");

}  // namespace kestrova::ui
