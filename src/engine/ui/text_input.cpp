#include "engine/ui/text_input.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "foundation/utf8.h"

namespace kestrova {

REGISTER_COMPONENT(TextInput)

using Selecting = TextEditor::Selecting;

constexpr double blink = 0.5;      // seconds for which the caret is visible, then invisible
constexpr double doubleTap = 0.4;  // longest time in seconds between two taps that select a word

void TextInput::Created() {
    const auto mark = [this](const char* name, const char* color) {
        return Handle<Sprite>(CreateObject(name, Line->Object())->Add<Sprite>([&](Sprite& sprite) {
            sprite.Image = "white";
            sprite.Color = Color::Named(color);
            sprite.Pivot = {0, 0.5f};
            sprite.Alpha = 0;
        }));
    };
    selection_ = mark("Selection", "blue/35");
    caret_ = mark("Caret", "amber");
    Line->HasMarkup = false;
    Line->Align.x = 0;
    Listen(Input::KeyPressed, &TextInput::Input_KeyPressed);
    Listen(Input::Typed, &TextInput::Input_Typed);
}

void TextInput::Select(bool isSelected) {
    if (isSelected) {
        selected_ = this;
        caretSince_ = GameClock().RealNow;
        reportedPlace_ = {};  // shows a phone's keyboard again if the player has closed it
    } else if (IsSelected()) {
        selected_ = {};
        ExpectText(nullptr);
        ReadFields();
        editor_.MoveTo(editor_.Text().size(), Selecting::No);
    }
}

/// Updates the editor from the public fields, which other code may have changed.
void TextInput::ReadFields() {
    editor_.Limit = std::size_t(std::max(0, Limit));
    editor_.Validate = Validate;
    if (std::u32string text = DecodeUtf8(Value); text != editor_.Text()) editor_.SetText(std::move(text));
}

void TextInput::WriteValue() {
    Value = EncodeUtf8(editor_.Text());
    caretSince_ = GameClock().RealNow;
}

void TextInput::Input_Typed(const std::string& text) {
    if (!IsSelected() || Input::Modifiers().Control) return;
    ReadFields();
    editor_.Insert(DecodeUtf8(text));
    WriteValue();
}

void TextInput::Input_KeyPressed(Key key) {
    if (!IsSelected()) return;
    ReadFields();
    const bool hasControl = Input::Modifiers().Control;
    const Selecting selecting = Input::Modifiers().Shift ? Selecting::Yes : Selecting::No;
    switch (key) {
        case Key::Left: editor_.MoveLeft(hasControl, selecting); break;
        case Key::Right: editor_.MoveRight(hasControl, selecting); break;
        case Key::Up:
        case Key::Home: editor_.MoveTo(0, selecting); break;
        case Key::Down:
        case Key::End: editor_.MoveTo(editor_.Text().size(), selecting); break;
        case Key::Backspace: editor_.EraseBack(hasControl); break;
        case Key::Delete: editor_.EraseAhead(hasControl); break;
        case Key::A:
            if (hasControl) editor_.SelectAll();
            break;
        case Key::C:
        case Key::X:
            if (!hasControl || !editor_.HasSelection()) break;
            Input::SetClipboard(EncodeUtf8(editor_.Selected()));
            if (key == Key::X) editor_.EraseBack(false);
            break;
        case Key::V:
            if (hasControl) editor_.Insert(DecodeUtf8(Input::Clipboard()));
            break;
        case Key::Enter:
            Select(false);
            Submitted.Raise(std::string(Value));
            return;
        default: return;
    }
    WriteValue();
}

void TextInput::Pressed(Pointer& pointer, bool isDown) {
    if (!isDown) return;
    ReadFields();
    Select(true);
    const double now = GameClock().RealNow;
    const std::size_t place = PlaceAt(pointer);
    if (now - std::exchange(pressedAt_, now) < doubleTap) editor_.SelectWordAt(place);
    else editor_.MoveTo(place, Input::Modifiers().Shift ? Selecting::Yes : Selecting::No);
}

void TextInput::Dragged(Pointer& pointer) {
    pointer.Capture();
    editor_.MoveTo(PlaceAt(pointer), Selecting::Yes);
    caretSince_ = GameClock().RealNow;
}

float TextInput::WidthBefore(std::size_t place) const {
    FontAtlas& fonts = Ui::Get().Fonts;
    const int font = fonts.Font(Line->Font);
    const std::u32string& text = editor_.Text();
    float width = 0;
    for (std::size_t i = firstShown_; i < std::min(place, text.size()); ++i) {
        width += fonts.Advance(font, text[i]) * Line->Size + Line->LetterSpacing;
        if (i + 1 < text.size()) width += fonts.Kerning(font, text[i], text[i + 1]) * Line->Size;
    }
    return width;
}

std::size_t TextInput::PlaceAt(const Pointer& pointer) const {
    const float x = Affine(Line->Object().World()).Inverse()(pointer.Position).x - Line->LocalBox().Min.x;
    std::size_t place = firstShown_;
    while (place < editor_.Text().size() && (WidthBefore(place) + WidthBefore(place + 1)) / 2 < x) ++place;
    return place;
}

/// Scrolls a long text so that the caret is visible.
void TextInput::ScrollToCaret() {
    firstShown_ = std::min(firstShown_, editor_.Caret());
    while (WidthBefore(editor_.Caret()) > Line->Width) ++firstShown_;
    while (firstShown_ > 0) {  // scrolls back while the end of the text still fits
        --firstShown_;
        if (WidthBefore(editor_.Text().size()) <= Line->Width) continue;
        ++firstShown_;
        break;
    }
}

void TextInput::ReportPlace() {
    const Affine toScreen(Line->Object().World());
    const Box box = Line->LocalBox();
    const Box place{Ui::Get().ToPixels(toScreen(box.Min)), Ui::Get().ToPixels(toScreen(box.Max))};
    if (std::exchange(reportedPlace_, place) != place) ExpectText(&place);
}

void TextInput::LateFrame() {
    ReadFields();
    if (IsSelected()) ScrollToCaret(), ReportPlace();
    else firstShown_ = 0;
    std::size_t end = editor_.Text().size();
    while (end > firstShown_ && WidthBefore(end) > Line->Width + 0.5f) --end;
    const bool showsPlaceholder = Value.empty() && !IsSelected();
    Line->Text =
        showsPlaceholder ? Placeholder : EncodeUtf8(editor_.Text().substr(firstShown_, end - firstShown_));
    ShowCaretAndSelection();
}

void TextInput::ShowCaretAndSelection() {
    const Box box = Line->LocalBox();
    const auto put = [&](Sprite& mark, float from, float width) {
        mark.Resize({width, Line->Size * 1.2f});
        mark.Object().SetLocalPosition({box.Min.x + from, box.Center().y, 0});
    };
    const bool isSeen = std::fmod(GameClock().RealNow - caretSince_, 2 * blink) < blink;
    caret_->Alpha = IsSelected() && isSeen ? 1.f : 0.f;
    put(*caret_, WidthBefore(editor_.Caret()), 2);
    const float from = WidthBefore(editor_.SelectionStart());
    const float to = std::min(WidthBefore(editor_.SelectionEnd()), box.Size().x);
    selection_->Alpha = IsSelected() && editor_.HasSelection() ? 1.f : 0.f;
    put(*selection_, from, std::max(0.f, to - from));
}

}  // namespace kestrova
