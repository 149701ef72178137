#include "engine/input/input.h"
#include "engine/metronome.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "engine/ui/widgets.h"
#include "scene/layers.h"
#include "tests/engine/core_fixture.h"
#include "tests/temp_folder.h"

#include <gmock/gmock.h>

namespace kestrova::yard {

ENUM(Cargo, Food, Tools)

class Crate : public Component {
    COMPONENT(Crate, Component)
    FIELD(int, Weight, 5)
    FIELD(Cargo, Load)
    OPTIONAL(Handle<SceneObject>, Lid)
};
class HeavyCrate : public Crate {
    COMPONENT(HeavyCrate, Crate)
    FIELD(std::vector<Handle<Crate>>, Inner)
    FIELD(Template, Spare)
};
REGISTER_COMPONENT(Crate)
REGISTER_COMPONENT(HeavyCrate)

}  // namespace kestrova::yard

namespace kestrova {

using testing::ElementsAre;
using testing::HasSubstr;
using yard::Crate;
using yard::HeavyCrate;

class TemplatesTest : public CoreTest {
protected:
    void Write(const std::string& name, std::string_view json) {
        Folder.Write("test/" + name + ".json", json);
    }
    Templates& Load() { return All.emplace(std::vector<std::string>{"test"}); }
    Handle<SceneObject> Make(const std::string& name) {
        if (!All) Load();
        return Template{name}.Create();
    }

    AssetsFolder Folder;
    std::optional<Templates> All;
};

TEST_F(TemplatesTest, MakesObjectsWithTheirFieldsAndReferences) {
    Write("crate",
          R"({"tag": "Loot", "layer": "Bullet", "position": [1, 2, 3], "angle": [0, 90, 0], "scale": 2,
        "Crate": {"Weight": 9, "Load": "Tools"}, "children": [{"name": "Hinge", "children": [{"name": "Lid"}]}]})");
    const auto crate = Make("crate")->Get<Crate>();
    EXPECT_EQ(crate->Weight, 9);
    EXPECT_EQ(crate->Load, yard::Cargo::Tools);
    EXPECT_EQ(crate->Lid->Path(), "/crate/Hinge/Lid");
    EXPECT_EQ(crate->Lid->Layer, int(Layer::Bullet)) << "the layer holds for everything below";
    EXPECT_EQ(crate->Object().Tag, "Loot");
    EXPECT_NEAR(crate->Object().World().Forward().x, 1, 1e-4);
    EXPECT_THAT(Log, ElementsAre());
}

TEST_F(TemplatesTest, AVariantOverridesPartsOfItsTemplateByName) {
    Write(
        "crate",
        R"({"Crate": {"Weight": 9, "Load": 1}, "children": [{"name": "Body", "children": [{"name": "Lid"}]}]})");
    Write(
        "variant",
        R"({"use": "crate", "Crate": 4, "children": [{"name": "Lid", "active": false}, {"name": "Rope"}]})");
    const auto crate = Make("variant")->Get<Crate>();
    EXPECT_EQ(crate->Object().Name, "variant");
    EXPECT_EQ(crate->Weight, 4) << "a bare value is the first field of its own";
    EXPECT_EQ(crate->Load, yard::Cargo::Tools) << "what is not mentioned stays";
    EXPECT_FALSE(crate->Object().FindChild("Body/Lid")->IsActive());
    EXPECT_TRUE(crate->Object().FindChild("Rope"));
}

TEST_F(TemplatesTest, ARepeatedChildFillsTheListOfItsName) {
    Write("stack", R"({"HeavyCrate": {"Spare": "stack"}, "children": [
        {"name": "Inner", "repeat": 3, "step": [10, 0], "offset": [5, 0], "Crate": {}}]})");
    const auto stack = Make("stack")->Get<HeavyCrate>();
    ASSERT_EQ(stack->Inner.size(), 3u);
    EXPECT_EQ(stack->Inner[2]->Object().Local().Position.x, 25);
}

