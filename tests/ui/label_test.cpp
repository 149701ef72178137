#include "foundation/utf8.h"
#include "platform/platform.h"
#include "tests/engine/ui_fixture.h"
#include "tests/temp_folder.h"
#include "ui/text/label_link_handler.h"
#include "ui/text/label_typewriter.h"

namespace kestrova::ui {
namespace {

using Labels = UiTest;

TEST_F(Labels, ATextAppearsLetterByLetter) {
    Label& label = Make<Label>();
    const Handle<UILabelTypewriter> writer = label.Object().Add<UILabelTypewriter>();
    int finished = 0;
    const Connection link = writer->FinishedTyping.Connect([&] { ++finished; });
    const std::string text = "[A6DE5A]Хо[-] the line";
    writer->StartTyping(text);
    std::string shown;
    for (int i = 0; i < 30; ++i) {
        Step(0.05);
        EXPECT_TRUE(label.Text.starts_with(shown) && text.starts_with(label.Text)) << label.Text;
        EXPECT_EQ(EncodeUtf8(DecodeUtf8(label.Text)), label.Text) << "no half letters";
        shown = label.Text;
        EXPECT_EQ(writer->IsTyping(), finished == 0);
    }
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(shown, text);
}

TEST_F(Labels, ATapOnALinkOpensIt) {
    const TempFolder folder;
    platform::Platform platform(folder.Path);
    std::string opened;
    platform.OpenLink = [&](const std::string& address) { return !(opened = address).empty(); };
    Label& label =
        Make<Label>([](Label& made) { made.Text = R"(More [url="https://news.example"]here[/url])"; });
    label.Object().Add<UILabelLinkHandler>();
    label.Object().Add<Hitbox>();
    Step();
    Hand.Tap(ToWindowPixels({-label.Width / 2 + 4, 0}));
    EXPECT_EQ(opened, "");
    Hand.Tap(ToWindowPixels({label.Width / 2 - 4, 0}));
    EXPECT_EQ(opened, "https://news.example");
}

}  // namespace
}  // namespace kestrova::ui
