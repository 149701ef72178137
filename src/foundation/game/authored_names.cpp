#include "foundation/game/authored_names.h"

#include "foundation/assets.h"
#include "foundation/enum.h"
#include "foundation/json/reader.h"

#include <algorithm>
#include <cctype>
#include <optional>

namespace kestrova {

std::string WithAuthoredNames(std::string_view declaration, const AuthoredRows& rows) {
    std::string all(declaration);
    EnumTable known({}, all);
    const auto readRow = [&](JsonReader& reader, std::string name) {
        std::optional<std::int32_t> number;
        reader.Object([&](std::string_view member) {
            if (member == rows.Name) name = reader.Text();
            if (member == "Number") number = reader.Int32();
        });
        if (const std::int32_t* const old = known.Find(name)) {
            if (number) reader.Fail(name + " already has the number " + std::to_string(*old) + ".");
            return;
        }
        const auto isPlain = [](char each) { return std::isalnum(std::uint8_t(each)) != 0; };
        if (name.empty() || !std::ranges::all_of(name, isPlain))
            reader.Fail("\"" + name + "\" is no name: use letters and digits.");
        if (!number || !rows.IsAllowed(name, *number))
            reader.Fail(name + " is new: it needs a \"Number\" " + rows.Numbers + ".");
        if (const std::string_view owner = known.Name(*number); !owner.empty())
            reader.Fail(name + " needs another number: " + std::string(owner) + " has " +
                        std::to_string(*number) + ".");
        all += ", " + name + " = " + std::to_string(*number);
        known = EnumTable({}, all);
    };
    ReadJson(Assets::Read(rows.File),
             [&](JsonReader& reader) {
                 reader.Object([&](std::string_view member) {
                     if (member == rows.List) reader.List([&] { readRow(reader, {}); });
                     else if (rows.List.empty() && !member.starts_with("//"))
                         readRow(reader, std::string(member));
                 });
             },
             {.Source = rows.File});
    return all;
}

}  // namespace kestrova
