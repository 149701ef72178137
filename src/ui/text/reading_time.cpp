#include "ui/text/reading_time.h"

#include "foundation/utf8.h"

namespace kestrova::ui {

double SecondsToRead(std::string_view text) {
    constexpr double look = 0.5, letter = 0.06;
    return look + letter * double(DecodeUtf8(text).size());
}

}  // namespace kestrova::ui
