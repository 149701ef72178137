#include "foundation/json/describe_place.h"

#include <algorithm>
#include <vector>

namespace kestrova {

namespace {

struct Container {
    bool IsList = false;
    std::size_t Index = 0;    // the element's index in an array
    std::string_view Member;  // the last member's name in an object
};

std::string PathOf(const std::vector<Container>& containers) {
    std::string path;
    for (const Container& each : containers) {
        if (each.IsList) path += '[' + std::to_string(each.Index) + ']';
        else if (!each.Member.empty()) path.append(path.empty() ? "" : ".").append(each.Member);
    }
    return path.empty() ? "the top" : path;
}

}  // namespace

std::string DescribePlace(std::string_view json, std::size_t offset) {
    std::vector<Container> containers;
    std::string_view lastText;
    offset = std::min(offset, json.size());
    for (std::size_t i = 0; i < offset; ++i) {
        const char c = json[i];
        if (c == '{' || c == '[') containers.push_back({.IsList = c == '['});
        if (c == '"') {
            const std::size_t start = ++i;
            while (i < json.size() && json[i] != '"') i += json[i] == '\\' ? 2 : 1;
            lastText = json.substr(start, i - start);
        }
        if (containers.empty()) continue;
        if (c == ':') containers.back().Member = lastText;
        if (c == ',') ++containers.back().Index;
        if (c == '}' || c == ']') containers.pop_back();
    }
    const auto line = 1 + std::ranges::count(json.substr(0, offset), '\n');
    return PathOf(containers) + " (line " + std::to_string(line) + ")";
}

}  // namespace kestrova
