#include "startup/options.h"

#include "foundation/parse_number.h"

namespace kestrova::startup {

namespace {

double ParseNumber(std::string_view text, const std::string& option) {
    double number = 0;
    if (!Parse(text, number)) throw ArgumentError(option + " needs a number, not " + std::string(text) + ".");
    return number;
}

glm::vec2 ParsePair(std::string_view text, char divider, const std::string& option) {
    const std::size_t middle = text.find(divider);
    if (middle == text.npos)
        throw ArgumentError(option + " needs two numbers, such as 1280" + divider + "720.");
    return {ParseNumber(text.substr(0, middle), option), ParseNumber(text.substr(middle + 1), option)};
}

PlatformKind ParsePlatform(const std::string& text) {
    if (text == "android") return PlatformKind::Android;
    if (text == "iphone") return PlatformKind::IPhone;
    if (text == "desktop") return PlatformKind::Desktop;
    throw ArgumentError("--as is followed by desktop, android or iphone.");
}

std::string ParseStart(const std::string& text) {
    if (text == "fresh") return "Fresh";
    if (text == "army") return "Army";
    if (text == "late") return "Late";
    throw ArgumentError("--start is followed by fresh, army or late.");
}

}  // namespace

Options Options::Parse(const std::vector<std::string>& words) {
    Options options;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string& option = words[i];
        const auto value = [&]() -> const std::string& {
            if (i + 1 == words.size())
                throw ArgumentError(option + " needs a value. ./play --help explains it.");
            return words[++i];
        };
        if (option == "--scene") options.Scene = value();
        else if (option == "--screen") options.Screen = value();
        else if (option == "--screenshot") options.Screenshot = value();
        else if (option == "--at") options.At = ParseNumber(value(), option);
        else if (option == "--size") options.Size = glm::ivec2(ParsePair(value(), 'x', option));
        else if (option == "--tap") options.Taps.push_back(ParsePair(value(), ',', option));
        else if (option == "--as") options.As = ParsePlatform(value());
        else if (option == "--data") options.Data = value();
        else if (option == "--certificates") options.Certificates = value();
        else if (option == "--start") options.Start = ParseStart(value());
        else if (option == "--pay-after") options.PaymentSeconds = ParseNumber(value(), option);
        else if (option == "--fresh") options.IsFresh = true;
        else if (option == "--help" || option == "-h") options.WantsHelp = true;
        else throw ArgumentError("There is no option " + option + ". ./play --help lists them.");
    }
    if (options.Start.empty()) options.Start = options.Screen.empty() ? "Fresh" : "Late";
    if (options.Size && (options.Size->x < 1 || options.Size->y < 1))
        throw ArgumentError("A window has a size.");
    return options;
}

}  // namespace kestrova::startup
