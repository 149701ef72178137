#include "foundation/enum.h"
#include "foundation/errors.h"
#include "foundation/game/authored_names.h"
#include "tests/temp_folder.h"

#include <gmock/gmock.h>

namespace kestrova {
namespace {

using testing::ElementsAre;

const AuthoredRows listed{.File = "pets.json",
                          .List = "Pets",
                          .Name = "Pet",
                          .Numbers = "above 10",
                          .IsAllowed = [](std::string_view, std::int32_t number) { return number > 10; }};

TEST(AuthoredNames, RowsWithANumberAddTheirName) {
    const AssetsFolder assets;
    assets.Write("pets.json", R"({"Cat": {"Age": 3}, "Dog": {"Number": 12}, "Owl": {"Number": 11}})");
    AuthoredRows members = listed;
    members.List.clear();
    const std::string names = WithAuthoredNames("Cat = 1, Cow", members);
    const EnumTable pets("Pet", names);
    EXPECT_THAT(pets.Values(), ElementsAre(1, 2, 12, 11));
    EXPECT_EQ(pets.Name(12), "Dog");

    assets.Write("pets.json",
                 R"({"Food": {"Hay": {}}, "Pets": [{"Pet": "Cat"}, {"Pet": "Owl", "Number": 11}]})");
    EXPECT_EQ(WithAuthoredNames("Cat = 1, Cow", listed), "Cat = 1, Cow, Owl = 11");
}

TEST(AuthoredNames, AMistakeIsReportedWithItsFileAndRow) {
    const AssetsFolder assets;
    for (const auto& [row, problem] : {
             std::pair(R"({"Pet": "Kat"})", "Kat is new: it needs a \"Number\" above 10."),
             {R"({"Pet": "Owl", "Number": 3})", "Owl is new: it needs a \"Number\" above 10."},
             {R"({"Pet": "Owl", "Number": 12})", "Owl needs another number: Dog has 12."},
             {R"({"Pet": "Owl", "Number": 20})", "Owl needs another number: Cow has 20."},
             {R"({"Pet": "Cat", "Number": 13})", "Cat already has the number 1."},
             {R"({"Pet": "Dog", "Number": 13})", "Dog already has the number 12."},
             {R"({"Pet": "Barn owl", "Number": 13})", "\"Barn owl\" is no name: use letters and digits."},
             {R"({"Number": 13})", "\"\" is no name: use letters and digits."},
         }) {
        assets.Write("pets.json",
                     "{\"Pets\": [{\"Pet\": \"Dog\", \"Number\": 12},\n" + std::string(row) + "]}");
        try {
            WithAuthoredNames("Cat = 1, Cow = 20", listed);
            ADD_FAILURE() << row;
        } catch (const SerializationError& error) {
            EXPECT_EQ(error.what(), "pets.json: " + std::string(problem) + " At Pets[1] (line 2).");
        }
    }
}

}  // namespace
}  // namespace kestrova
