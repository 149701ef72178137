#include "engine/render/material.h"
#include "engine/render/model_text.h"
#include "foundation/assets.h"
#include "foundation/engine_log.h"
#include "foundation/errors.h"
#include "foundation/random.h"
#include "tests/temp_folder.h"

#include <gmock/gmock.h>

#include <fstream>

namespace kestrova {

using glm::vec3;

std::vector<ModelTriangle> Read(const std::string& text) {
    Mesh mesh;
    return ReadModelText(text, mesh, 1);
}

/// Volume of the shape. It is only right if the surface is closed and all triangles face outwards.
float VolumeOf(const std::vector<ModelTriangle>& triangles) {
    float volume = 0;
    for (const ModelTriangle& t : triangles)
        volume += glm::dot(t.Corners[0].Place, glm::cross(t.Corners[1].Place, t.Corners[2].Place)) / 6;
    return volume;
}

TEST(ModelShapes, AreClosedAndFaceOutwards) {
    const std::tuple<const char*, float, float> shapes[] = {
        // text of the model, its volume, tolerance
        {"box 2 4 6", 48, 0.01f},
        {"box 10 10 10 bevel 1", 1000 - 12 * 0.5f * 8 - 8 * 5 / 6.f, 1},
        {"box 10 10 10 taper 0.5 0.5", 583.3f, 1},
        {"cylinder 10 10 sides 60", 3141, 15},
        {"cylinder 10 10 sides 60 top 0", 1047, 5},
        {"cylinder 10 10 sides 60 bevel 1", 3075, 10},
        {"ball 10 sides 60", 4188, 40},
        {"capsule 10 40 sides 60", 10471, 400},
        {"tube 1 sides 30 : 0 0 0  0 10 0  0 20 0", 62.8f, 1},
        {"tube 1 sides 30 : 0 0 0  10 0 0  10 10 0", 62.8f, 3},
        {"extrude front 2 : 0 0  4 0  4 4  2 1  0 4", 20, 0.01f},
        {"extrude side 2 bevel 0.2 : 0 0  0 10  10 10  10 0", 198.4f, 0.1f},
        {"extrude top 2 : 0 0  10 0  10 10  0 10", 200, 0.01f},
        {"loft sides 60\nring 0 10 0 10 10\nring 0 0 0 10 10", 3141, 15},
        {"loft sides 60\nring 0 9 0 10 10 turn 90 0 0\nring 0 8 10 10 10 turn 90 0 0", 3141, 15},
        {"lathe sides 60 : 8 0  10 0  10 2  8 2  8 0", 226, 1},
        {"lathe sides 60 : 8 0  8 2  10 2  10 0  8 0", 226, 1},
        {"mirror\nbox 2 2 2 at 10 0 0\nend", 16, 0.01f},
        {"repeat 3 at 5 0 0\nbox 1 1 1 turn 10 20 30\nend", 3, 0.01f},
    };
    for (const auto& [text, volume, tolerance] : shapes)
        EXPECT_NEAR(VolumeOf(Read(text)), volume, tolerance) << text;
}

TEST(ModelText, ABoxStandsOnItsOriginAndTurnsLikeSceneObjects) {
    const auto triangles = Read("box 2 10 2 turn 90 0 0 at 0 0 5");
    Bounds box;
    for (const auto& triangle : triangles)
        for (const auto& corner : triangle.Corners) box.Add(corner.Place);
    EXPECT_LT(glm::distance(box.Min, vec3(-1, -1, 5)), 1e-4f) << "laid forward";
    EXPECT_LT(glm::distance(box.Max, vec3(1, 1, 15)), 1e-4f);
}

TEST(ModelText, AHugeNumberIsAnErrorInsteadOfAnEndlessBuild) {
    for (const char* slip :
         {"ball 10 sides 12000000", "repeat 2000000000 at 1 0 0\nbox 1 1 1\nend", "box 100 100 100 cut 0.01",
          "box 1 1 1 scale 1e30 at 1e30 0 0 scale 1e30 cut 5", "cylinder 1 1 sides -3000000000"})
        EXPECT_THROW(Read(slip), ArgumentError) << slip;
}

TEST(ModelText, ExchangesLeftAndRightBonesInAMirror) {
    Mesh mesh;
    const auto triangles = ReadModelText(
        "bone Arm_L - -10 0 0\nbone Arm_R - 10 0 0\nmirror\nbox 1 1 1 at -10 0 0 bone Arm_L\npoint Grip at "
        "-10 0 0 "
        "bone Arm_L\nend",
        mesh, 1);
    for (const auto& triangle : triangles)
        for (const auto& corner : triangle.Corners) EXPECT_EQ(corner.Skin.First, corner.Place.x < 0 ? 0 : 1);
    EXPECT_EQ(mesh.Points[1].Bone, 1);
}

TEST(ModelText, NamesLineAndWordOfAMistake) {
    const std::pair<const char*, const char*> cases[] = {
        {"box 1 1 1\n\nbox 1 1 1 trun 1 2 3", "a text:3: unknown word 'trun'"},
        {"group bevel 1\nbox 1 1 1\nend", "a text:1: unknown word 'bevel' after 'group'"},
        {"box 1 x 1", "a text:1: 'x' is not a number"},
        {"box 1 1", "a text:1: a number is missing after '1'"},
        {"cone 1 1", "a text:1: unknown shape 'cone'"},
        {"box 1 1 1 color mauve", "a text:1: unknown colour 'mauve'"},
        {"box 1 1 1 bone Tail", "a text:1: unknown bone 'Tail'"},
        {"group at 1 1 1\nbox 1 1 1", "a text:1: 'group' without 'end'"},
        {"extrude front 1 : 0 0  4 4  4 0  0 4", "a text:1: the outline crosses itself"},
        {"loft\nring 0 0 0 1 1", "a loft needs two 'ring' lines or more"},
        {"use Base/Nothing", "There is no file models/Base/Nothing.model."},
    };
    for (const auto& [text, message] : cases) {
        try {
            Read(text);
            ADD_FAILURE() << text;
        } catch (const Error& error) { EXPECT_THAT(error.what(), testing::HasSubstr(message)) << text; }
    }
}

TEST(Mesh, BakingDarkensInnerCornersAndSharesVertices) {
    const auto mesh = BakeModelText("box 100 2 100 cut 20\nbox 20 60 20");
    const auto opennessAt = [&](vec3 centimetres) {
        float best = 1e9f, open = 0;
        for (const Mesh::Vertex& vertex : mesh->Vertices) {
            if ((vertex.Normal >> 10 & 0x3FF) != 511) continue;  // the vertex faces up
            const float distance = glm::distance(vertex.Position, centimetres * UnitsPerCentimetre);
            if (distance < best) best = distance, open = float(vertex.Color >> 24) / 255;
        }
        return open;
    };
    EXPECT_LT(opennessAt({12, 2, 12}), opennessAt({35, 2, 35}) - 0.1f) << "beside the post it is darker";
    EXPECT_LT(mesh->Vertices.size(), mesh->Indices.size());
    EXPECT_LE(mesh->Low->Indices.size(), mesh->Indices.size());
}

TEST(Mesh, ReadsWhatItSavedAndRefusesDamagedFiles) {
    const TempFolder folder;
    const auto file = folder.Path / "a.mesh";
    const auto mesh = BakeModelText("bone Root - 0 0 0\nball 5 bone Root\npoint Top at 0 10 0 bone Root");
    mesh->Save(file);
    const auto read = Mesh::Read(file);
    EXPECT_EQ(read->Indices, mesh->Indices);
    EXPECT_EQ(read->Points[0].Name, "Top");
    EXPECT_EQ(read->Box, mesh->Box);

    const std::string whole = ReadTextFile(file);
    EngineLog::SetCapture([](auto...) {});
    Random random(5);
    for (int i = 0; i < 300; ++i) {
        std::string damaged = whole.substr(0, std::size_t(random.Range(0, int(whole.size()))));
        if (!damaged.empty()) damaged[std::size_t(random.Range(0, int(damaged.size())))] ^= 0x55;
        std::ofstream(file, std::ios::binary) << damaged;
        EXPECT_FALSE(Mesh::Read(file));
    }
    EngineLog::SetCapture({});
}

class AuthoredArtTest : public testing::Test {
protected:
    AuthoredArtTest() {
        EngineLog::SetCapture([this](std::string_view message, auto...) { Log.emplace_back(message); });
    }
    ~AuthoredArtTest() override { EngineLog::SetCapture({}); }