TEST_F(TemplatesTest, AListIsFilledFromItsOwnChildrenFirst) {
    Write("yard", R"({"children": [
        {"name": "Stack", "HeavyCrate": {}, "children": [{"name": "Inner", "repeat": 2, "Crate": {}}]},
        {"name": "Heap", "children": [{"name": "Inner", "repeat": 4, "Crate": {}}]},
        {"name": "List", "HeavyCrate": {}} ]})");
    const Handle<SceneObject> yard = Make("yard");
    EXPECT_EQ(yard->FindChild("Stack")->Get<HeavyCrate>()->Inner.size(), 2u);
    EXPECT_EQ(yard->FindChild("List")->Get<HeavyCrate>()->Inner.size(), 4u) << "it has none of its own";
}

TEST_F(TemplatesTest, UnknownNamesAreLoggedWithFileMemberAndLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"{\n\"Crate\": {\"Wieght\": 1}}", "bad.json: Crate has no field Wieght. At Crate.Wieght (line 2)."},
        {R"({"children": [{}, {"Craet": 1}]})",
         "bad.json: There is no component Craet. At children[1].Craet (line 1)."},
        {R"({"colour": 1})", "bad.json: An object has no key \"colour\". At colour (line 1)."},
        {"{\"children\": [\n{\"use\": \"nothing\"}]}",
         "bad.json: There is no template nothing. At children[0].use (line 2)."},
        {R"({"use": "Nothing.model"})", "bad.json: Resource file not found. Path: Nothing. At use (line 1)."},
        {R"({"use": "bad"})", "bad.json: bad uses itself."},
        {R"({"Label": {"Style": "grand"}})", "bad.json: The theme has no text style \"grand\"."},
        {R"({"name": )", "bad.json: "},
    };
    for (const auto& [json, message] : cases) {
        Log.clear();
        Write("bad", json);
        Load();
        const auto box = Template{"bad"}.Create();
        ASSERT_FALSE(Log.empty()) << json;
        EXPECT_THAT(Log.back(), HasSubstr(message)) << json;
        EXPECT_TRUE(box->GetBelow<Label>()) << "a labelled box stands in its place";
    }
}

TEST_F(TemplatesTest, AWrongValueIsLoggedAndTheOtherFieldsAreStillSet) {
    Write("crate", "{\"Crate\": {\n\"Load\": \"Gold\",\n\"Weight\": 3, \"Lid\": \"Cover\"}}");
    Write("list", R"({"HeavyCrate": {"Spare": "crate"}})");
    EXPECT_EQ(Make("crate")->Get<Crate>()->Weight, 3);
    Make("list");
    EXPECT_THAT(Log, ElementsAre("crate.json: There is no Cargo \"Gold\". At Crate.Load (line 2). | /crate",
                                 "crate.json: No object of that name fits. At Crate.Lid (line 3). | /crate",
                                 "HeavyCrate needs an object \"Inner\". | /list"));
}

TEST_F(TemplatesTest, ReusesRowsAndHidesTheSurplus) {
    Write("row", R"({"Crate": {}})");
    Load();
    const auto list = CreateObject("List");
    std::vector<int> made;
    const auto fill = [&](std::vector<int> weights) {
        FillRows<Crate>(
            *list, Template{"row"}, weights, [](Crate& row, int weight) { row.Weight = weight; },
            [&](const Crate& row) { made.push_back(row.Weight); });
    };
    fill({1, 2, 3});
    fill({7});
    EXPECT_EQ(list->ChildCount(), 3);
    EXPECT_EQ(list->GetAllBelow<Crate>().size(), 1u);
    EXPECT_EQ(list->Child(0).Get<Crate>()->Weight, 7);
    fill({1, 2, 3, 4});
    EXPECT_THAT(made, ElementsAre(5, 5, 5, 5)) << "each row once, before it shows anything";
}

class ReloadTest : public TemplatesTest {
protected:
    /// Writes the file with a later time stamp and reloads. Returns how many values of existing objects have changed.
    int Change(const std::string& name, std::string_view json) {
        Write(name, json);
        const auto file = Folder.Path / "test" / (name + ".json");
        std::filesystem::last_write_time(file, Later += std::chrono::seconds(1));
        return All->Reload();
    }

    std::filesystem::file_time_type Later = std::filesystem::file_time_type::clock::now();
};

