#include "foundation/enum.h"

#include "foundation/errors.h"

#include <algorithm>
#include <charconv>

namespace kestrova {

namespace {

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view space = " \t\n";
    const std::size_t first = text.find_first_not_of(space);
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(space) - first + 1);
}

/// Removes the first item from a comma-separated list and returns it.
std::string_view TakeItem(std::string_view& list) {
    const std::size_t comma = std::min(list.find(','), list.size());
    const std::string_view item = list.substr(0, comma);
    list.remove_prefix(std::min(comma + 1, list.size()));
    return Trimmed(item);
}

}  // namespace

EnumTable::EnumTable(std::string_view type, std::string_view declaration) : type_(type) {
    std::int32_t value = 0;
    while (!declaration.empty()) {
        const std::string_view item = TakeItem(declaration);
        if (item.empty()) continue;  // a trailing comma
        const std::size_t equals = item.find('=');
        if (equals != item.npos) {
            const std::string_view number = Trimmed(item.substr(equals + 1));
            const char* const end = number.data() + number.size();
            const auto [stop, error] = std::from_chars(number.data(), end, value);
            if (error != std::errc{} || stop != end)
                throw NotSupportedError("ENUM(" + std::string(type) + "): write \"" + std::string(item) +
                                        "\" with a decimal number.");
        }
        countsFromZero_ = countsFromZero_ && value == std::int32_t(members_.size());
        members_.push_back({Trimmed(item.substr(0, equals)), value});
        if (std::ranges::find(values_, value) == values_.end()) values_.push_back(value);
        ++value;
    }
}

std::string_view EnumTable::Name(std::int32_t value) const {
    if (countsFromZero_) return std::size_t(value) < members_.size() ? members_[std::size_t(value)].Name : "";
    const auto found = std::ranges::find(members_, value, &Member::Value);
    return found == members_.end() ? std::string_view() : found->Name;
}

const std::int32_t* EnumTable::Find(std::string_view name) const {
    const auto found = std::ranges::find(members_, name, &Member::Name);
    return found == members_.end() ? nullptr : &found->Value;
}

std::optional<std::int32_t> EnumTable::FindFlags(std::string_view names) const {
    std::int32_t flags = 0;
    while (!names.empty()) {
        const std::int32_t* flag = Find(TakeItem(names));
        if (!flag) return {};
        flags |= *flag;
    }
    return flags;
}

}  // namespace kestrova
