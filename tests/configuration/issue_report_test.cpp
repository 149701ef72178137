#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "configuration/issue_report.h"
#include "foundation/device_clock.h"
#include "platform/platform.h"
#include "tests/temp_folder.h"

namespace kestrova::configuration {

TEST(IssueReport, AnEmailOpensWithThePlayerAndDeviceForSupport) {
    const TempFolder folder;
    Platform machine(folder.Path);
    machine.Device = {.Model = "Box & Co", .OperatingSystem = "Linux 6", .Language = "en", .Country = "DE"};
    const ManualClock clock(DateTime::Of(2024, 1, 31, 23, 59, 58));
    ClientConfig::SetCurrent(ReadAuthoredDocument());
    std::string opened;
    machine.OpenLink = [&](const std::string& address) {
        opened = address;
        return true;
    };
    EXPECT_TRUE(SendEmailReport("", "d1"));
    EXPECT_TRUE(opened.starts_with("mailto:")) << opened;
    for (const char* part : {"?subject=Kestrova%20Issue&body=%0A%0A%0A%0A------DO%20NOT%20DELETE------%0A",
                             "UTC%20Time%3A%202024%2F01%2F31%2023%3A59%3A58%0A", "PlayerID%3A%20N%2FA%0A",
                             "Device%20Type%3A%20Box%20%26%20Co%0A", "DeviceID%20%3A%20d1%0A"})
        EXPECT_NE(opened.find(part), opened.npos) << part << " in " << opened;
}

}  // namespace kestrova::configuration
