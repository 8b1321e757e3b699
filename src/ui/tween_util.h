#pragma once

#include <string>
#include <string_view>

#include "engine/core/tween.h"

namespace engine {
class TextWidget;
}

namespace Orvale {

// Texts that write themselves and numbers that count up.
struct TweenUtil {
    static engine::Tween TweenText(engine::TextWidget& label, std::string text, int charPerSec);

    // Amounts as menus show them: "1,234.56K". The format takes one as "{0}".
    static engine::Tween TweenNum(engine::TextWidget& label, int numFrom, int numTo, float seconds);
    static engine::Tween TweenNum(engine::TextWidget& label, std::string format, int numFrom, int numTo,
                                  float seconds);
};

}  // namespace Orvale
