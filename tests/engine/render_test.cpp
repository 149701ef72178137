#include "engine/render/lines.h"
#include "engine/render/particles.h"
#include "engine/render/rendering.h"
#include "foundation/assets.h"
#include "scene/layers.h"
#include "tests/engine/ui_fixture.h"

namespace kestrova {
namespace {

/// A graphics card that records what it is asked to draw.
class NotingCard : public GraphicsCard {
public:
    explicit NotingCard(std::vector<std::string>& notes) : Notes(notes) {}
    void Draw(const RenderPass& pass) override {
        std::string note = pass.View.Object().Name + ":";
        for (const DrawBatch& batch : pass.Seen)
            note += " " + batch.Look->Name + "x" + std::to_string(batch.Count);
        note += " shadows " + std::to_string(pass.Casters.size()) + " lamps " +
                std::to_string(pass.Lights.size());
        Notes.push_back(note);
    }
    void Draw(Ui&, std::size_t first, std::size_t last) override {
        Notes.push_back("widgets " + std::to_string(last - first));
    }
    Image Read(const Texture*, glm::ivec2 size) override { return {size.x, size.y, {}}; }

    std::vector<std::string>& Notes;
};

class RenderTest : public UiTest {
protected:
    Handle<Camera> AddCamera(const std::string& name, auto prepare) {
        const Handle<SceneObject> object = CreateObject(name);
        object->Tag = "MainCamera";
        return &object->Add<Camera>(prepare);
    }
    Handle<MeshRenderer> AddCrate(glm::vec3 place, const std::string& material = "Plain",
                                  Layer layer = Layer::Default) {
        const Handle<SceneObject> object = CreateObject("Crate");
        object->SetPosition(place);
        object->Layer = int(layer);
        return &object->Add<MeshRenderer>([&](MeshRenderer& crate) {
            crate.Shape = Assets::Load<Mesh>("Props/Crate");
            crate.Materials = {Assets::Load<Material>(material)};
        });
    }
    std::vector<std::string> Frame() {
        Notes.clear();
        Game.RunFrame(0.1);
        return Notes;
    }

    Physics World;
    std::vector<std::string> Notes;
    Rendering Picture{std::make_unique<NotingCard>(Notes)};
};

TEST_F(RenderTest, EqualObjectsShareADrawCallAndTransparentOnesAreSortedByDistance) {
    const Handle<Camera> eye = AddCamera("Eye", [](Camera& camera) { camera.HasShadows = false; });
    AddCrate({0, 0, 4}), AddCrate({1, 0, 4}), AddCrate({-1, 0, 5});
    AddCrate({0, 0, 3}, "Soldiers/ClothRed");
    AddCrate({0, 0, -3});  // behind the camera
    AddCrate({0, 0, 3}, "Effects/Smoke"), AddCrate({0, 0, 3.5f}, "Effects/Smoke");
    const Handle<MeshRenderer> hidden = AddCrate({0, 0, 5});
    hidden->SetEnabled(false);
    const std::string note = Frame().front();
    EXPECT_NE(note.find("Plainx3"), note.npos) << note;
    EXPECT_NE(note.find("ClothRedx1"), note.npos) << note;
    EXPECT_NE(note.find("Effects/Smokex2 shadows 0"), note.npos) << note;
    EXPECT_EQ(Picture.LastCounts().Seen, 6);
    EXPECT_EQ(Picture.LastCounts().Hidden, 1);
    EXPECT_FALSE(hidden->IsVisible());

    const auto seen = Picture.SeenBy(*eye);
    ASSERT_GE(seen.size(), 2u);
    EXPECT_GT(seen[seen.size() - 2]->Object().World().Position.z, seen.back()->Object().World().Position.z);
}

/// A graphics card that records, for each draw call, the x positions of the objects in it.
class PlacingCard : public GraphicsCard {
public:
    explicit PlacingCard(std::vector<std::set<float>>& calls) : Calls(calls) {}
    void Draw(const RenderPass& pass) override {
        for (const DrawBatch& batch : pass.Seen) {
            std::set<float>& widths = Calls.emplace_back();
            const auto [first, count] = batch.Triangles();
            for (int i = 0; i < batch.Count; ++i)
                for (const std::uint16_t corner : std::span(batch.Shape->Indices).subspan(first, count)) {
                    const int object = i + batch.Shape->Vertices[corner].Bones[Mesh::PartOfJoined];
                    widths.insert(pass.Data.Rows.at(std::size_t(batch.FirstRow + 5 * object)).w);
                }
        }
    }
    void Draw(Ui&, std::size_t, std::size_t) override {}
    Image Read(const Texture*, glm::ivec2) override { return {}; }

