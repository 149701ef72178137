#include "base/decorations/object_interaction.h"
#include "battle/battle_location.h"
#include "battle/field/battle_visualizer.h"
#include "battle/screens/battle_end_screen.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "engine/animation/animation.h"
#include "engine/audio/audio.h"
#include "engine/render/rendering.h"
#include "engine/templates/template_node.h"
#include "foundation/assets.h"
#include "foundation/game/conversions.h"
#include "foundation/text_utils.h"
#include "local_server/mission_design.h"
#include "missions/campaign/campaign_map.h"
#include "missions/campaign/campaign_screen.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "social/leaderboards/popup_leaderboards.h"
#include "soldier_ui/skills/popup_skill_info.h"
#include "startup/examples.h"
#include "tests/platform/scripted_http.h"
#include "tests/startup/startup_fixture.h"
#include "tests/ui/layout_faults.h"
#include "ui/popups/open_popups.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/places.h"
#include "ui/skills/skill_icon.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

#include <set>

namespace kestrova {
namespace {

/// Opens each named template in every language on three screens (16:9, long with a notch, 4:3) and reports texts and
/// widgets that do not fit. `open` creates the template.
template <class Open>
void ExpectLayoutFits(Ui& screen, const std::vector<std::string>& names, Open open) {
    for (const std::string language : ui::Loc::Languages) {
        ui::Loc::SetLanguage(language);
        const std::string longMessage = ui::Loc::GetTranslation("Social", "VKSocialAccountSwitchOrRelink");
        for (const glm::vec2 pixels : {glm::vec2(1280, 720), glm::vec2(2400, 1080), glm::vec2(1024, 768)}) {
            screen.SetScreen(pixels, pixels.x == 2400 ? glm::vec4(90, 0, 0, 30) : glm::vec4(0));
            for (const std::string& name : names) {
                const Handle<SceneObject> copy = open(name);
                if (const Handle<ui::Popup> other = ui::TopPopup())
                    FAIL() << other->Object().Path() << " lies over " << name;
                for (const Handle<Label>& label : copy->GetAllBelow<Label>())
                    if (label->Object().Name == "Message") label->Text = longMessage;
                for (int i = 0; i < 4; ++i)
                    Engine::Get().RunFrame(0.1);  // lists need some frames to fill their rows
                const LayoutFaults faults(*copy);
                for (const std::string& fault : faults.Lines)
                    ADD_FAILURE() << language << ", " << pixels.x << " x " << pixels.y << ": " << fault;
                if (const Handle<ui::Popup> popup = copy->Get<ui::Popup>()) popup->Hide();
                const Handle<ui::MenuScreen> menu = copy->Get<ui::MenuScreen>();
                // Without a player no menu screen was shown.
                if (menu && GameContext::Find<model::Player>()) menu->Hide();
                copy->Destroy();
            }
        }
    }
    ui::Loc::SetLanguage("en");
}

/// Opens everything in assets/; a mistake in an authored file appears as an error in the log, which fails the test.
class AuthoredTest : public UiTest {
protected:
    AuthoredTest() {
        ThisPlatform.Http = std::make_unique<platform::ScriptedHttp>();  // requests are never answered
        Services.emplace();
        configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
        EngineLog::SetCapture([](std::string_view message, std::string_view trace, LogKind kind) {
            if (kind != LogKind::Log) Log.push_back(std::string(message) + " | " + std::string(trace));
        });
    }
    void ExpectNoErrors(const std::string& what) {
        EXPECT_TRUE(Log.empty()) << what << ": " << (Log.empty() ? "" : Log.front());
        Log.clear();
    }

    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    Animation Figures;
    Physics World;
    Rendering Picture;
    std::optional<startup::GameServices> Services;
};

/// File systems that ignore case would keep only one of two such files.
TEST(AuthoredFiles, NoTwoNamesDifferOnlyInUpperAndLowerCase) {
    std::map<std::string, std::string> seen;
    for (const std::filesystem::path& folder : Assets::Folders())
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            const std::string name = entry.path().string();
            const auto [other, isNew] = seen.emplace(ToLower(name), name);
            EXPECT_TRUE(isNew || other->second == name) << name << " and " << other->second;
        }
}

TEST_F(AuthoredTest, AllTemplatesOpenWithoutErrorsOnEveryScreenSize) {
    ExpectNoErrors("templates");
    const auto sounds = LoadAudio().Sounds;
    for (const glm::vec2 pixels : {glm::vec2(1280, 720), glm::vec2(2400, 1080), glm::vec2(1024, 768)}) {
        Screen.SetScreen(pixels);
        for (const std::string& folder : {"ui", "objects"})
            for (const std::string& name : All.NamesIn(folder)) {
                const Handle<SceneObject> copy = Template{name}.Create(Root);
                Game.RunFrame(0.1);
                ExpectNoErrors(name);
                if (!copy) continue;
                for (const Handle<ScrollView>& list : copy->GetAllBelow<ScrollView>(Inactive::Included))
                    EXPECT_TRUE(list->Object().Get<Hitbox>())
                        << list->Object().Path() << " moves only under a finger that meets a button";
                for (const auto& thing : copy->GetAllBelow<base::ObjectInteraction>(Inactive::Included))
                    EXPECT_FALSE(sounds.contains(EnumName(thing->Sfx)) &&
                                 sounds.at(EnumName(thing->Sfx)).Loop > 0)
                        << thing->Object().Path() << " hums on after a tap";
                copy->Destroy();
            }
    }
}

/// Many of these templates are only created in the middle of a game.
TEST_F(AuthoredTest, ComponentsOnlyNameExistingTemplates) {
    const std::vector<std::string> names = All.Names();
    const auto check = [&](const AuthoredComponent& component, const AuthoredValue& value) {
        const Field* const field = component.Record->FindField(value.Name);
        std::vector<Template> named;
        value.Read([&](JsonReader& reader) {
            if (field && field->ValueCodec == &CodecOf<Template>)
                CodecFor<Template>::Read(reader, named.emplace_back());
            if (field && field->ValueCodec == &CodecOf<std::vector<Template>>)
                CodecFor<std::vector<Template>>::Read(reader, named);
        });
        for (const Template& each : named)
            if (!each.Name.empty() && std::ranges::count(names, each.Name) == 0)
                value.Fail("There is no template \"" + each.Name + "\".");
    };
    const std::function<void(const TemplateNode&)> checkAll = [&](const TemplateNode& node) {
        for (const AuthoredComponent& component : node.Components)
            for (const AuthoredValue& value : component.Fields) check(component, value);
        for (const TemplateNode& child : node.Children) checkAll(child);
    };
    for (const std::string& folder : {"ui", "objects", "scenes"})
        for (const auto& file : Assets::FilesBelow(folder, ".json")) try {
                checkAll(ReadTemplate(std::make_shared<const AuthoredText>(
                    AuthoredText{file.filename().string(), ReadTextFile(file)})));
            } catch (const Error& error) { ADD_FAILURE() << error.what(); }
}

TEST_F(AuthoredTest, EachCampaignStageHasAButtonAndALandscape) {
    const auto& stages = configuration::ClientConfig::Current()->CampaignsConfig.at(0).StagesConfig;
    const auto screen = Template{"campaign_screen"}.Create(Root)->Get<missions::CampaignScreen>();
    const auto map =
        Template{"mission_table"}.Create(Root)->GetAllBelow<missions::CampaignMap>(Inactive::Included).at(0);
    EXPECT_EQ(screen->Stages.size(), stages.size());
    EXPECT_EQ(map->Stages.size(), stages.size());
    EXPECT_EQ(map->Markers.size(), stages.at(0).Missions.size());
    // Arrows lead from the missions won to the next one.
    using enum missions::CampaignMissionState;
    map->Show(1, {{.State = Done}, {.State = Done}, {.State = Current}, {}, {}, {}});
    std::vector<bool> shown;
    for (const Handle<SceneObject>& leg : map->Legs) shown.push_back(leg->IsActiveSelf());
    EXPECT_EQ(shown, (std::vector{true, true, false, false, false}));
}

/// A missing text or picture is logged as an error.
TEST_F(AuthoredTest, CardsClassesBossesAndRewardsHaveTheirNamesAndPictures) {
    const auto expectPicture = [this](const std::string& name) {
        EXPECT_TRUE(Screen.Sprites.Find(name)) << "assets/ui/sprites/" << name << ".svg is missing.";
    };
    for (const SkillName card : EnumValues<SkillName>()) {
        EXPECT_NE(ui::GetSpriteName(card), "SkillNotFound")
            << "assets/ui/sprites/" << EnumName(card) << ".svg is missing.";
        ExpectNoErrors(EnumName(card));
        if (IsWeapon(card))
            EXPECT_NE(GetSkillWeapon(card), noWeapon) << EnumName(card) << " has no weapon in Weapons.json.";
    }
    for (const SoldierClass soldier : GetAllSoldierClasses()) {
        ui::GetSoldierClassName(soldier);
        if (IsPlayerSoldier(soldier)) {
            ui::GetSoldierClassDescription(soldier);
            ui::GetSoldierClassShortDescription(soldier);
            expectPicture(GetIconName(soldier));
        }
        ExpectNoErrors(EnumName(soldier));
    }
    for (const auto& boss :
         configuration::ClientConfig::Current()->DailyBossMissionsConfig->OpponentsConfig) {
        ui::Loc::GetTranslation("OpponentSelectionScreen", boss.BossId);
        ExpectNoErrors(boss.BossId);
        expectPicture(boss.BossId);
    }
    for (const auto& reward : configuration::ClientConfig::Current()->IngameTimeRewardsPresentationConfig)
        expectPicture(reward->IconName);
    for (const std::string language : ui::Loc::Languages) {
        if (language == "en") continue;  // English names of cards are in Skills.json
        ui::Loc::SetLanguage(language);
        for (const SkillName card : EnumValues<SkillName>()) {
            const std::string key = std::to_string(int(card)) + "Name";
            EXPECT_TRUE(ui::Loc::IsKeyExists("PopupSkillInfo", key))
                << "texts/" << language << "/PopupSkillInfo.json lacks " << key << ": " << EnumName(card);
        }
    }
    ui::Loc::SetLanguage("en");
}

TEST_F(AuthoredTest, TextsFitIntoAllTemplatesInEveryLanguage) {
    ExpectLayoutFits(Screen, All.NamesIn("ui"),
                     [&](const std::string& name) { return Template{name}.Create(Root); });
}

TEST_F(AuthoredTest, TextsOfEachCardFitIntoItsPopupInEveryLanguage) {
    const auto popup = Template{"popup_skill_info"}.Create<soldier_ui::PopupSkillInfo>(Root);
    for (const std::string language : ui::Loc::Languages) {
        ui::Loc::SetLanguage(language);
        for (const SkillName card : EnumValues<SkillName>()) {
            popup->Setup(std::make_shared<model::Skill>(SkillData{.Name = card, .Value = 1}));
            popup->Show();
            for (int i = 0; i < 2; ++i) Game.RunFrame(0.1);
            for (const std::string& fault : LayoutFaults(popup->Object()).Lines)
                ADD_FAILURE() << language << ", " << EnumName(card) << ": " << fault;
        }
    }
    ui::Loc::SetLanguage("en");
}

/// The advice after the first defeat in a campaign mission is shown only once, so its letters must not be small.
TEST_F(AuthoredTest, TextsFitAfterADefeatWithoutSmallerLetters) {
    const auto screen = Template{"battle_end_screen"}.Create<battle::BattleEndScreen>(Root);
    screen->Root->SetActive(true);
    screen->Consolation->SetActive(true);
    Game.RunFrame(0.1);
    Label& label = *screen->ConsolationText;
    label.Text = "A";
    const float height = label.PrintedSize().y;
    const auto designed = local_server::DesignedMissions();
    const std::set missions(designed.begin(), designed.end());
    for (const std::string language : ui::Loc::Languages)
        for (const auto& [term, text] : ui::Loc::GetTerms("MissionAdvice", language)) {
            const std::string mission = term.substr(term.find('/') + 1);
            EXPECT_TRUE(missions.contains(mission) || FindEnum<SkillName>(mission))
                << "texts/" << language << "/MissionAdvice.json: there is no mission or card " << mission;
            label.Text = text;
            EXPECT_EQ(label.PrintedSize().y, height) << language << ", too long: " << text;
        }
}

TEST_F(AuthoredTest, AllScenesOpenWithoutErrors) {
    const std::vector<std::string> inTheirOrder{"Initialization", "DebugStart", "Start", "Registration"};
    std::vector<std::string> names = All.NamesIn("scenes");
    std::erase_if(names, [&](const std::string& name) { return std::ranges::count(inTheirOrder, name) > 0; });
    names.insert(names.end(), inTheirOrder.begin(), inTheirOrder.end());
    for (const std::string& name : names) {
        Game.LoadScene(name);
        for (int i = 0; i < 3; ++i) Game.RunFrame(0.1);
        ExpectNoErrors(name);
    }
}

TEST_F(AuthoredTest, MaterialsTexturesAndModelsLoadWithoutErrors) {
    const auto load = [&]<class T>(const std::string& folder, std::string_view ending, T) {
        for (const auto& file : Assets::FilesBelow(folder, ending)) {
            const std::string path = file.string(), mark = "/" + folder + "/";
            const std::size_t start = path.rfind(mark) + mark.size();
            const std::string name = path.substr(start, path.size() - start - ending.size());
            Assets::Load<typename T::element_type>(name);
            ExpectNoErrors(path);
        }
    };
    load("materials", ".json", std::shared_ptr<Material>());
    load("textures", ".texture", std::shared_ptr<Texture>());
    load("models", ".model", std::shared_ptr<Mesh>());
}

/// In the smallest mipmap one pixel is the mean of four, so the pixels beyond a sprite's edge must have the edge's
/// colour.
TEST_F(AuthoredTest, SpritesInTheAtlasDoNotBleedIntoTheirNeighbours) {
    const SpriteAtlas& atlas = Screen.Sprites;
    std::ifstream pages(Assets::File("sprites/atlas." + std::to_string(atlas.Side)), std::ios::binary);
    const auto colorAt = [&](int page, glm::ivec2 place) {
        std::uint32_t color = 0;
        pages.seekg(4 * ((std::streamoff(page) * atlas.Side + place.y) * atlas.Side + place.x));
        pages.read(reinterpret_cast<char*>(&color), sizeof color);
        return color;
    };
    for (const auto& file : Assets::FilesBelow("ui/sprites", ".svg")) {
        const SpriteInfo* const picture = atlas.Find(file.stem().string());
        ASSERT_TRUE(picture) << file;
        const glm::ivec4 box(picture->Uv * float(atlas.Side));
        const glm::ivec2 first(box), last(box.z - 1, box.w - 1), middle = (first + last) / 2;
        for (const glm::ivec2 way : {glm::ivec2(-1, 0), {1, 0}, {0, -1}, {0, 1}}) {
            const glm::ivec2 edge = glm::clamp(middle + way * atlas.Side, first, last);
            EXPECT_EQ(colorAt(picture->Page, edge), colorAt(picture->Page, edge + 4 * way)) << file;
        }
    }
}

/// Screens and popups filled with the data of an advanced player.
class ExamplesTest : public startup::StartupTest {
protected:
    ExamplesTest() : StartupTest(local_server::StartPreset::Late) {
        ui::Loc::SetLanguage("en");
        EngineLog::SetCapture([](std::string_view message, std::string_view trace, LogKind) {
            if (message.starts_with("There is no ")) ADD_FAILURE() << message << " | " << trace;
        });
    }

