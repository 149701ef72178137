#pragma once

#include "engine/ui/fonts.h"
#include "foundation/enum.h"

namespace kestrova {

/// How a text is fitted into its rectangle: the letters become smaller, the end is cut off, or the rectangle grows.
ENUM(TextFit, Shrink, Ellipsis, GrowDown, Grow)

/// All settings on which the layout of a text depends.
struct TextShape {
    float Size = 20;
    glm::vec2 Room{0};
    float LineHeight = 1.15f;
    float LetterSpacing = 0;
    glm::vec2 Align{0.5f};
    TextFit Fit = TextFit::Grow;
    int MaxLines = 0;
    bool IsUpper = false;
    bool HasMarkup = true;

    bool operator==(const TextShape&) const = default;
};

/// Calculates the position of each letter of a text, in units from the top left of its box, with y downwards.
class TextLayout {
public:
    struct Letter {
        char32_t Code;
        int Font;
        std::uint32_t Color;  // 0xFFrrggbb, or 0 for the label's own
        int Link;             // index of its link; -1: none
        float Width;          // at font size 1, with the kerning to the next letter
        glm::vec2 Pen{0};     // left end of the letter on the baseline
    };

    void Arrange(std::string_view text, int font, int boldFont, const TextShape& shape, FontAtlas& fonts);

    const std::vector<Letter>& Letters() const { return letters_; }
    float FontSize() const { return fontSize_; }  // the font size at which the text fits
    glm::vec2 PrintedSize() const { return printed_; }
    int LetterAt(glm::vec2 place) const;  // index of the letter there; -1: none
    const std::string& Link(int index) const { return links_[std::size_t(index)]; }

private:
    struct Line {
        std::size_t End;  // index after its last letter
        float Width;
    };
    void ReadMarkup(std::string_view text, int font, int boldFont, const TextShape& shape, FontAtlas& fonts);
    void BreakLines(float size, const TextShape& shape);
    bool Overflows(const TextShape& shape) const;
    void Shrink(const TextShape& shape);
    void CutOff(const TextShape& shape, FontAtlas& fonts);
    void Place(const TextShape& shape, float capHeight);

    std::vector<Letter> letters_;
    std::vector<std::string> links_;
    std::vector<Line> lines_;
    float fontSize_ = 0;
    glm::vec2 printed_{0};
};

}  // namespace kestrova
