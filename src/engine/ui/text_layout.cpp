#include "engine/ui/text_layout.h"

#include "foundation/utf8.h"

#include <charconv>

namespace kestrova {

namespace {

constexpr float smallestSize = 8;
constexpr char32_t dots = U'…';
// No line may begin with these characters, though French and Russian have a space before them.
constexpr std::u32string_view neverFirst = U"?!:;%»—";

/// Reads a colour such as "ffc800". Empty if `tag` is none.
std::optional<std::uint32_t> ColorOf(std::string_view tag) {
    std::uint32_t color = 0;
    const auto [end, error] = std::from_chars(tag.data(), tag.data() + tag.size(), color, 16);
    if (tag.size() != 6 || error != std::errc{} || end != tag.data() + tag.size()) return {};
    return color | 0xFF000000u;
}

}  // namespace

void TextLayout::Arrange(std::string_view text, int font, int boldFont, const TextShape& shape,
                         FontAtlas& fonts) {
    ReadMarkup(text, font, boldFont, shape, fonts);
    BreakLines(shape.Size, shape);
    if (shape.Fit == TextFit::Shrink) Shrink(shape);
    const bool isLimited = shape.Fit == TextFit::GrowDown && shape.MaxLines > 0;
    if (shape.Fit == TextFit::Ellipsis || isLimited) CutOff(shape, fonts);
    Place(shape, fonts.CapHeight(font));
}

/// Reads the text and its markup: [rrggbb] … [-] for colours, [b] … [/b] and [url=x] … [/url]. [] gives an opening
/// bracket. Other brackets are normal text.
void TextLayout::ReadMarkup(std::string_view text, int font, int boldFont, const TextShape& shape,
                            FontAtlas& fonts) {
    letters_.clear();
    links_.clear();
    std::vector<std::uint32_t> colors{0};
    int link = -1;
    bool isBold = false;
    const auto takeTag = [&](std::string_view tag) {
        if (tag == "-" && colors.size() > 1) colors.pop_back();
        else if (const auto color = ColorOf(tag)) colors.push_back(*color);
        else if (tag == "b" || tag == "/b") isBold = tag == "b";
        else if (tag == "/url") link = -1;
        else if (tag.starts_with("url=")) {
            link = int(links_.size());
            links_.emplace_back(tag.substr(4));
        } else {
            return tag == "-";
        }
        return true;
    };
    while (!text.empty()) {
        const std::size_t bracket = shape.HasMarkup ? std::min(text.find('['), text.size()) : text.size();
        for (const char32_t c : DecodeUtf8(text.substr(0, bracket)))
            letters_.push_back(
                {shape.IsUpper ? ToUpper(c) : c, isBold ? boldFont : font, colors.back(), link, 0});
        text.remove_prefix(bracket);
        if (text.empty()) break;
        const std::size_t close = text.find(']');
        const bool isTag = close != text.npos && takeTag(text.substr(1, close - 1));
        if (!isTag) letters_.push_back({U'[', isBold ? boldFont : font, colors.back(), link, 0});
        text.remove_prefix(isTag || close == 1 ? close + 1 : 1);
    }
    for (std::size_t i = 0; i < letters_.size(); ++i) {
        Letter& letter = letters_[i];
        if (letter.Code == U'\n') continue;
        letter.Width = fonts.Advance(letter.Font, letter.Code);
        if (i + 1 < letters_.size() && letters_[i + 1].Font == letter.Font)
            letter.Width += fonts.Kerning(letter.Font, letter.Code, letters_[i + 1].Code);
    }
}

/// Breaks too wide lines at spaces, and sets the horizontal position of each letter in its line. With GrowDown, a word
/// that is wider than the box is broken, too: it may be a web address.
void TextLayout::BreakLines(float size, const TextShape& shape) {
    const bool isBounded = shape.Fit != TextFit::Grow && shape.MaxLines != 1;
    fontSize_ = size;
    lines_.clear();
    std::size_t start = 0, afterSpace = 0;
    float pen = 0, widthAtSpace = 0;
    const auto endLine = [&](std::size_t end, float width) {
        lines_.push_back({end, width});
        start = afterSpace = end;
        pen = 0;
    };
    for (std::size_t i = 0; i < letters_.size(); ++i) {
        Letter& letter = letters_[i];
        if (letter.Code == U'\n') {
            endLine(i + 1, pen);
            continue;
        }
        const char32_t next = i + 1 < letters_.size() ? letters_[i + 1].Code : U' ';
        if (letter.Code == U' ' && neverFirst.find(next) == neverFirst.npos) {
            afterSpace = i + 1;
            widthAtSpace = pen;
        }
        letter.Pen.x = pen;
        pen += letter.Width * size + shape.LetterSpacing;
        if (!isBounded || pen <= shape.Room.x + 0.01f) continue;
        if (afterSpace > start) endLine(afterSpace, widthAtSpace);
        else if (shape.Fit == TextFit::GrowDown && i > start) endLine(i, letter.Pen.x);
        else continue;
        i = start - 1;  // continues with the first letter of the new line
    }
    lines_.push_back({letters_.size(), pen});
    printed_ = {std::ranges::max(lines_, {}, &Line::Width).Width,
                size * (1 + float(lines_.size() - 1) * shape.LineHeight)};
}

bool TextLayout::Overflows(const TextShape& shape) const {
    const float slack = fontSize_ * 0.3f;  // the space above the capitals is empty
    return printed_.x > shape.Room.x + 0.5f || printed_.y > shape.Room.y + slack ||
           (shape.MaxLines > 0 && int(lines_.size()) > shape.MaxLines);
}

void TextLayout::Shrink(const TextShape& shape) {
    while (fontSize_ > smallestSize && Overflows(shape)) {
        float step = 0.5f;
        if (shape.MaxLines == 1 && printed_.x > shape.Room.x)  // for a single line the size can be calculated
            step = std::max(step, fontSize_ * (1 - shape.Room.x / printed_.x));
        BreakLines(std::max(fontSize_ - step, smallestSize), shape);
    }
}

void TextLayout::CutOff(const TextShape& shape, FontAtlas& fonts) {
    const std::size_t lines = shape.MaxLines > 0 ? std::size_t(shape.MaxLines) : lines_.size();
    const bool isTooLong = lines_.size() > lines;
    const Line last = lines_[std::min(lines, lines_.size()) - 1];
    if (!isTooLong && last.Width <= shape.Room.x) return;
    std::size_t keep = last.End;
    while (keep > 1) {
        const Letter& letter = letters_[keep - 1];
        const float end = letter.Pen.x + fonts.Advance(letter.Font, dots) * fontSize_;
        if (end <= shape.Room.x && letter.Code > U' ') break;
        --keep;
    }
    if (keep == 0) return;
    letters_.resize(keep);
    letters_.back().Code = dots;
    letters_.back().Width = fonts.Advance(letters_.back().Font, dots);
    BreakLines(fontSize_, shape);
}

/// Aligns the lines. Each line is as high as the font size, with the capitals in its middle, so that they look centred.
void TextLayout::Place(const TextShape& shape, float capHeight) {
    glm::vec2 box = shape.Room;
    if (shape.Fit == TextFit::Grow) box = printed_;
    if (shape.Fit == TextFit::GrowDown) box.y = printed_.y;
    float baseline = (box.y - printed_.y) * (1 - shape.Align.y) + fontSize_ * (1 + capHeight) * 0.5f;
    std::size_t i = 0;
    for (const Line& line : lines_) {
        const float shift = (box.x - line.Width) * shape.Align.x;
        for (; i < line.End; ++i) letters_[i].Pen = {letters_[i].Pen.x + shift, baseline};
        baseline += fontSize_ * shape.LineHeight;
    }
}

int TextLayout::LetterAt(glm::vec2 place) const {
    for (std::size_t i = 0; i < letters_.size(); ++i) {
        const Letter& letter = letters_[i];
        const bool isBeside = place.x >= letter.Pen.x && place.x < letter.Pen.x + letter.Width * fontSize_;
        const bool isInLine =
            place.y > letter.Pen.y - fontSize_ && place.y <= letter.Pen.y + fontSize_ * 0.25f;
        if (isBeside && isInLine) return int(i);
    }
    return -1;
}

}  // namespace kestrova