    std::vector<std::set<float>>& Calls;
};

TEST_F(RenderTest, SmallObjectsThatStayVisibleShareOneDrawCallAndCanStillMove) {
    std::vector<std::set<float>> calls;
    Rendering picture{std::make_unique<PlacingCard>(calls)};
    AddCamera("Eye", [](Camera& camera) { camera.HasShadows = false; });
    AddCrate({0, 0, 4}), AddCrate({0.5f, 0, 4});
    const Handle<MeshRenderer> barrel = AddCrate({1, 0, 4});
    barrel->Shape = Assets::Load<Mesh>("Props/Barrel");
    const auto frame = [&] {
        calls.clear();
        Game.RunFrame(0.1);
        return calls.size();
    };
    EXPECT_EQ(frame(), 2u);
    EXPECT_EQ(frame(), 1u);
    barrel->Object().SetPosition({-1, 0, 4});
    EXPECT_EQ(frame(), 1u);
    EXPECT_EQ(calls.front(), (std::set<float>{-1, 0, 0.5f}));
    barrel->Object().Destroy();
    frame();
    EXPECT_EQ(calls.front(), (std::set<float>{0, 0.5f}));
}

TEST_F(RenderTest, AnObjectThatAppearsSplitsAJoinedDrawCallIntoThreeAtMost) {
    std::vector<std::set<float>> calls;
    Rendering picture{std::make_unique<PlacingCard>(calls)};
    AddCamera("Eye", [](Camera& camera) { camera.HasShadows = false; });
    std::set<float> places;
    std::vector<Handle<MeshRenderer>> things;
    for (const char* const shape : {"Barrel", "Crate", "AmmoBox", "Briefcase", "Sandbags", "Target"}) {
        const float x = float(things.size()) * 0.25f - 0.5f;
        things.push_back(AddCrate({x, 0, 4}));
        things.back()->Shape = Assets::Load<Mesh>(std::string("Props/") + shape);
        places.insert(x);
    }
    const auto all = [&] {
        calls.clear();
        Game.RunFrame(0.1);
        std::set<float> seen;
        for (const std::set<float>& each : calls) seen.insert(each.begin(), each.end());
        return seen;
    };
    for (const Handle<MeshRenderer>& comer : things) {
        comer->SetEnabled(false);
        for (int i = 0; i < 40; ++i) all();  // after some frames the objects that remain are joined anew
        ASSERT_EQ(calls.size(), 1u);
        comer->SetEnabled(true);
        EXPECT_EQ(all(), places);
        EXPECT_LE(calls.size(), 3u) << "those before it, itself, those behind it";
    }
}

/// Notes whether the last thing was drawn with all its triangles.
class DetailCard : public GraphicsCard {
public:
    explicit DetailCard(bool& isFine) : IsFine(isFine) {}
    void Draw(const RenderPass& pass) override {
        for (const DrawBatch& batch : pass.Seen) IsFine = batch.Shape->Low != nullptr;
    }
    void Draw(Ui&, std::size_t, std::size_t) override {}
    Image Read(const Texture*, glm::ivec2) override { return {}; }

