#pragma once

#include "engine/input/input.h"
#include "engine/ui/pointer.h"
#include "engine/ui/text_editor.h"
#include "engine/ui/widgets.h"

namespace kestrova {

/// A text field with one line. A tap sets the caret, a drag selects text, a double tap selects a word.
class TextInput : public Component, public PointerEvents {
    COMPONENT(TextInput, Component)
    FIELD(Handle<Label>, Line)
    FIELD(std::string, Placeholder)
    FIELD(int, Limit, 0)  // longest text in characters; 0: no limit
    std::string Value;
    /// Returns the character to insert at `index` of the text `before` when `added` is typed, or 0 to refuse it.
    std::function<char32_t(const std::string& before, int index, char32_t added)> Validate;
    Event<const std::string&> Submitted;
    /// Set by the window. Called with the line's place on the screen, in pixels, when the player begins to edit a field
    /// and when the field moves: the system must then send typed text, and a phone must show its keyboard without
    /// covering the field. Called with null when the player has finished.
    static inline std::function<void(const Box* place)> ExpectText = [](const Box*) {};

    void Select(bool isSelected);
    bool IsSelected() const { return selected_.Get() == this; }

    void Created() override;
    void LateFrame() override;
    void Disabled() override { Select(false); }
    void Pressed(Pointer& pointer, bool isDown) override;
    void Dragged(Pointer& pointer) override;

private:
    void Input_KeyPressed(Key key);
    void Input_Typed(const std::string& text);
    void ReadFields();
    void WriteValue();
    void ScrollToCaret();
    float WidthBefore(std::size_t place) const;  // width in units from the first visible character to `place`
    std::size_t PlaceAt(const Pointer& pointer) const;
    void ShowCaretAndSelection();
    void ReportPlace();

    static inline Handle<TextInput> selected_;

    TextEditor editor_;
    std::size_t firstShown_ = 0;
    double caretSince_ = 0;
    double pressedAt_ = -1;
    Box reportedPlace_;
    Handle<Sprite> caret_;
    Handle<Sprite> selection_;
};

}  // namespace kestrova
