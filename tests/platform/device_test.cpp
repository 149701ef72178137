#include "platform/device.h"

#include "platform/links.h"
#include "tests/engine/core_fixture.h"
#include "tests/environment.h"
#include "tests/temp_folder.h"

#include <thread>

namespace kestrova::platform {
namespace {

TEST(Device, LanguageAndCountryComeFromTheUsersSettings) {
    const struct {
        const char *All, *Lang, *Languages;
        const char *Language, *Country;
    } cases[] = {
        {"", "de_AT.UTF-8", "", "de", "AT"},
        {"de_CH", "en_US.UTF-8", "", "de", "CH"},
        {"", "en_US.UTF-8", "de_DE:de:en", "de", "US"},
        {"", "C.UTF-8", "de_DE:de", "de", "DE"},
        {"", "ca_ES.UTF-8", "ca:es_ES:fr", "es", "ES"},
        {"", "ca_ES.UTF-8", "ca:eu", "ca", "ES"},
        {"", "", "de", "de", ""},
        {"C", "de_DE.UTF-8", "de", "en", ""},
        {"", "fil_PH.UTF-8", "", "fil", "PH"},
        {"", "hsb_DE", "", "hsb", "DE"},
        {"", "sr_RS@latin", "", "sr", "RS"},
        {"", "POSIX", "", "en", ""},
        {"", "", "", "en", ""},
    };
    for (const auto& each : cases) {
        const Environment settings(
            {{"LC_ALL", each.All}, {"LC_MESSAGES", ""}, {"LANG", each.Lang}, {"LANGUAGE", each.Languages}});
        const Device device = Device::ThisOne();
        EXPECT_EQ(device.Language + "/" + device.Country, std::string(each.Language) + "/" + each.Country)
            << each.All << ' ' << each.Lang << ' ' << each.Languages;
    }
}

class OpenLinkTest : public CoreTest {};

TEST_F(OpenLinkTest, ALinkThatNoProgramOpensIsReported) {
    std::string failed;
    const Connection failure = Links::Failed.Connect([&](const std::string& address) { failed += address; });
    const auto openWith = [](const char* program, const std::string& address) {
        const TempFolder folder;  // a link, as scripts don't run in every folder for temporary files
        std::filesystem::create_symlink(program, folder.Path / "xdg-open");
        const Environment programs({{"PATH", folder.Path}});  // never the user's own mail program
        return OpenLink(address);
    };
    EXPECT_TRUE(openWith("/bin/true", "mailto:found@example.org"));
    EXPECT_TRUE(openWith("/bin/false", "mailto:lost@example.org"));
    for (int i = 0; i < 10'000 && failed.empty(); ++i) {
        Game.RunFrame(0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(failed, "mailto:lost@example.org");
}

}  // namespace
}  // namespace kestrova::platform
