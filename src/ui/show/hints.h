#pragma once

namespace kestrova::ui {

/// Tells something in passing: the text of this key in the group "Hints". The colour is one of the theme.
void ShowHint(const char* key, const char* color = "paper");

}  // namespace kestrova::ui
