#include "engine/ui/text_editor.h"

#include "foundation/utf8.h"

namespace kestrova {

void TextEditor::SetText(std::u32string text) {
    text_ = std::move(text);
    caret_ = anchor_ = text_.size();
}

void TextEditor::Insert(std::u32string_view text) {
    EraseSelection();
    for (char32_t c : text) {
        if (Limit > 0 && text_.size() >= Limit) return;
        if (c < U' ') continue;  // skips line breaks and other control characters
        if (Validate) c = Validate(EncodeUtf8(text_), int(caret_), c);
        if (c == 0) continue;
        text_.insert(caret_, 1, c);
        anchor_ = ++caret_;
    }
}

void TextEditor::EraseSelection() {
    text_.erase(SelectionStart(), SelectionEnd() - SelectionStart());
    caret_ = anchor_ = SelectionStart();
}

void TextEditor::EraseBack(bool isWord) {
    if (!HasSelection()) MoveLeft(isWord, Selecting::Yes);
    EraseSelection();
}

void TextEditor::EraseAhead(bool isWord) {
    if (!HasSelection()) MoveRight(isWord, Selecting::Yes);
    EraseSelection();
}

void TextEditor::MoveTo(std::size_t place, Selecting selecting) {
    caret_ = std::min(place, text_.size());
    if (selecting == Selecting::No) anchor_ = caret_;
}

void TextEditor::MoveLeft(bool isWord, Selecting selecting) {
    if (selecting == Selecting::No && HasSelection()) return MoveTo(SelectionStart(), selecting);
    MoveTo(isWord ? WordBefore(caret_) : caret_ - (caret_ > 0), selecting);
}

void TextEditor::MoveRight(bool isWord, Selecting selecting) {
    if (selecting == Selecting::No && HasSelection()) return MoveTo(SelectionEnd(), selecting);
    MoveTo(isWord ? WordAfter(caret_) : caret_ + 1, selecting);
}

void TextEditor::SelectAll() {
    anchor_ = 0;
    caret_ = text_.size();
}

void TextEditor::SelectWordAt(std::size_t place) {
    anchor_ = caret_ = std::min(place, text_.size());
    while (anchor_ > 0 && IsLetterOrDigit(text_[anchor_ - 1])) --anchor_;
    while (caret_ < text_.size() && IsLetterOrDigit(text_[caret_])) ++caret_;
}

std::size_t TextEditor::WordBefore(std::size_t place) const {
    while (place > 0 && !IsLetterOrDigit(text_[place - 1])) --place;
    while (place > 0 && IsLetterOrDigit(text_[place - 1])) --place;
    return place;
}

std::size_t TextEditor::WordAfter(std::size_t place) const {
    while (place < text_.size() && IsLetterOrDigit(text_[place])) ++place;
    while (place < text_.size() && !IsLetterOrDigit(text_[place])) ++place;
    return place;
}

}  // namespace kestrova
