#pragma once

#include <string>
#include <string_view>

#include "engine/core/tween.h"

namespace engine {
class TextWidget;
}

namespace Orvale {

// Animations for labels: texts that appear letter by letter, and numbers that count up or down.
struct TweenUtil {
    // Shows `text` letter by letter. Tags such as "<b>" are never shown, not even in part. But their
    // characters count for `charPerSec`, so a text with tags takes longer.
    static engine::Tween TweenText(engine::TextWidget& label, std::string text, int charPerSec);

    // Counts from `numFrom` to `numTo`. The numbers are written as in menus: "1,234.56K". In `format`, "{0}"
    // stands for the number.
    static engine::Tween TweenNum(engine::TextWidget& label, int numFrom, int numTo, float seconds);
    static engine::Tween TweenNum(engine::TextWidget& label, std::string format, int numFrom, int numTo,
                                  float seconds);
};

}  // namespace Orvale
