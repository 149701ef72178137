#pragma once

#include "engine/ui/fonts.h"
#include "foundation/enum.h"

namespace kestrova {

/// How a text and its rectangle get along: the letters become smaller, the end is cut, or the rectangle grows.
ENUM(TextFit, Shrink, Ellipsis, GrowDown, Grow)

/// All numbers on which an arrangement depends.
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

/// Where each letter of a text stands. Units from the top left of its box, y down.
class TextLayout {
public:
    struct Letter {
        char32_t Code;
        int Font;
        std::uint32_t Color;  // 0xFFrrggbb, or 0 for the label's own
        int Link;             // -1: none
        float Width;          // for size 1, with the kerning to the next one
        glm::vec2 Pen{0};     // on the baseline
    };

    void Arrange(std::string_view text, int font, int boldFont, const TextShape& shape, FontAtlas& fonts);

    const std::vector<Letter>& Letters() const { return letters_; }
    float FontSize() const { return fontSize_; }  // as it was made to fit
    glm::vec2 PrintedSize() const { return printed_; }
    int LetterAt(glm::vec2 place) const;  // -1: none
    const std::string& Link(int index) const { return links_[std::size_t(index)]; }

private:
    struct Line {
        std::size_t End;  // behind its last letter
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
