#pragma once

#include "engine/templates/authored_value.h"
#include "engine/templates/fields.h"

#include <map>

namespace kestrova {

/// The game's named colours, fonts and text styles, from assets/theme.json.
class Theme {
public:
    static Theme& Get();  // the first call loads the theme
    void Load();

    /// `name` is "amber", "ink/60" (60 % opaque), "#RRGGBB" or "#RRGGBBAA". Throws ArgumentError for anything else.
    kestrova::Color Color(std::string_view name) const;
    /// The fields that this text style sets in a label. null if there is no such style.
    const AuthoredValues* TextStyle(std::string_view name) const;
    /// The fonts' files by their names.
    const std::map<std::string, std::string, std::less<>>& Fonts() const { return fonts_; }

private:
    void ReadSection(std::string_view section, const std::string& name,
                     const std::shared_ptr<const AuthoredText>& text, JsonReader& reader);

    std::map<std::string, kestrova::Color, std::less<>> colors_;
    std::map<std::string, std::string, std::less<>> fonts_;
    std::map<std::string, AuthoredValues, std::less<>> textStyles_;
};

}  // namespace kestrova
