#pragma once

#include <functional>
#include <string>

namespace kestrova {

/// Edits a line of text with a caret and a selection. Independent of the screen.
class TextEditor {
public:
    std::size_t Limit = 0;  // longest text in characters; 0: no limit
    /// Returns the character to insert at `index` of the text `before` when `added` is typed, or 0 to refuse it.
    std::function<char32_t(const std::string& before, int index, char32_t added)> Validate;

    const std::u32string& Text() const { return text_; }
    std::size_t Caret() const { return caret_; }
    std::size_t SelectionStart() const { return std::min(caret_, anchor_); }
    std::size_t SelectionEnd() const { return std::max(caret_, anchor_); }
    bool HasSelection() const { return caret_ != anchor_; }
    std::u32string Selected() const {
        return text_.substr(SelectionStart(), SelectionEnd() - SelectionStart());
    }

    void SetText(std::u32string text);      // the caret goes to its end
    void Insert(std::u32string_view text);  // replaces the selection
    void EraseBack(bool isWord);
    void EraseAhead(bool isWord);

    enum class Selecting { No, Yes };  // Yes: extends the selection to the new place
    void MoveTo(std::size_t place, Selecting selecting);
    void MoveLeft(bool isWord, Selecting selecting);
    void MoveRight(bool isWord, Selecting selecting);
    void SelectAll();
    void SelectWordAt(std::size_t place);

private:
    std::size_t WordBefore(std::size_t place) const;
    std::size_t WordAfter(std::size_t place) const;
    void EraseSelection();

    std::u32string text_;
    std::size_t caret_ = 0;
    std::size_t anchor_ = 0;  // where the selection began
};

}  // namespace kestrova
