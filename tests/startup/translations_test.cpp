#include "configuration/app_configuration.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "configuration/game_configuration_storage.h"
#include "foundation/assets.h"
#include "foundation/json/json.h"
#include "foundation/number_separators.h"
#include "foundation/text_utils.h"
#include "platform/platform.h"
#include "shop/products/shop_product.h"
#include "startup/loc_viewer.h"
#include "startup/translations_refresher.h"
#include "tests/engine/ui_fixture.h"
#include "tests/platform/scripted_http.h"
#include "tests/temp_folder.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"
#include "ui/text/time_format.h"

#include <gmock/gmock.h>

#include <regex>
#include <set>

namespace kestrova {
namespace {

using namespace ui;
using testing::ElementsAre;
using testing::HasSubstr;

/// The placeholders of a text, such as "{0" and "{1", in any order and without their formats.
std::multiset<std::string> PlaceholdersOf(const std::string& text) {
    static const std::regex placeholder(R"(\{\d)");
    return {std::sregex_token_iterator(text.begin(), text.end(), placeholder), std::sregex_token_iterator()};
}

using Group = Dictionary<std::string, std::string>;

/// The English names of cards, and the names and descriptions of their abilities, with the keys of their translations
/// in PopupSkillInfo.json.
Group EnglishTextsOfCards() {
    Group texts;
    const auto add = [&](auto number, const char* kind, const std::string& text) {
        texts[std::to_string(int(number)) + kind] = text;
    };
    const auto document = configuration::ReadAuthoredDocument();
    for (const auto& card : document->SkillsPresentationConfig) {
        add(card.Skill, "Name", card.Name);
        for (const auto& ability : card.ImprovementsConfig) {
            add(ability.Name, "DisplayNameTemplate", ability.DisplayNameTemplate);
            add(ability.Name, "DescriptionTemplate", ability.DescriptionTemplate);
        }
    }
    return texts;
}

TEST(Texts, AreCompleteInEveryLanguage) {
    const Group cards = EnglishTextsOfCards();
    for (const auto& file : Assets::FilesBelow("texts/en", ".json"))
        for (const std::string language : Loc::Languages) {
            const std::string name = "texts/" + language + "/" + file.filename().string();
            ASSERT_TRUE(Assets::Exists(name)) << name;
            Group texts;
            ReadJson(Assets::Read(name), [&](JsonReader& reader) { CodecFor<Group>::Read(reader, texts); },
                     {.Source = name});
            auto expected = FromJson<Group>(ReadTextFile(file));
            if (file.stem() == "PopupSkillInfo" && language != "en")
                for (const auto& [key, english] : cards) expected[key] = english;
            for (const auto& [key, english] : expected) {
                const std::string* const text = texts.Find(key);
                EXPECT_TRUE(text && !text->empty()) << name << " lacks " << key;
                if (text) EXPECT_EQ(PlaceholdersOf(*text), PlaceholdersOf(english)) << name << ": " << key;
            }
        }
}

class Translations : public UiTest {
protected:
    Translations() {
        auto http = std::make_unique<platform::ScriptedHttp>();
        Http = http.get();
        ThisPlatform.Http = std::move(http);
        AppConfiguration::Get().Credentials.LocalizationServiceUrl = "https://texts.example/table";
        Start();
    }
    ~Translations() override {
        AppConfiguration::Get().Credentials.LocalizationServiceUrl.clear();
        Loc::Import("{}");
        Loc::SetLanguage("en");
    }
    void Start() {
        Refresher.reset();
        Loc::Import("{}");
        Loc::SetLanguage("de");
        Refresher.emplace(Storage);
    }
    void Announce(const std::string& version) {
        const auto document = configuration::ReadAuthoredDocument();
        document->LocalizationConfig->Version = version;
        configuration::ClientConfig::SetCurrent(document);
        Storage.DataChanged.Raise();
    }
    static std::string Hint() { return Loc::GetTranslation("Hints", "Hint3"); }

    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    platform::ScriptedHttp* Http;
    configuration::GameConfigurationStorage Storage;
    std::optional<startup::TranslationsRefresher> Refresher;
};

TEST_F(Translations, DownloadedTextsAreKeptForTheNextStart) {
    const std::string before = Hint();
    Announce("7");
    EXPECT_TRUE(Http->Requests.back().FollowsRedirects);
    Http->Answer(200, R"({"de": {"Hints": {"Hint3": "Alle Plätze^nbesetzt"}}})");
    EXPECT_EQ(Hint(), "Alle Plätze\nbesetzt");
    Start();
    EXPECT_EQ(Hint(), "Alle Plätze\nbesetzt");
    Announce("7");
    EXPECT_EQ(Http->Waiting(), 0u);
    Loc::SetLanguage("fr");
    EXPECT_NE(Hint(), "Alle Plätze\nbesetzt");
    EXPECT_NE(Hint(), before);
}

TEST_F(Translations, AfterAFailedDownloadTheTextsAreRequestedAgain) {
    const std::string before = Hint();
    for (const platform::HttpAnswer& answer :
         {platform::HttpAnswer{.End = platform::HttpEnd::TimedOut},
          platform::HttpAnswer{.Status = 500, .Body = "{}"},
          platform::HttpAnswer{.Status = 200, .Body = R"({"de": {"Hints": )"}}) {
        Announce("8");
        ASSERT_EQ(Http->Waiting(), 1u);
        Http->Answer(answer);
        EXPECT_EQ(Hint(), before);
    }
}

TEST_F(Translations, ChangedFilesShowWhileTheGameRuns) {
    const AssetsFolder folder;
    auto later = std::filesystem::file_time_type::clock::now();
    const auto write = [&](const char* language, std::string_view json) {
        const std::string name = std::string("texts/") + language + "/Yard.json";
        folder.Write(name, json);
        std::filesystem::last_write_time(folder.Path / name, later += std::chrono::seconds(1));
    };
    write("en", R"({"Crate": "Crate", "Lid": "Lid"})");
    write("de", R"({"Crate": "Kiste"})");
    Loc::SetLanguage("de");
    auto& label = Make<Label>([](Label& each) { each.Key = "Yard/Crate"; });
    const auto shown = [&] {
        Loc::Reload();
        Step();
        return label.Text;
    };
    EXPECT_EQ(shown(), "Kiste");
    write("de", R"({"Crate": "Truhe"})");
    EXPECT_EQ(shown(), "Truhe");
    write("de", "{\n\"Crate\": \"Box\n}");
    EXPECT_EQ(shown(), "Truhe") << "an editor may have written half of it";
    EXPECT_THAT(Log, ElementsAre(AllOf(HasSubstr("de/Yard.json"), HasSubstr("(line 2)"))));
    std::filesystem::remove(folder.Path / "texts/de/Yard.json");
    EXPECT_EQ(shown(), "Truhe");
    Loc::SetLanguage("fr");
    EXPECT_EQ(shown(), "Crate");
    write("en", R"({"Crate": "Box"})");
    EXPECT_EQ(shown(), "Box");
}

TEST_F(Translations, TheEnglishTextOfAnAbilityReplacesATranslationWithAWrongPlaceholder) {
    const configuration::SkillImprovementConfig ability{
        configuration::SkillImprovementName::Burst, "Burst", "Shots in a burst: +{0}.", {{1, {"2"}, {"2"}}}};
    for (const char* wrong : {"{1} Schüsse", "{0 Schüsse"}) {
        Loc::Import(Format(R"({{"de": {{"PopupSkillInfo": {{"{0}DescriptionTemplate": "{1}"}}}}}})",
                           int(ability.Name), wrong));
        EXPECT_EQ(GetSkillImprovementDescription(ability, 1), "Shots in a burst: +2.");
        EXPECT_THAT(Log, ElementsAre(HasSubstr(wrong)));
        Log.clear();
    }
}

/// Only VIPs have the highest speed. Then the sign for the speed in the battle shows this text.
TEST_F(Translations, WhatIsPromisedToVipsNamesTheSpeedAsTheBattleDoes) {
    constexpr std::pair<const char*, const char*> promises[] = {
        {"PopupShop", "VipSubscriptionDescription"},
        {"PopupShop", "VipSubscriptionInfo"},
        {"PopupJoinVIP", "BenefitSpeed"},
        {"PopupProductInfo", "GoldPackVipBenefitDescription"},
        {"PopupProductInfo", "EpicPackVipBenefitDescription"},
        {"PopupProductInfo", "ChristmasPackVipBenefitDescription"},
        {"PopupProductInfo", "LegendaryPackVipBenefitDescription"}};
    for (const std::string language : Loc::Languages) {
        Loc::SetLanguage(language);
        for (const auto& [group, key] : promises)
            EXPECT_THAT(Loc::GetTranslation(group, key),
                        HasSubstr(Loc::GetTranslation("Battle", "SpeedName2")))
                << language << ": " << key;
    }
}

TEST_F(Translations, AMissingTextIsLoggedOnce) {
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Loc::GetTranslation("Battle", "SpeedName9"), "SpeedName9");
    EXPECT_THAT(Log, ElementsAre("There is no text Battle/SpeedName9"));
}

TEST_F(Translations, TheViewerShowsAllTextsInAnyLanguage) {
    Loc::Import(R"({"de": {"Ads": {"A": "Eins", "B": "Zwei"}}, "fr": {"Ads": {"B": "Deux"}}})");
    const auto viewer = Template{"loc_viewer"}.Create<startup::LocViewer>(Root);
    const auto page = [&] {
        return viewer->Term->Text + " " + viewer->Text->Text + " " + viewer->Page->Text;
    };
    const auto choose = [&](const char* language) {
        viewer->LanguageButtons
            .at(std::size_t(std::ranges::find(Loc::Languages, std::string(language)) -
                            Loc::Languages.begin()))
            ->Click.Raise();
    };
    viewer->OpenTexts->Click.Raise();
    EXPECT_EQ(page(), "Ads/A Eins 1/2");
    viewer->Pages->RightArrow->Click.Raise();
    EXPECT_EQ(page(), "Ads/B Zwei 2/2");
    choose("fr");
    EXPECT_EQ(page(), "Ads/B Deux 2/2");
    viewer->Pages->LeftArrow->Click.Raise();
    EXPECT_EQ(page(), "Ads/A [FF5040]missing[-] 1/2");
    EXPECT_EQ(Loc::Language(), "de");
}

TEST_F(Translations, TheServersTextsAreReadInThePlayersLanguage) {
    EXPECT_EQ(Loc::SelectTranslation({{"en-US", "Hello"}, {"de", "Hallo"}}), "Hallo");
    EXPECT_EQ(Loc::SelectTranslation({{"en-US", "Hello"}, {"fr", "Salut"}}), "Hello");
    EXPECT_EQ(Loc::SelectTranslation({{"fr", "Salut"}}), "");
}

TEST_F(Translations, TimeIsWrittenInThePlayersLanguage) {
    const TimeSpan span = TimeSpan::Hours(2) + TimeSpan::Minutes(5);
    const auto write = [&](const char* language, TimeSpanStringFormat format) {
        Loc::SetLanguage(language);
        return ToFormattedString(span, format);
    };
    using enum TimeSpanStringFormat;
    EXPECT_EQ(write("en", ShortCoupleTimeComponent), "2h\u00a05m") << "never in two lines";
    EXPECT_EQ(write("ru", ShortCoupleTimeComponent), "2ч\u00a05м");
    EXPECT_EQ(write("de", LongSingleTimeComponent), "2 Stunden");
    const std::pair<const char*, const char*> dates[] = {
        {"en", "12/25/2026"}, {"de", "25.12.2026"}, {"fr", "25/12/2026"}};
    for (const auto& [language, date] : dates) {
        Loc::SetLanguage(language);
        EXPECT_EQ(ToDateText(DateTime::Of(2026, 12, 25) + TimeSpan::Hours(12)), date);
    }
}

TEST_F(Translations, NumbersTakeTheFormOfThePlayersLanguage) {
    const struct {
        const char *Language, *Whole, *Fraction, *Price, *PriceBefore;
    } cases[] = {
        {"en", "-1,234,567", "4,012.5", "4.99 USD", "9.98 USD"},
        {"de", "-1\u202f234\u202f567", "4\u202f012,5", "4,99 USD", "9,98 USD"},
        {"fr", "-1\u202f234\u202f567", "4\u202f012,5", "4,99 USD", "9,98 USD"},
        {"ru", "-1\u202f234\u202f567", "4\u202f012,5", "4,99 USD", "9,98 USD"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Language);
        Loc::SetLanguage(each.Language);
        EXPECT_EQ(InGroupsOfThree(-1'234'567), each.Whole);
        const std::string hint = Loc::GetFormattedTranslation("Hints", "CashForAdHint", -1'234'567);
        EXPECT_NE(hint.find(each.Whole), hint.npos) << hint;
        EXPECT_EQ(InGroupsOfThree(4012.5), each.Fraction);
        const std::string price = LocalizeDecimalPoint("4.99 USD");
        EXPECT_EQ(price, each.Price);
        EXPECT_EQ(shop::GetPriceWithoutDiscount({PriceType::RealCurrency, 0, price}, 0.5), each.PriceBefore);
    }
}

}  // namespace
}  // namespace kestrova
