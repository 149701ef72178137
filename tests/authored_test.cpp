#include "base/decorations/object_interaction.h"
#include "battle/battle_location.h"
#include "battle/field/battle_visualizer.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "engine/animation/animation.h"
#include "engine/audio/audio.h"
#include "engine/render/rendering.h"
#include "foundation/assets.h"
#include "foundation/game/conversions.h"
#include "foundation/text_utils.h"
#include "missions/campaign/campaign_map.h"
#include "missions/campaign/campaign_screen.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "social/leaderboards/popup_leaderboards.h"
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

/// Names what does not fit in any language, on a usual screen, a long one with a notch and a squarish one. `open` gives
/// what a template looks like.
template <class Open>
void ExpectTidy(Ui& screen, const std::vector<std::string>& names, Open open) {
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
                    Engine::Get().RunFrame(0.1);  // until lists have filled their rows
                const LayoutFaults faults(*copy);
                for (const std::string& fault : faults.Lines)
                    ADD_FAILURE() << language << ", " << pixels.x << " x " << pixels.y << ": " << fault;
                if (const Handle<ui::Popup> popup = copy->Get<ui::Popup>()) popup->Hide();
                const Handle<ui::MenuScreen> menu = copy->Get<ui::MenuScreen>();
                if (menu && GameContext::Find<model::Player>()) menu->Hide();  // else nobody has shown it
                copy->Destroy();
            }
        }
    }
    ui::Loc::SetLanguage("en");
}

