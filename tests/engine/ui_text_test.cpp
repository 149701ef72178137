#include "engine/ui/text_editor.h"
#include "engine/ui/text_input.h"
#include "foundation/utf8.h"
#include "tests/engine/ui_fixture.h"

namespace kestrova {

using UiTextTest = UiTest;
using Selecting = TextEditor::Selecting;

TEST_F(UiTextTest, ShrinksALabelUntilItFitsItsBox) {
    Label& label = Make<Label>([](Label& l) {
        l.Text = "Verteidigungsministerium";
        l.Fit = TextFit::Shrink;
        l.MaxLines = 1;
        l.Size = 30;
        l.Resize({120, 40});
    });
    EXPECT_LE(label.PrintedSize().x, 120.5f);
    label.MaxLines = 0;
    label.Text = "many words that need a good number of lines to stand in";
    EXPECT_LE(label.PrintedSize().x, 120.5f);
    EXPECT_LE(label.PrintedSize().y, 45);
}

TEST_F(UiTextTest, CutsOffWithDots) {
    Label& label = Make<Label>([](Label& l) {
        l.Text = "A rather long name";
        l.Fit = TextFit::Ellipsis;
        l.MaxLines = 1;
        l.Resize({80, 30});
    });
    EXPECT_LE(label.PrintedSize().x, 80);
    EXPECT_GT(label.PrintedSize().x, 50);
}

TEST_F(UiTextTest, BeginsNoLineWithAQuestionMark) {
    Label& label = Make<Label>([](Label& l) {
        l.Text = "Et toi";
        l.Fit = TextFit::Grow;
    });
    const float room = label.PrintedSize().x;
    label.Text = "Et toi ?";
    label.Fit = TextFit::GrowDown;
    label.Resize({room + 1, 30});
    EXPECT_LT(label.PrintedSize().x, room);  // the text breaks into "Et" and "toi ?", not "Et toi" and "?"
}

TEST_F(UiTextTest, BreaksAWordThatIsWiderThanTheBox) {
    Label& label = Make<Label>([](Label& l) {
        l.Text = "See " + std::string(300, 'w') + " now";
        l.Fit = TextFit::GrowDown;
        l.Resize({200, 30});
    });
    EXPECT_LE(label.PrintedSize().x, 200.5f);
    EXPECT_GT(label.PrintedSize().x, 150);
}

TEST_F(UiTextTest, FindsLinksAndDrawsUnknownBracketsAsText) {
    Label& label = Make<Label>([](Label& l) { l.Text = "[url=help]?[/url]"; });
    Step();
    EXPECT_EQ(label.LinkAt({0, 0}), "help");
    const float plain = label.PrintedSize().x;
    label.Text = "[FF0000][b]?[/b][-]";
    EXPECT_EQ(label.PrintedSize().x, plain);
    label.Text = "[x]?";
    EXPECT_GT(label.PrintedSize().x, plain) << "no markup";
    label.Text = "[FF0000]?";
    label.HasMarkup = false;
    const float typed = label.PrintedSize().x;
    label.HasMarkup = true;
    label.Text = "[]FF0000]?";
    EXPECT_EQ(label.PrintedSize().x, typed) << "an escaped bracket is drawn as text";
    label.Text = "[b]?";
    label.HasMarkup = false;
    EXPECT_GT(label.PrintedSize().x, plain);
}

TEST_F(UiTextTest, LettersAreKerned) {
    FontAtlas& fonts = Screen.Fonts;
    EXPECT_LT(fonts.Kerning(0, U'A', U'V'), -0.01f);
    EXPECT_NEAR(fonts.Kerning(0, U'H', U'H'), 0, 0.01f);
}

TEST_F(UiTextTest, LettersMissingInAFontComeFromOtherFonts) {
    FontAtlas& fonts = Screen.Fonts;
    const char32_t nobodys = 0x10FFFF;
    for (const char32_t letter : DecodeUtf8("中あ한ก😀")) {
        EXPECT_NE(fonts.Find(0, 40, letter, 0, 0).Size, fonts.Find(0, 40, nobodys, 0, 0).Size)
            << EncodeUtf8(letter) << " is a box";
        EXPECT_NE(fonts.Advance(0, letter), fonts.Advance(0, nobodys)) << EncodeUtf8(letter);
    }
    Label& label = Make<Label>([](Label& l) { l.Text = "👍"; });
    const float width = label.PrintedSize().x;
    label.Text = "👍🏽";
    EXPECT_EQ(label.PrintedSize().x, width) << "a skin tone is no letter";
}

TEST_F(UiTextTest, ALabelIsTranslatedUntilCodeSetsItsText) {
    Screen.Translate = [](const std::string& key) { return key + "!"; };
    Label& label = Make<Label>([](Label& l) { l.Key = "Shop/Title"; });
    Step();
    EXPECT_EQ(label.Text, "Shop/Title!");
    label.Text = "Ours";
    ++Screen.Language;
    Step();
    EXPECT_EQ(label.Text, "Ours");
}

TEST(TextEditor, EditsByCharactersAndWords) {
    TextEditor editor;
    editor.SetText(U"old brave wolf");
    editor.MoveLeft(true, Selecting::Yes);
    EXPECT_EQ(editor.Selected(), U"wolf");
    editor.Insert(U"Bär\n");
    EXPECT_EQ(editor.Text(), U"old brave Bär");
    editor.MoveTo(0, Selecting::No);
    editor.EraseAhead(true);
    EXPECT_EQ(editor.Text(), U"brave Bär");
    editor.SelectWordAt(7);
    EXPECT_EQ(editor.Selected(), U"Bär");
    editor.MoveLeft(false, Selecting::No);
    EXPECT_EQ(editor.Caret(), 6u) << "to the start of what was selected";
    editor.EraseBack(false);
    editor.EraseBack(true);
    EXPECT_EQ(editor.Text(), U"Bär");
    editor.MoveTo(0, Selecting::No);
    editor.EraseBack(false);
    editor.EraseBack(true);
    EXPECT_EQ(editor.Text(), U"Bär");
}

TEST(TextEditor, TakesOnlyWhatItsLimitAndValidatorAllow) {
    TextEditor editor;
    editor.Limit = 4;
    editor.Validate = [](const std::string&, int index, char32_t c) {
        return c == U'x' ? 0 : index ? c : ToUpper(c);
    };
    editor.Insert(U"axbcdef");
    EXPECT_EQ(editor.Text(), U"Abcd");
}

TEST(Utf8, DecodesWhatItEncodedAndReplacesDamagedBytes) {
    const std::u32string text = U"aЖ€😀";
    EXPECT_EQ(DecodeUtf8(EncodeUtf8(text)), text);
    for (const char* damaged : {"\xC3", "\xE2\x82", "\xFF", "\xC0\x80", "\xED\xA0\x80"})
        EXPECT_EQ(DecodeUtf8(damaged)[0], U'\uFFFD');
    EXPECT_EQ(ToUpper(U'ж'), U'Ж');
    EXPECT_EQ(ToUpper(U'ł'), U'Ł');
}

class TextInputTest : public UiTest {
protected:
    TextInputTest() {
        const auto field = CreateObject("Field", Root);
        field->Add<Widget>([](Widget& w) { w.Resize({200, 40}); });
        field->Add<Hitbox>();
        const auto line = CreateObject("Line", field);
        line->Add<Label>([](Label& l) {
            l.Fit = TextFit::Shrink;
            l.MaxLines = 1;
            l.Resize({180, 30});
        });
        Field = field->Add<TextInput>([&](TextInput& input) {
            input.Line = line->Get<Label>();
            input.Placeholder = "Name";
        });
        Press(Key::Home);  // an earlier test may have left Control pressed
    }
    void Type(const std::string& text) {
        Input::QueueEvent({.What = InputEvent::Kind::Type, .Text = text});
        Step(0.02);
    }
    void Press(Key key, bool hasShift = false, bool hasControl = false) {
        Input::QueueEvent({.What = InputEvent::Kind::Press,
                           .Key = key,
                           .Modifiers = {.Shift = hasShift, .Control = hasControl}});
        Step(0.02);
    }
    Handle<TextInput> Field;
};

TEST_F(TextInputTest, TakesTextWhileItIsSelected) {
    std::string submitted;
    const Connection connection =
        Field->Submitted.Connect([&](const std::string& text) { submitted = text; });
    std::string keyboard;
    TextInput::ExpectText = [&](const Box* place) {
        keyboard += place ? "on " : "off ";
        if (place) EXPECT_EQ(*place, (Box{ToWindowPixels({-90, -15}), ToWindowPixels({90, 15})}));
    };
    Type("x");
    EXPECT_EQ(Field->Line->Text, "Name");
    Hand.Tap(ToWindowPixels({0, 0}));
    Type("Wölfe");
    EXPECT_EQ(Field->Line->Text, "Wölfe");
    Press(Key::Home);
    Type("5 ");
    Press(Key::Enter);
    EXPECT_EQ(submitted, "5 Wölfe");
    EXPECT_FALSE(Field->IsSelected());
    EXPECT_EQ(keyboard, "on off ");
    TextInput::ExpectText = [](const Box*) {};
}

TEST_F(TextInputTest, APhonesKeyboardKeepsClearOfAMovedFieldAndReopensAfterATap) {
    std::vector<float> heights;
    TextInput::ExpectText = [&](const Box* place) {
        if (place) heights.push_back(place->Center().y);
    };
    Hand.Tap(ToWindowPixels({0, 0}));
    Field->Object().SetPosition({0, 100, 0});
    Step();
    Hand.Tap(ToWindowPixels({0, 100}));
    const float low = ToWindowPixels({0, 0}).y, high = ToWindowPixels({0, 100}).y;
    EXPECT_EQ(heights, (std::vector{low, high, high}));
    TextInput::ExpectText = [](const Box*) {};
}

TEST_F(TextInputTest, CopiesCutsAndPastes) {
    Hand.Tap(ToWindowPixels({0, 0}));
    Type("ab");
    Press(Key::A, false, true);
    Press(Key::X, false, true);
    EXPECT_EQ(Field->Value, "");
    Press(Key::V, false, true);
    Press(Key::V, false, true);
    EXPECT_EQ(Field->Value, "abab");
}

TEST_F(TextInputTest, SelectsByDraggingAndTakesAWordWithTwoTaps) {
    Hand.Tap(ToWindowPixels({0, 0}));
    Type("one two");
    Step(1);
    Hand.Drag(ToWindowPixels({-90, 0}), ToWindowPixels({95, 0}), 0.3);
    Press(Key::Backspace);
    EXPECT_EQ(Field->Value, "");
    Type("one two");
    Step(1);
    Hand.Tap(ToWindowPixels({-85, 0}));
    Hand.Tap(ToWindowPixels({-85, 0}));
    Press(Key::Delete);
    EXPECT_EQ(Field->Value, " two");
}

TEST_F(TextInputTest, ShowsTheEndOfALongTextAndTheStartWhenItIsLeft) {
    Hand.Tap(ToWindowPixels({0, 0}));
    Type("the quick brown fox jumps over the lazy dog");
    EXPECT_TRUE(Field->Line->Text.ends_with("dog"));
    Press(Key::Home);
    EXPECT_TRUE(Field->Line->Text.starts_with("the"));
    Press(Key::End);
    Field->Select(false);
    Step(0.02);
    EXPECT_TRUE(Field->Line->Text.starts_with("the"));
}

}  // namespace kestrova
