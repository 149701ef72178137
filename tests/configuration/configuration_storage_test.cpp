#include "configuration/app_configuration.h"
#include "configuration/game_config_provider.h"
#include "configuration/game_configuration_storage.h"
#include "foundation/assets.h"
#include "foundation/engine_log.h"
#include "foundation/game/skill_names.h"
#include "tests/temp_folder.h"

namespace kestrova::configuration {
namespace {

class ConfigurationStorageTest : public testing::Test {
protected:
    ConfigurationStorageTest() {
        EngineLog::SetCapture([this](std::string_view message, std::string_view, LogKind kind) {
            if (kind != LogKind::Log) Problems.emplace_back(message);
        });
    }
    ~ConfigurationStorageTest() override {
        EngineLog::SetCapture({});
        AppConfiguration::Get().Version = version_;
    }
    std::string File(const std::string& name) const { return ReadTextFile(Folder.Path / name); }

    const TempFolder Folder;
    Platform Machine{Folder.Path};
    std::vector<std::string> Problems;

private:
    const std::string version_ = std::exchange(AppConfiguration::Get().Version, "1.2.0");
};

TEST_F(ConfigurationStorageTest, TheFirstStartUsesTheEmbeddedConfiguration) {
    ServerConfigurationStorage storage;
    EXPECT_FALSE(storage.IsReadyToUse());
    EXPECT_THROW(storage.ConfigVersion(), InvalidOperationError);
    EXPECT_THROW(storage.Entity(), InvalidOperationError);
    storage.UseStoredOrEmbedded();
    EXPECT_EQ(storage.Entity(), "INVALID");
    EXPECT_EQ(File("ServerConfiguration"), "{\"AppVersion\":\"1.2.0\",\"Source\":\"INVALID\"}\n");
    EXPECT_TRUE(Problems.empty());
}

TEST_F(ConfigurationStorageTest, AConfigurationFromTheServerIsLoadedAtTheNextStart) {
    {
        ServerConfigurationStorage storage;
        int changes = 0;
        const Connection counting = storage.DataChanged.Connect([&] { ++changes; });
        storage.StoreConfiguration("Alpha");
        storage.SetAsReadyToUse();
        EXPECT_EQ(changes, 2);
    }
    ServerConfigurationStorage storage;
    storage.UseStoredOrEmbedded();
    EXPECT_EQ(storage.ConfigVersion(), "Alpha");
}

TEST_F(ConfigurationStorageTest, DamagedFilesAndFilesOfOtherVersionsAreReplacedByTheEmbeddedOne) {
    const std::pair<const char*, bool> files[] = {
        {R"({"AppVersion":"1.1.0","Source":"Alpha"})", false},  // written by another version of the game
        {R"({"AppVersion":"1.2.0","Source":null})", false},
        {R"({"AppVersion":"1.2.0","Sou)", true},
        {"\xFF\0\x01", true},
        {"", true},
    };
    for (const auto& [text, isDamaged] : files) {
        SCOPED_TRACE(text);
        Folder.Write("ServerConfiguration", text);
        ServerConfigurationStorage storage;
        storage.LoadConfiguration();
        EXPECT_EQ(storage.ConfigVersion(), "INVALID");
        EXPECT_EQ(!Problems.empty(), isDamaged);
        Problems.clear();
        storage.UseStoredOrEmbedded();
        Problems.clear();
        EXPECT_EQ(storage.Entity(), "INVALID");
        EXPECT_EQ(File("ServerConfiguration"), "{\"AppVersion\":\"1.2.0\",\"Source\":\"INVALID\"}\n");
    }
}

TEST_F(ConfigurationStorageTest, AFailedWriteThrowsAndTheGameStillStartsWithTheEmbeddedOne) {
    // A folder of that name makes writing the file fail.
    std::filesystem::create_directory(Folder.Path / "ServerConfiguration");
    ServerConfigurationStorage storage;
    try {
        storage.StoreConfiguration("Alpha");
        FAIL();
    } catch (const InvalidOperationError& error) {
        EXPECT_TRUE(std::string_view(error.what())
                        .starts_with("An error has occurred while storing configuration. Error Message: "));
    }
    EXPECT_FALSE(storage.IsReadyToUse());
    storage.TakeConfiguration("Beta");  // as a login does with the server's configuration
    EXPECT_EQ(storage.Entity(), "Beta");
    storage.UseStoredOrEmbedded();
    EXPECT_EQ(storage.Entity(), "INVALID") << "the game starts without a disk";
}

TEST_F(ConfigurationStorageTest, RulesUseTheNewConfigurationAndOldReferencesStayValid) {
    GameConfigurationStorage storage;
    storage.UseStoredOrEmbedded();
    const GameConfigProvider before;
    EXPECT_EQ(before.MaxSoldierLevel(), 50);
    const SkillPresentationConfig& knife = before.GetSkillPresentationConfig(SkillName::WeaponKnife);

    const Ref<ClientConfig> delivered = New(*ClientConfig::Current());
    delivered->Version = "7";
    delivered->SoldierLevelsConfig.resize(1);
    storage.StoreConfiguration(delivered);
    EXPECT_EQ(GameConfigProvider().MaxSoldierLevel(), 1);
    EXPECT_EQ(storage.ConfigVersion(), "7");
    EXPECT_EQ(knife.Name, "Combat knife") << "who holds a part of an earlier one may go on";
    EXPECT_THROW(storage.StoreConfiguration({}), ArgumentNullError);
    EXPECT_THROW(storage.StoreConfiguration(New<ClientConfig>()), SerializationError) << "it has no sections";
    EXPECT_EQ(storage.ConfigVersion(), "7");
    storage.UseEmbeddedConfiguration();  // other tests use the global rules, too
}

TEST(AppConfiguration, OffersSocialNetworksByDeviceAndCountry) {
    AppConfiguration app;  // not the authored one, which each deployment changes
    app.SocialNetworksConfiguration.AdditionalNetworks = {
        {.SocialNetworkName = SocialNetworkName::VK, .Countries = {"KZ"}}};
    const auto isOffered = [&](SocialNetworkName network, const char* country, PlatformKind platform) {
        return app.IsSocialNetworkAvailable(network, country, "iPhone OS 12", platform);
    };
    EXPECT_TRUE(isOffered(SocialNetworkName::Facebook, "XX", PlatformKind::Desktop));
    EXPECT_FALSE(isOffered(SocialNetworkName::VK, "DE", PlatformKind::Desktop));
    EXPECT_TRUE(isOffered(SocialNetworkName::VK, "KZ", PlatformKind::Desktop));
    EXPECT_FALSE(isOffered(SocialNetworkName::GameCenter, "DE", PlatformKind::Android));
    EXPECT_TRUE(isOffered(SocialNetworkName::GameCenter, "DE", PlatformKind::IPhone));
    EXPECT_FALSE(app.IsSocialNetworkAvailable(SocialNetworkName::GameCenter, "DE", "iPhone OS 9.0.1",
                                              PlatformKind::IPhone));
}

}  // namespace
}  // namespace kestrova::configuration
