#pragma once

#include "engine/input/input.h"
#include "engine/ui/pointer.h"
#include "engine/ui/text_editor.h"
#include "engine/ui/widgets.h"

namespace kestrova {

/// One line that the player types. A tap sets the caret, a drag selects, two taps take a word.
class TextInput : public Component, public PointerEvents {
    COMPONENT(TextInput, Component)
    FIELD(Handle<Label>, Line)
    FIELD(std::string, Placeholder)
    FIELD(int, Limit, 0)  // characters; 0: none
    std::string Value;
    /// The character to put at `index` of `before`, or 0 to refuse it.
    std::function<char32_t(const std::string& before, int index, char32_t added)> Validate;
    Event<const std::string&> Submitted;
    /// The system sends what is typed, and a phone shows its keyboard, while the player edits a field.
    static inline std::function<void(bool isEditing)> ExpectText = [](bool) {};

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
    void TakeValue();
    void GiveValue();
    void ScrollToCaret();
    float WidthBefore(std::size_t place) const;  // from the first character that is shown
    std::size_t PlaceAt(const Pointer& pointer) const;
    void ShowMarks();

    static inline Handle<TextInput> selected_;

    TextEditor editor_;
    std::size_t firstShown_ = 0;
    double caretSince_ = 0;
    double pressedAt_ = -1;
    Handle<Sprite> caret_;
    Handle<Sprite> selection_;
};

}  // namespace kestrova
