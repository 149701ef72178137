#include "foundation/assets.h"
#include "platform/platform.h"
#include "tests/engine/ui_fixture.h"
#include "tests/platform/scripted_http.h"
#include "tests/temp_folder.h"
#include "ui/social/avatar_view.h"

namespace kestrova::ui {
namespace {

class Avatars : public UiTest {
protected:
    Avatars() {
        auto http = std::make_unique<platform::ScriptedHttp>();
        Http = http.get();
        ThisPlatform.Http = std::move(http);
        Portrait = PictureOf(1);
    }
    std::string PictureOf(int width) const {
        const Image image{
            .Width = width, .Height = 1, .Rgba = std::vector<std::uint8_t>(4 * std::size_t(width))};
        image.Save(Folder.Path / "picture.png");
        return ReadTextFile(Folder.Path / "picture.png");
    }
    bool ShowsSilhouette() const { return View->Avatar->Texture->Name == "Avatar"; }

    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    platform::ScriptedHttp* Http;
    std::string Portrait;
    Handle<AvatarView> View = Template{"avatar"}.Create<AvatarView>(Root);
};

TEST_F(Avatars, AreASilhouetteUntilTheyArrive) {
    View->Initialize("https://social/mara.png");
    EXPECT_TRUE(ShowsSilhouette());
    Http->Answer(200, Portrait);
    EXPECT_FALSE(ShowsSilhouette());
    View->Initialize("");
    View->Initialize("http://social/dancing.gif");
    EXPECT_FALSE(ShowsSilhouette());
    EXPECT_EQ(Http->Requests.size(), 1u);
    EXPECT_TRUE(Http->Requests[0].FollowsRedirects);
}

/// A redirect could lead to a device in the player's network.
TEST_F(Avatars, AnUnencryptedPictureFollowsNoRedirects) {
    View->Initialize("http://social/mara.png");
    EXPECT_FALSE(Http->Requests[0].FollowsRedirects);
}

TEST_F(Avatars, ALatePictureOfAnotherPlayerIsNotShown) {
    View->Initialize("http://social/mara.png");
    View->Initialize("http://social/jonas.png");
    Http->Answer(200, Portrait);  // Mara's picture
    EXPECT_TRUE(ShowsSilhouette());
    Http->Answer(200, Portrait);
    EXPECT_FALSE(ShowsSilhouette());
}

TEST_F(Avatars, AFailedPictureIsRequestedAgainWhenTheListOpensAgain) {
    View->Initialize("http://social/mara.png");
    Http->Answer(404, "Not found");
    EXPECT_TRUE(ShowsSilhouette());
    View->Object().SetActive(false);
    View->Object().SetActive(true);
    Http->Answer(200, "no picture");
    EXPECT_TRUE(ShowsSilhouette());
    EXPECT_EQ(Http->Requests.size(), 2u);
}

TEST_F(Avatars, PicturesThatTakeLongToDecodeAreNotShown) {
    const std::string largeFile = Portrait + std::string(256 << 10, ' ');
    for (const std::string& picture : {PictureOf(1025), largeFile, PictureOf(1024)}) {
        EXPECT_TRUE(ShowsSilhouette());
        View->Clear();
        View->Initialize("http://social/mara.png");
        Http->Answer(200, picture);
    }
    EXPECT_FALSE(ShowsSilhouette());
}

}  // namespace
}  // namespace kestrova::ui
