#pragma once

#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// Writes a text into the label of the same object, letter by letter.
class UILabelTypewriter : public Component {
    COMPONENT(UILabelTypewriter, Component)
    FIELD(int, CharsPerSecond, 40)

    Event<> FinishedTyping;

    bool IsTyping() const { return isTyping_; }
    void StartTyping(const std::string& text);
    void Finish();  // shows the rest of the text at once

    void Frame() override;

private:
    std::string text_;
    double nextChar_ = 0;     // real time of the next letter, in seconds
    std::size_t offset_ = 0;  // number of bytes that are shown
    bool isTyping_ = false;
};

}  // namespace kestrova::ui