TEST_F(ReloadTest, WritesChangedValuesIntoExistingObjectsButKeepsThoseSetByCode) {
    Write("crate", R"({"Crate": {"Weight": 1, "Load": 0}})");
    Load();
    const auto crate = Template{"crate"}.Create<Crate>();
    crate->Load = yard::Cargo::Tools;
    EXPECT_EQ(Change("crate", R"({"Crate": {"Weight": 2, "Load": 0}})"), 1);
    EXPECT_EQ(crate->Weight, 2);
    EXPECT_EQ(crate->Load, yard::Cargo::Tools) << "what code has set stays";
}

TEST_F(ReloadTest, MovesExistingObjectsButKeepsTheRotationSetByCode) {
    Write("yard", R"({"children": [{"name": "Crate", "position": [1, 0, 0], "angle": 10}]})");
    Load();
    const auto crate = Template{"yard"}.Create()->FindChild("Crate");
    crate->SetLocalRotation({1, 0, 0, 0});
    Change("yard",
           R"({"children": [{"name": "Crate", "position": [2, 0, 0], "angle": 10, "active": false}]})");
    EXPECT_EQ(crate->Local().Position.x, 2);
    EXPECT_EQ(crate->Local().Rotation.w, 1) << "what code has set stays";
    EXPECT_FALSE(crate->IsActive());
}

TEST_F(ReloadTest, MovesWidgetsAnchoredToAnEdgeOfTheScreen) {
    Input keys;
    Ui screen;
    Write("sign", R"({"at": "left", "offset": [10, 0], "size": [20, 20]})");
    Load();
    const auto root = CreateObject("UI");
    root->Add<UiRoot>();
    const auto sign = Template{"sign"}.Create(root);
    Step();
    const float before = sign->Local().Position.x;
    Change("sign", R"({"at": "left", "offset": [50, 0], "size": [20, 20]})");
    Step();
    EXPECT_EQ(sign->Local().Position.x, before + 40);
}

TEST_F(ReloadTest, KeepsTheLastValidTemplateWhileAFileIsBroken) {
    Write("lid", R"({"Crate": 3})");
    Write("crate", R"({"position": [1, 0, 0], "use": "lid"})");
    Load();
    const auto crate = Template{"crate"}.Create<Crate>();
    for (const char* broken :
         {"{\"Crate\": ", R"({"use": "lit", "position": [9, 0, 0]})", R"({"position": "x"})"}) {
        Log.clear();
        EXPECT_EQ(Change("crate", broken), 0) << broken;
        EXPECT_THAT(Log, ElementsAre(HasSubstr("crate.json: "))) << broken;
        EXPECT_EQ(Template{"crate"}.Create<Crate>()->Weight, 3) << broken;
    }
    EXPECT_GT(Change("crate", R"({"position": [2, 0, 0], "use": "lid"})"), 0) << "mended";
    EXPECT_EQ(crate->Object().Local().Position.x, 2);
}

TEST_F(TemplatesTest, CreatesOnlyMissingSingletons) {
    Write("metronome", R"({"Metronome": {}})");
    Write("services", R"({"SingletonManager": ["metronome"]})");
    const auto metronome = [this] { return Game.FindAll<Metronome>(); };
    Make("services");
    ASSERT_EQ(metronome().size(), 1u);
    const auto first = metronome().front();
    Make("services");
    EXPECT_EQ(metronome(), std::vector{first});
    EXPECT_THAT(Log, ElementsAre());
}

TEST(Theme, ParsesNamedAndHexadecimalColours) {
    EXPECT_NEAR(Color::Named("ink/60").a, 0.6f, 1e-3);
    EXPECT_NEAR(Color::Named("#FF000080").a, 0.5f, 1e-2);
    for (const char* wrong : {"inc", "#12", "ink/x", "#GGGGGG"})
        EXPECT_THROW(Color::Named(wrong), ArgumentError);
}

TEST(Curve, InterpolatesBetweenItsKeys) {
    const Curve curve{{{0, 0}, {1, 10}, {2, 10}}};
    EXPECT_EQ(curve.At(-1), 0);
    EXPECT_EQ(curve.At(0.5f), 5);
    EXPECT_EQ(curve.At(9), 10);
    EXPECT_EQ(Curve().At(1), 0);
}

}  // namespace kestrova