    AssetsFolder Folder;
    std::vector<std::string> Log;
};

TEST_F(AuthoredArtTest, DamagedModelsTexturesAndMaterialsAreLoggedAndReplaced) {
    Folder.Write("models/Broken.model", "box 1 1");
    Folder.Write("textures/Broken.texture", "no picture");
    Folder.Write("materials/Broken.json", R"({"Shader": "Unlit", "_Colour": 1})");
    EXPECT_FALSE(Assets::Load<Mesh>("Broken")->Indices.empty());
    EXPECT_FALSE(Assets::Load<Texture>("Broken")->Picture.Rgba.empty());
    EXPECT_TRUE(Assets::Load<Material>("Broken")->Has("_Color"));
    EXPECT_THAT(Log, testing::ElementsAre(
                         testing::HasSubstr("Broken.model:1: a number is missing"),
                         testing::HasSubstr("Broken.texture is no picture"),
                         testing::HasSubstr("The shader has no property _Colour. At _Colour (line 1)")));
    EXPECT_THROW(Assets::Load<Mesh>("Missing"), FileNotFoundError);
    EXPECT_FALSE(Assets::Find<Material>("Missing"));
}

TEST(Material, KeepsValuesOfTheShadersPropertiesOnly) {
    Material material("Mobile/DiffuseHalfLambert");
    material.Set("_Color", Color(1, 0.5f, 0, 1));
    material.Set("_Nothing", 3.f);
    EXPECT_EQ(material.Get<Color>("_Color").g, 0.5f);
    EXPECT_EQ(material.Get<float>("_Nothing"), 0);
    material.SetTextureTransform("_MainTex", {2, 2, 0, 0});
    EXPECT_EQ(material.TextureTransform("_MainTex").x, 2);
}

TEST(Texture, DecodesPicturesAndReturnsNullForAnythingElse) {
    EXPECT_FALSE(Texture::Decode("<html>"));
    const TempFolder folder;
    const Image image{1, 2, {1, 2, 3, 255, 4, 5, 6, 255}};
    image.Save(folder.Path / "a.png");
    const auto decoded = Texture::Decode(ReadTextFile(folder.Path / "a.png"));
    EXPECT_EQ(decoded->Picture.Flipped().Rgba[0], 4);
}

}  // namespace kestrova
