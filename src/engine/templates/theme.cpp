#include "engine/templates/theme.h"

#include "foundation/assets.h"
#include "foundation/errors.h"
#include "foundation/json/reader.h"

#include <charconv>

namespace kestrova {

namespace {

template <class Number>
bool ReadWhole(std::string_view text, Number& number, int base) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base);
    return error == std::errc{} && end == text.data() + text.size();
}

Color FromDigits(std::string_view text) {  // `text` has no #
    std::uint32_t bits = 0;
    if ((text.size() != 6 && text.size() != 8) || !ReadWhole(text, bits, 16))
        throw ArgumentError("A colour such as #FFC800 or #FFC80080 was expected.");
    if (text.size() == 6) bits = bits << 8 | 0xFF;
    return glm::vec4(bits >> 24, bits >> 16 & 0xFF, bits >> 8 & 0xFF, bits & 0xFF) / 255.f;
}

}  // namespace

Theme& Theme::Get() {
    static Theme& theme = *[] {
        auto* made = new Theme;
        made->Load();
        return made;
    }();
    return theme;
}

void Theme::Load() {
    const auto text =
        std::make_shared<const AuthoredText>(AuthoredText{"theme.json", Assets::Read("theme.json")});
    Theme loaded;  // replaces the old theme only if the whole file is valid
    ReadJson(text->Json,
             [&](JsonReader& reader) {
                 reader.Object([&](std::string_view sectionName) {
                     const std::string section(sectionName);
                     reader.Object([&](std::string_view name) {
                         loaded.ReadSection(section, std::string(name), text, reader);
                     });
                 });
             },
             {.Source = text->Name});
    *this = std::move(loaded);
}

void Theme::ReadSection(std::string_view section, const std::string& name,
                        const std::shared_ptr<const AuthoredText>& text, JsonReader& reader) {
    if (section == "colors") {
        colors_[name] = FromDigits(reader.Text().substr(1));
    } else if (section == "fonts") {
        fonts_[name] = reader.Text();
    } else if (section == "text") {
        reader.Object([&](std::string_view field) {
            const std::string known(field);
            textStyles_[name].push_back({known, text, reader.Raw()});
        });
    } else {
        reader.Fail("A theme has no such part.");
    }
}

Color Theme::Color(std::string_view name) const {
    if (name.starts_with('#')) return FromDigits(name.substr(1));
    const std::size_t slash = std::min(name.find('/'), name.size());
    const auto known = colors_.find(name.substr(0, slash));
    int percent = 100;
    if (known == colors_.end() || (slash < name.size() && !ReadWhole(name.substr(slash + 1), percent, 10)))
        throw ArgumentError("The theme has no colour \"" + std::string(name) + "\".");
    kestrova::Color color = known->second;
    color.a *= float(percent) / 100;
    return color;
}

const AuthoredValues* Theme::TextStyle(std::string_view name) const {
    const auto known = textStyles_.find(name);
    return known == textStyles_.end() ? nullptr : &known->second;
}

}  // namespace kestrova
