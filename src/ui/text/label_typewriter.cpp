#include "ui/text/label_typewriter.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UILabelTypewriter)

void UILabelTypewriter::StartTyping(const std::string& text) {
    Object().Get<Label>()->Text.clear();
    text_ = text;
    offset_ = 0;
    nextChar_ = GameClock().RealNow;
    isTyping_ = true;
    if (text.empty()) Finish();
}

void UILabelTypewriter::Finish() {
    if (!std::exchange(isTyping_, false)) return;
    Object().Get<Label>()->Text = text_;
    FinishedTyping.Raise();
}

/// Returns the position after the next letter. Skips markup before it, and all bytes of its UTF-8 code.
static std::size_t NextLetter(std::string_view text, std::size_t place) {
    while (place < text.size() && text[place] == '[')
        place = std::min(text.find(']', place), text.size() - 1) + 1;
    if (place < text.size()) ++place;
    while (place < text.size() && (std::uint8_t(text[place]) & 0xC0) == 0x80) ++place;
    return place;
}

void UILabelTypewriter::Frame() {
    if (!isTyping_) return;
    if (offset_ >= text_.size()) return Finish();
    const double interval = 1.0 / CharsPerSecond, now = GameClock().RealNow, elapsed = now - nextChar_;
    if (elapsed <= interval) return;
    nextChar_ = now + interval;
    for (int i = int(elapsed / interval + 0.5); i > 0; --i) offset_ = NextLetter(text_, offset_);
    Object().Get<Label>()->Text = text_.substr(0, offset_);
}

}  // namespace kestrova::ui
