#pragma once

#include "engine/templates/authored_value.h"
#include "engine/templates/fields.h"

#include <map>

namespace kestrova {

/// The look of the whole game under names: colours, fonts and text styles, from assets/theme.json.
class Theme {
public:
    static Theme& Get();  // read when somebody first asks
    void Load();

    /// "amber", "ink/60" (60 % opaque), "#RRGGBB" or "#RRGGBBAA"; anything else is an ArgumentError.
    kestrova::Color Color(std::string_view name) const;
    /// The fields that a label of this style begins with. None: there is no such style.
    const AuthoredValues* TextStyle(std::string_view name) const;
    /// Names and files.
    const std::map<std::string, std::string, std::less<>>& Fonts() const { return fonts_; }

private:
    void ReadSection(std::string_view section, const std::string& name,
                     const std::shared_ptr<const AuthoredText>& text, JsonReader& reader);

    std::map<std::string, kestrova::Color, std::less<>> colors_;
    std::map<std::string, std::string, std::less<>> fonts_;
    std::map<std::string, AuthoredValues, std::less<>> textStyles_;
};

}  // namespace kestrova
