#include "configuration/app_configuration.h"
#include "configuration/security_helper.h"
#include "platform/platform.h"
#include "tests/temp_folder.h"

#include <gtest/gtest.h>

#include <sys/wait.h>
#include <unistd.h>

namespace kestrova::configuration {
namespace {

/// The installation makes a key of its own, although a deployment may have entered one for all.
class FirstStart : public testing::Test {
protected:
    FirstStart() { AppConfiguration::Get().Credentials.RequestSigningKey.clear(); }
    ~FirstStart() override { AppConfiguration::Get().Credentials = credentials_; }

private:
    const AppCredentials credentials_ = AppConfiguration::Get().Credentials;
};

/// Four processes start in one folder. They must not overwrite each other's key and identity.
TEST_F(FirstStart, ProcessesThatStartTogetherShareOneKeyAndIdentity) {
    const TempFolder folder;
    std::vector<pid_t> games(4);
    for (pid_t& each : games) {
        each = fork();
        if (each != 0) continue;
        Platform platform(folder.Path);
        const std::string known = platform.GetDeviceId() + SecurityHelper::PublicKey();
        platform.Files->Write("known by " + std::to_string(getpid()), known);
        _exit(0);
    }
    for (const pid_t each : games) waitpid(each, nullptr, 0);
    Platform platform(folder.Path);
    const std::string known = platform.GetDeviceId() + SecurityHelper::PublicKey();
    for (const pid_t each : games) EXPECT_EQ(platform.Files->Read("known by " + std::to_string(each)), known);
}

TEST_F(FirstStart, ADamagedKeyIsKeptAsACopyAndReplaced) {
    const TempFolder folder;
    const Platform platform(folder.Path);
    platform.Files->Write("RequestSigningKey.xml", "cut");
    const std::string key = SecurityHelper::PublicKey();
    EXPECT_EQ(SecurityHelper::PublicKey(), key);
    EXPECT_EQ(platform.Files->Read("RequestSigningKey.xml.damaged"), "cut");
}

TEST_F(FirstStart, AKeyThatCannotBeSavedStillWorksUntilTheGameEnds) {
    const TempFolder folder;
    std::filesystem::create_directories(folder.Path / "RequestSigningKey.xml" / "in the way");
    const Platform platform(folder.Path);
    EXPECT_TRUE(SecurityHelper::VerifyData("text", SecurityHelper::SignData("text")));
}

}  // namespace
}  // namespace kestrova::configuration