    /// Popups and menu screens that belong to battles, or all others.
    std::vector<std::string> Names(bool areOfBattle) {
        std::vector<std::string> names = All.NamesIn("ui");
        std::erase_if(names, [&](const std::string& name) {
            return startup::IsOfBattle(name) != areOfBattle ||
                   (!Describes<ui::Popup>(name) && !Describes<ui::MenuScreen>(name));
        });
        return names;
    }
};

TEST_F(ExamplesTest, TextsFitIntoFilledScreensAndPopupsInEveryLanguage) {
    Open();
    ASSERT_TRUE(RunsUntil(startup::IsReadyForInput));
    ExpectLayoutFits(Screen, Names(false), startup::ShowExample);
    ExpectLayoutFits(Screen, {"popup_leaderboards"}, [](const std::string& name) {
        const Handle<SceneObject> copy = startup::ShowExample(name);
        copy->Get<social::PopupLeaderboards>()->Open(social::Board::Friends);
        return copy;
    });
    startup::BeginExampleBattle();
    ASSERT_TRUE(RunsUntil([] { return battle::BattleVisualizer::Instance() && startup::IsReadyForInput(); }));
    ExpectLayoutFits(Screen, Names(true), startup::ShowExample);
}

/// Presses the buttons of all screens while the server fails.
class ButtonsTest : public ExamplesTest {
protected:
    void Pass(double seconds) {
        const double end = GameClock().RealNow + seconds;
        RunsUntil([&] { return GameClock().RealNow >= end; });
    }
    /// Makes the next request fail, each time in another way.
    void FailNextRequest() {
        using enum local_server::FaultKind;
        constexpr int unknownCode = 999;
        const std::array faults = {
            local_server::Fault{.Kind = Status, .Value = 500},
            local_server::Fault{.Kind = Code, .Value = unknownCode}, local_server::Fault{.Kind = Drop},
            local_server::Fault{.Kind = Status, .Value = 401}, local_server::Fault{.Kind = Html}};
        Server.AddFault(faults.at(std::size_t(pressed_++) % faults.size()));
    }
    void Press(const Handle<Button>& button) {
        button->Click.Raise();
        Step(0.05);
        const bool isWithinReach = button && button->Object().IsActive() && IsInputFree();
        if (isWithinReach) button->Click.Raise();
        Pass(1);
    }
    /// Closes all messages and returns to the base. False: the player is stuck.
    bool ReturnsToBase() {
        Server.Handle({.Verb = "GET", .Path = "/"});  // uses up the fault if no request has met it yet
        return RunsUntil([&] {
            if (Popups().Notification->IsActive()) Popups().Notification->AcceptButton->Click.Raise();
            Popups().CloseActivePopups();
            if (const auto* const battle = GameContext::Find<battle::BattleLocation>())
                battle->GoToCommandCenter();
            else if (Game.SceneName() == "MilitaryBase" && !ui::MenuScreensController::CurrentScreen())
                ui::GoToRoom();
            Pass(1);
            return Game.SceneName() == "MilitaryBase" && IsInputFree() && startup::IsReadyForInput() &&
                   !Popups().IsActiveAtLeastOne();
        });
    }

private:
    int pressed_ = 0;
};

TEST_F(ButtonsTest, ThePlayerIsNeverStuckWhenTheServerFailsAfterATap) {
    Open();
    ASSERT_TRUE(RunsUntil(startup::IsReadyForInput));
    std::vector<std::string> names = Names(false);
    std::erase(names, "popup_resume_game");  // pauses the game
    for (const std::string& name : names) {
        std::set<std::string> known;  // names of buttons pressed already; the rows of a list share theirs
        for (bool isNew = true; isNew;) {
            const Handle<SceneObject> shown = startup::ShowExample(name);
            Pass(0.5);
            // Null if a pending battle has closed the screen.
            const auto buttons = shown ? shown->GetAllBelow<Button>() : std::vector<Handle<Button>>();
            const auto next = std::ranges::find_if(buttons, [&](const Handle<Button>& each) {
                return each->IsInteractable && known.insert(each->Object().Name).second;
            });
            isNew = next != buttons.end();
            if (isNew) {
                FailNextRequest();
                Press(*next);
            }
            ASSERT_TRUE(ReturnsToBase()) << name << ", the last of " << testing::PrintToString(known);
            ui::PopupManager::HideActivePopups();
            if (shown) shown->Destroy();
            Step();
        }
    }
}

/// Leaves each screen of the base and returns to it, then presses each of its buttons.
TEST_F(ButtonsTest, ButtonsStillWorkAfterThePlayerReturnsToTheirScreen) {
    using ui::MenuScreensController;
    Open();
    ASSERT_TRUE(RunsUntil(startup::IsReadyForInput));
    std::vector<std::string> names;
    for (const SceneObject* child : MenuScreensController::Instance()->Object().Children())
        if (child->Get<ui::MenuScreen>()) names.push_back(child->Name);
    for (const std::string& name : names) {
        std::set<std::string> known;
        for (bool isNew = true; isNew;) {
            const auto screen =
                MenuScreensController::Instance()->Object().FindChild(name)->Get<ui::MenuScreen>();
            MenuScreensController::HideCurrentScreen();
            screen->ShowExample();
            MenuScreensController::ShowScreen(*screen);
            MenuScreensController::ShowScreen<ui::EmptyScreen>();
            MenuScreensController::Back();
            Pass(0.3);
            const auto buttons = screen->Object().GetAllBelow<Button>();
            const auto next = std::ranges::find_if(buttons, [&](const Handle<Button>& each) {
                return each->IsInteractable && known.insert(each->Object().Name).second;
            });
            isNew = next != buttons.end();
            if (isNew) Press(*next);
            ASSERT_TRUE(ReturnsToBase()) << name << ", the last of " << testing::PrintToString(known);
            ui::PopupManager::HideActivePopups();
        }
    }
}

}  // namespace
}  // namespace kestrova