/// Everything in assets/ is opened; whoever writes something wrongly hears of it here.
class AuthoredTest : public UiTest {
protected:
    AuthoredTest() {
        ThisPlatform.Http = std::make_unique<platform::ScriptedHttp>();  // nobody answers
        Services.emplace();
        configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
        EngineLog::SetCapture([](std::string_view message, std::string_view trace, LogKind kind) {
            if (kind != LogKind::Log) Log.push_back(std::string(message) + " | " + std::string(trace));
        });
    }
    void Expect(const std::string& what) {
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

/// Two such files are one on many machines, and whoever copies the project there loses one of them.
TEST(AuthoredFiles, DifferInMoreThanTheCaseOfTheirLetters) {
    std::map<std::string, std::string> seen;
    for (const std::filesystem::path& folder : Assets::Folders())
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            const std::string name = entry.path().string();
            const auto [other, isNew] = seen.emplace(ToLower(name), name);
            EXPECT_TRUE(isNew || other->second == name) << name << " and " << other->second;
        }
}

TEST_F(AuthoredTest, ScreensAndObjectsOpenOnEveryScreen) {
    Expect("templates");
    const auto sounds = LoadAudio().Sounds;
    for (const glm::vec2 pixels : {glm::vec2(1280, 720), glm::vec2(2400, 1080), glm::vec2(1024, 768)}) {
        Screen.SetScreen(pixels);
        for (const std::string& folder : {"ui", "objects"})
            for (const std::string& name : All.NamesIn(folder)) {
                const Handle<SceneObject> copy = Template{name}.Create(Root);
                Game.RunFrame(0.1);
                Expect(name);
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

TEST_F(AuthoredTest, EachStageOfTheCampaignHasItsButtonAndLandscape) {
    const auto& stages = configuration::ClientConfig::Current()->CampaignsConfig.at(0).StagesConfig;
    const auto screen = Template{"campaign_screen"}.Create(Root)->Get<missions::CampaignScreen>();
    const auto map =
        Template{"mission_table"}.Create(Root)->GetAllBelow<missions::CampaignMap>(Inactive::Included).at(0);
    EXPECT_EQ(screen->Stages.size(), stages.size());
    EXPECT_EQ(map->Stages.size(), stages.size());
    EXPECT_EQ(map->Markers.size(), stages.at(0).Missions.size());
}

/// The log says what nobody has written or drawn.
TEST_F(AuthoredTest, CardsClassesBossesAndRewardsHaveTheirNamesAndPictures) {
    const auto expectPicture = [this](const std::string& name) {
        EXPECT_TRUE(Screen.Sprites.Find(name)) << "assets/ui/sprites/" << name << ".svg is missing.";
    };
    for (const SkillName card : EnumValues<SkillName>()) {
        ui::SpriteOf(card);
        Expect(EnumName(card));
        if (IsWeapon(card))
            EXPECT_NE(GetSkillWeapon(card), WeaponName::None) << EnumName(card) << ": see weapon_name.h";
    }
    for (const SoldierClass soldier : GetAllSoldierClasses()) {
        ui::GetSoldierClassName(soldier);
        if (IsPlayerSoldier(soldier)) {
            ui::GetSoldierClassDescription(soldier);
            ui::GetSoldierClassShortDescription(soldier);
            expectPicture(GetIconName(soldier));
        }
        Expect(EnumName(soldier));
    }
    for (const auto& boss :
         configuration::ClientConfig::Current()->DailyBossMissionsConfig->OpponentsConfig) {
        ui::Loc::GetTranslation("OpponentSelectionScreen", boss.BossId);
        Expect(boss.BossId);
        expectPicture(boss.BossId);
    }
    for (const auto& reward : configuration::ClientConfig::Current()->IngameTimeRewardsPresentationConfig)
        expectPicture(reward->IconName);
    for (const std::string language : ui::Loc::Languages) {
        if (language == "en") continue;  // its names of cards stand in Skills.json
        ui::Loc::SetLanguage(language);
        for (const SkillName card : EnumValues<SkillName>()) {
            const std::string key = std::to_string(int(card)) + "Name";
            EXPECT_TRUE(ui::Loc::IsKeyExists("PopupSkillInfo", key))
                << "texts/" << language << "/PopupSkillInfo.json lacks " << key << ": " << EnumName(card);
        }
    }
    ui::Loc::SetLanguage("en");
}

TEST_F(AuthoredTest, WordsFitInEveryLanguage) {
    ExpectTidy(Screen, All.NamesIn("ui"),
               [&](const std::string& name) { return Template{name}.Create(Root); });
}

TEST_F(AuthoredTest, ScenesOpen) {
    const std::vector<std::string> inTheirOrder{"Initialization", "DebugStart", "Start", "Registration"};
    std::vector<std::string> names = All.NamesIn("scenes");
    std::erase_if(names, [&](const std::string& name) { return std::ranges::count(inTheirOrder, name) > 0; });
    names.insert(names.end(), inTheirOrder.begin(), inTheirOrder.end());
    for (const std::string& name : names) {
        Game.LoadScene(name);
        for (int i = 0; i < 3; ++i) Game.RunFrame(0.1);
        Expect(name);
    }
}

TEST_F(AuthoredTest, MaterialsPicturesAndModelsAreWhole) {
    const auto load = [&]<class T>(const std::string& folder, std::string_view ending, T) {
        for (const auto& file : Assets::FilesBelow(folder, ending)) {
            const std::string path = file.string(), mark = "/" + folder + "/";
            const std::size_t start = path.rfind(mark) + mark.size();
            const std::string name = path.substr(start, path.size() - start - ending.size());
            Assets::Load<typename T::element_type>(name);
            Expect(path);
        }
    };
    load("materials", ".json", std::shared_ptr<Material>());
    load("textures", ".texture", std::shared_ptr<Texture>());
    load("models", ".model", std::shared_ptr<Mesh>());
}

/// In the smallest copies one pixel is the mean of four, and the one beyond a picture's edge still shines into it.
TEST_F(AuthoredTest, PicturesLieClearOfTheirNeighbours) {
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

/// Screens and popups with the things of a player who has come far.
class ExamplesTest : public startup::StartupTest {
protected:
    ExamplesTest() : StartupTest(local_server::StartPreset::Late) {
        ui::Loc::SetLanguage("en");
        EngineLog::SetCapture([](std::string_view message, std::string_view trace, LogKind) {
            if (message.starts_with("There is no ")) ADD_FAILURE() << message << " | " << trace;
        });
    }

    /// Of a battle, or not. Those that every scene shares stand once in the whole game.
    std::vector<std::string> Names(bool areOfBattle) {
        std::vector<std::string> names = All.NamesIn("ui");
        std::erase_if(names, [&](const std::string& name) {
            return startup::IsOfBattle(name) != areOfBattle ||
                   std::ranges::none_of(All.Find(name).Components, [](const auto& part) {
                       const std::unique_ptr<Component> made = part.Type->Create();
                       return dynamic_cast<ui::Popup*>(made.get()) ||
                              dynamic_cast<ui::MenuScreen*>(made.get());
                   });
        });
        return names;
    }
};

TEST_F(ExamplesTest, WordsFitInEveryLanguage) {
    Open();
    ASSERT_TRUE(Runs(startup::IsPlayerAsked));
    ExpectTidy(Screen, Names(false), startup::ShowExample);
    ExpectTidy(Screen, {"popup_leaderboards"}, [](const std::string& name) {
        const Handle<SceneObject> copy = startup::ShowExample(name);
        copy->Get<social::PopupLeaderboards>()->Open(social::Board::Friends);
        return copy;
    });
    startup::BeginExampleBattle();
    ASSERT_TRUE(Runs([] { return battle::BattleVisualizer::Instance() && startup::IsPlayerAsked(); }));
    ExpectTidy(Screen, Names(true), startup::ShowExample);
}

/// Presses the buttons of all screens while the server fails.
class ButtonsTest : public ExamplesTest {
protected:
    void Pass(double seconds) {
        const double end = GameClock().RealNow + seconds;
        Runs([&] { return GameClock().RealNow >= end; });
    }
    /// Another thing each time; the next request meets it.
    void Spoil() {
        using enum local_server::FaultKind;
        constexpr int unknownCode = 999;
        const std::array faults = {
            local_server::Fault{.Kind = Status, .Value = 500},
            local_server::Fault{.Kind = Code, .Value = unknownCode}, local_server::Fault{.Kind = Drop},
            local_server::Fault{.Kind = Status, .Value = 401}, local_server::Fault{.Kind = Html}};
        Server.Add(faults.at(std::size_t(pressed_++) % faults.size()));
    }
    void Press(const Handle<Button>& button) {
        button->Click.Raise();
        Step(0.05);
        const bool isWithinReach = button && button->Object().IsActive() && CanGoOn();
        if (isWithinReach) button->Click.Raise();
        Pass(1);
    }
    /// Reads what he is told and goes back to his base.
    bool GoesOn() {
        Server.Handle({.Verb = "GET", .Path = "/"});  // takes the fault that nobody has met
        return Runs([&] {
            if (Popups().Notification->IsActive()) Popups().Notification->AcceptButton->Click.Raise();
            Popups().CloseActivePopups();
            if (const auto* const battle = GameContext::Find<battle::BattleLocation>())
                battle->GoToCommandCenter();
            else if (Game.SceneName() == "MilitaryBase" && !ui::MenuScreensController::CurrentScreen())
                ui::GoToRoom();
            Pass(1);
            return Game.SceneName() == "MilitaryBase" && CanGoOn() && startup::IsPlayerAsked() &&
                   !Popups().IsActiveAtLeastOne();
        });
    }

private:
    int pressed_ = 0;
};

TEST_F(ButtonsTest, LeaveAWayOnWhateverTheServerDoes) {
    Open();
    ASSERT_TRUE(Runs(startup::IsPlayerAsked));
    std::vector<std::string> names = Names(false);
    std::erase(names, "popup_resume_game");  // stops the time
    for (const std::string& name : names) {
        std::set<std::string> known;  // rows of a list have the same buttons
        for (bool isNew = true; isNew;) {
            const Handle<SceneObject> shown = startup::ShowExample(name);
            Pass(0.5);
            // A battle that waits for him may have called him away.
            const auto buttons = shown ? shown->GetAllBelow<Button>() : std::vector<Handle<Button>>();
            const auto next = std::ranges::find_if(buttons, [&](const Handle<Button>& each) {
                return each->IsInteractable && known.insert(each->Object().Name).second;
            });
            isNew = next != buttons.end();
            if (isNew) {
                Spoil();
                Press(*next);
            }
            ASSERT_TRUE(GoesOn()) << name << ", the last of " << testing::PrintToString(known);
            ui::PopupManager::HideActivePopups();
            if (shown) shown->Destroy();
            Step();
        }
    }
}

/// Away from each screen of the base and back again; then all its buttons are pressed.
TEST_F(ButtonsTest, WorkOnScreensToWhichThePlayerComesBack) {
    using ui::MenuScreensController;
    Open();
    ASSERT_TRUE(Runs(startup::IsPlayerAsked));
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
            ASSERT_TRUE(GoesOn()) << name << ", the last of " << testing::PrintToString(known);
            ui::PopupManager::HideActivePopups();
        }
    }
}

}  // namespace
}  // namespace kestrova
