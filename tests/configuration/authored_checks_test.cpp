#include "configuration/authored_checks.h"
#include "foundation/errors.h"
#include "tests/temp_folder.h"

namespace kestrova::configuration {
namespace {

template <class F>
std::string ErrorOf(F check) {
    try {
        check();
    } catch (const SerializationError& error) { return error.what(); }
    return "";
}

TEST(AuthoredChecks, NumbersThatTakeFromPlayersAndMissingPicturesAreReportedWithTheirLine) {
    const std::pair<std::string, std::string> cases[] = {
        {R"([{"ResourceRewardsConfig": [{"Gold": -2000}]}])",
         "The number must be at least 1. At [0].ResourceRewardsConfig[0].Gold"},
        {R"({"Price": {"Real": -1}})", "The number must be at least 0. At Price.Real"},
        {R"([{"DropChance": 50}])", "The number must be at most 1. At [0].DropChance"},
        {R"({"PaidTimeout": "-04:00:00"})", "A time must not be negative. At PaidTimeout"},
        {R"({"Basic": {"Picture": "StarChets"}})",
         "There is no file assets/ui/sprites/StarChets.svg. At Basic.Picture"}};
    for (const auto& [json, message] : cases)
        EXPECT_EQ(ErrorOf([&] { CheckNumbersAndAssets("Chests.json", json); }),
                  "Chests.json: " + message + " (line 1).");
    EXPECT_EQ(ErrorOf([] {
                  CheckNumbersAndAssets("Chests.json",
                                        R"({"MissionLevelRandomMin": -2, "MuzzleEffect": ""})");
              }),
              "");
}

TEST(AuthoredChecks, AMisspeltEntryIsReportedWhereItIsNamed) {
    const AssetsFolder folder;
    const auto write = [&](const std::string& section, const std::string& json) {
        folder.Write("configuration/GameConfiguration/" + section + ".json", json);
    };
    write("ChestsConfig", R"([{"Id": "Crate",
"RewardsPacksConfig": ["CommonCards", "CommonCardz"]}])");
    write("SkillRewardsPacksConfig", R"([{"Id": "CommonCards", "SkillRewardsConfig": [{"SkillLevel": 3}]}])");
    write("SkillLevelsConfig", R"([{"Level": 2}])");
    const auto check = [](const std::vector<std::string>& files) {
        return ErrorOf([&] { CheckNamedEntries(files); });
    };
    EXPECT_EQ(check({"ChestsConfig", "SkillRewardsPacksConfig"}),
              "configuration/GameConfiguration/ChestsConfig.json: There is no RewardsPacksConfig.Id "
              "\"CommonCardz\". At [0].RewardsPacksConfig[1] (line 2).");
    EXPECT_EQ(check({"SkillLevelsConfig", "SkillRewardsPacksConfig"}),
              "configuration/GameConfiguration/SkillRewardsPacksConfig.json: There is no "
              "SkillLevelsConfig.Level 3. At [0].SkillRewardsConfig[0].SkillLevel (line 1).");
}

}  // namespace
}  // namespace kestrova::configuration
