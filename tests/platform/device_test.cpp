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
    const TempFolder folder;
    folder.Write("xdg-open", "#!/bin/sh\ncase $1 in *lost*) exit 3;; esac\n");
    std::filesystem::permissions(folder.Path / "xdg-open", std::filesystem::perms::owner_all);
    const Environment programs({{"PATH", folder.Path.string() + ":/usr/bin:/bin"}});
    std::string failed;
    const Connection failure = Links::Failed.Connect([&](const std::string& address) { failed += address; });
    EXPECT_TRUE(OpenLink("mailto:found@example.org"));
    EXPECT_TRUE(OpenLink("mailto:lost@example.org"));
    for (int i = 0; i < 10'000 && failed.empty(); ++i) {
        Game.RunFrame(0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(failed, "mailto:lost@example.org");
}

}  // namespace
}  // namespace kestrova::platform