    bool& IsFine;
};

TEST_F(RenderTest, AModelNearTheLimitKeepsItsDetailAndALargeOneAlwaysHasAll) {
    bool isFine = false;
    Rendering picture{std::make_unique<DetailCard>(isFine)};
    AddCamera("Eye", [](Camera& camera) { camera.HasShadows = false; });
    const Handle<MeshRenderer> crate = AddCrate({0, 0, 2});
    const auto isFineAt = [&](float distance) {
        crate->Object().SetPosition({0, 0, distance});
        Game.RunFrame(0.1);
        return isFine;
    };
    EXPECT_TRUE(isFineAt(2));
    EXPECT_TRUE(isFineAt(4.2f)) << "it comes from near";
    EXPECT_FALSE(isFineAt(6));
    EXPECT_FALSE(isFineAt(4.2f)) << "it comes from far";
    EXPECT_TRUE(isFineAt(3.5f));
    crate->Object().SetLocalScale(glm::vec3(4));
    EXPECT_TRUE(isFineAt(40));
    picture.Level = Quality::Low;
    EXPECT_FALSE(isFineAt(2));
}

TEST_F(RenderTest, CamerasSeeTheirLayersInTheirOrder) {
    AddCrate({0, 0, 4}), AddCrate({0, 0, 4}, "Soldiers/ClothRed", Layer::OpponentView);
    AddCamera("Late", [](Camera& camera) {
        camera.DrawOrder = 5;
        camera.Layers = LayerMask::FromNames("OpponentView");
        camera.HasShadows = false;
    });
    AddCamera("Early", [](Camera& camera) { camera.HasShadows = false; });
    const Lines notes = Frame();
    EXPECT_EQ(notes[0].substr(0, 6), "Early:");
    EXPECT_EQ(notes[1], "Late: Soldiers/ClothRedx1 shadows 0 lamps 0");
}

TEST_F(RenderTest, ACameraAbovePanelDrawsBetweenTheWidgets) {
    const auto panel = [&](int depth) -> Panel& {
        Panel& made = Make<Panel>([&](Panel& each) { each.Depth = depth; });
        CreateObject("Label", &made.Object())->Add<Label>([](Label& label) { label.Text = "Here"; });
        return made;
    };
    Panel& below = panel(1);
    panel(2);
    AddCamera("Portrait", [&](Camera& camera) {
        camera.View = Lens::Ui;
        camera.AbovePanel = &below;
    });
    AddCamera("World", [](Camera&) {});
    const Lines notes = Frame();
    ASSERT_EQ(notes.size(), 4u);
    EXPECT_EQ(notes[0].substr(0, 6), "World:");
    EXPECT_EQ(notes[1], "widgets 1");
    EXPECT_EQ(notes[2].substr(0, 9), "Portrait:");
    EXPECT_EQ(notes[3], "widgets 1");
}

TEST_F(RenderTest, CamerasWithATextureAreDrawnBeforeTheScreen) {
    Panel& panel = Make<Panel>([](Panel& each) { each.Depth = 1; });
    CreateObject("Label", &panel.Object())->Add<Label>([](Label& label) { label.Text = "Here"; });
    const auto film = [&](const std::string& name, int order) {
        const Handle<Camera> camera = AddCamera(name, [&](Camera& each) {
            each.DrawOrder = order;
            each.AbovePanel = &panel;
        });
        camera->Target = Texture::MakeTarget(8, 8);
    };
    AddCamera("World", [](Camera&) {});
    film("WithMirror", 8);
    film("Mirror", 7);
    std::string order;
    for (const std::string& note : Frame()) order += note.substr(0, note.find_first_of(": ")) + " ";
    EXPECT_EQ(order, "Mirror WithMirror World widgets ");
}

TEST_F(RenderTest, LowQualityDrawsNoShadowsAndNoLights) {
    AddCamera("Eye", [](Camera&) {});
    AddCrate({0, 0, 2});
    for (int i = 0; i < 6; ++i) CreateObject("Lamp")->Add<Light>();
    const std::string rich = Frame().front();
    EXPECT_EQ(rich.substr(rich.find("shadows")), "shadows 1 lamps 4");
    Picture.Level = Quality::Low;
    const std::string simple = Frame().front();
    EXPECT_EQ(simple.substr(simple.find("shadows")), "shadows 0 lamps 0");
}

TEST_F(RenderTest, ADistantFireTakesPrecedenceOverFlashesNearby) {
    const auto add = [](float distance, float reach, float intensity) {
        Light& lamp = CreateObject("Lamp")->Add<Light>();
        lamp.Object().SetPosition({distance, 0, 0});
        lamp.Reach = reach;
        lamp.Intensity = intensity;
        return &lamp;
    };
    add(0, 5, 0);  // has gone out
    const Light *const flash = add(1, 1, 1), *const fire = add(2, 4, 1);
    EXPECT_EQ(Light::Nearest({}, 4), (std::vector{fire, flash}));
}

TEST_F(RenderTest, PlacesGoFromTheWorldToTheScreenAndBack) {
    struct Case {
        Lens View;
        glm::vec3 World;
        glm::vec2 Screen;
    };
    const std::vector<Case> cases{{Lens::Perspective, {0, 1, 10}, {640, 360}},
                                  {Lens::Orthographic, {5, 1, 10}, {1000, 360}},
                                  {Lens::Orthographic, {0, 6, 3}, {640, 720}}};
    for (const auto& [view, world, screen] : cases) {
        const Handle<Camera> camera = AddCamera("Eye", [&](Camera& made) { made.View = view; });
        camera->Object().SetPosition({0, 1, 0});
        const glm::vec3 seen = camera->WorldToScreen(world);
        EXPECT_NEAR(seen.x, screen.x, 0.01f);
        EXPECT_NEAR(seen.y, screen.y, 0.01f);
        EXPECT_NEAR(seen.z, world.z, 0.01f) << "the distance ahead";
        EXPECT_LT(glm::distance(camera->ScreenToWorld(seen), world), 0.01f);
        const Ray ray = camera->RayThrough(glm::vec2(seen));
        EXPECT_LT(glm::length(glm::cross(glm::normalize(ray.Direction), glm::normalize(world - ray.Origin))),
                  0.001f);
    }
    const Handle<Camera> camera = AddCamera("Eye", [](Camera&) {});
    EXPECT_LT(camera->WorldToScreen({0, 0, -5}).z, 0) << "behind the camera";
}

TEST_F(RenderTest, ChangingAnObjectsOwnMaterialDoesNotChangeOthers) {
    const Handle<MeshRenderer> one = AddCrate({0, 0, 4}), other = AddCrate({1, 0, 4});
    EXPECT_EQ(one->Materials[0], other->Materials[0]);
    Material& own = one->OwnMaterial();
    own.Set("_Color", Color(1, 0, 0, 1));
    EXPECT_EQ(&one->OwnMaterial(), &own) << "copied once";
    EXPECT_EQ(other->Materials[0]->Get<Color>("_Color"), Color(1, 1, 1, 1));
    own.Set("_Missing", 3.f);
    EXPECT_FALSE(own.Has("_Missing"));
}

TEST_F(RenderTest, ParticlesEndAfterTheirLifeAndTheirNumberIsLimited) {
    AddCamera("Eye", [](Camera&) {});
    const Handle<SceneObject> object = CreateObject("Sparks");
    ParticleSystem& sparks = object->Add<ParticleSystem>([](ParticleSystem& each) {
        each.Burst = 8;
        each.Most = 5;
        each.Duration = 0.2f;
        each.Life = {0.35f, 0.35f};
        each.Size = {0.1f, 0.1f};
    });
    Game.RunFrame(0.1);
    EXPECT_EQ(sparks.Vertices.size(), 4u * 5u);
    EXPECT_TRUE(sparks.IsPlaying());
    for (int i = 0; i < 5; ++i) Game.RunFrame(0.1);
    EXPECT_TRUE(sparks.Vertices.empty());
    EXPECT_FALSE(sparks.IsPlaying());
    sparks.Play();
    Game.RunFrame(0.1);
    EXPECT_TRUE(sparks.IsPlaying());
}

TEST_F(RenderTest, TheSmokeOfAFastObjectHasNoGaps) {
    AddCamera("Eye", [](Camera&) {});
    const Handle<SceneObject> rocket = CreateObject("Rocket");
    const ParticleSystem& smoke = rocket->Add<ParticleSystem>([](ParticleSystem& each) {
        each.Rate = 100;
        each.Life = {5, 5};
        each.Speed = {0, 0};
    });
    for (int i = 1; i <= 3; ++i) {
        rocket->SetPosition({4.f * float(i), 0, 5});
        Game.RunFrame(0.1);
    }
    std::vector<float> places;
    for (std::size_t i = 0; i + 3 < smoke.Vertices.size(); i += 4)
        places.push_back((smoke.Vertices[i].Position.x + smoke.Vertices[i + 2].Position.x) / 2);
    std::ranges::sort(places);
    ASSERT_GT(places.size(), 25u);
    for (std::size_t i = 1; i < places.size(); ++i) EXPECT_LT(places[i] - places[i - 1], 0.5f);
}

TEST_F(RenderTest, ATrailFollowsItsObjectAndFades) {
    AddCamera("Eye", [](Camera&) {});
    const Handle<SceneObject> object = CreateObject("Bullet");
    TrailRenderer& trail = object->Add<TrailRenderer>([](TrailRenderer& each) { each.Seconds = 0.3f; });
    for (int i = 0; i < 10; ++i) {
        object->SetPosition({float(i), 0, 5});
        Game.RunFrame(0.1);
    }
    ASSERT_FALSE(trail.Points.empty());
    const Bounds box = trail.WorldBounds();
    EXPECT_GE(box.Min.x, 4.5f);
    EXPECT_NEAR(box.Max.x, 9, 0.3f);
    for (int i = 0; i < 5; ++i) Game.RunFrame(0.1);
    EXPECT_TRUE(trail.Vertices.empty());
}

TEST_F(RenderTest, ACameraThatAnEventDestroysIsNotDrawn) {
    const Handle<Camera> victim = AddCamera("Victim", [](Camera& camera) { camera.DrawOrder = 2; });
    const Handle<Camera> first = AddCamera("First", [](Camera&) {});
    Connection link = first->BeforeCull.Connect([&] { victim->Object().Destroy(); });
    EXPECT_EQ(Frame().size(), 1u);
}

}  // namespace
}  // namespace kestrova
