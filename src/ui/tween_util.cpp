#include "ui/tween_util.h"

#include <cmath>

#include "engine/render/rich_text.h"
#include "engine/text/text.h"
#include "engine/ui/text_widget.h"
#include "game/helpers/numbers.h"

namespace Orvale {

namespace {

std::string WithoutTags(std::string_view text) {
    std::string letters;
    for (const engine::TextRun& run : engine::ParseTags(text, {})) letters += run.text;
    return letters;
}

// The lengths to which `text` can be cut so that each shows one letter more. A cut never lies within a tag
// such as "<color=Gold>", which would then be shown as text, nor within a letter of several bytes.
std::vector<std::size_t> EndsOfLetters(const std::string& text) {
    const std::string allLetters = WithoutTags(text);
    std::vector<std::size_t> ends = {0};
    std::size_t lettersSoFar = 0;
    for (std::size_t end = 1; end <= text.size(); ++end) {
        // In UTF-8, all bytes of a letter except the first begin with the bits 10.
        const bool cutsLetter = end < text.size() && (text[end] & 0xC0) == 0x80;
        const std::string letters = cutsLetter ? "" : WithoutTags(text.substr(0, end));
        if (letters.size() <= lettersSoFar || !allLetters.starts_with(letters)) continue;
        lettersSoFar = letters.size();
        ends.push_back(end);
    }
    return ends;
}

}  // namespace

engine::Tween TweenUtil::TweenText(engine::TextWidget& label, std::string text, int charPerSec) {
    label.SetText("");
    const float seconds =
        static_cast<float>(engine::ToCodePoints(text).size()) / static_cast<float>(charPerSec);
    return engine::Tween::Run(label, seconds, [&label, text, ends = EndsOfLetters(text)](float part) {
        const auto last = static_cast<float>(ends.size() - 1);
        label.SetText(part >= 1 ? text : text.substr(0, ends[engine::ToInt(std::round(part * last))]));
    });
}

engine::Tween TweenUtil::TweenNum(engine::TextWidget& label, int numFrom, int numTo, float seconds) {
    return TweenNum(label, "{0}", numFrom, numTo, seconds);
}

engine::Tween TweenUtil::TweenNum(engine::TextWidget& label, std::string format, int numFrom, int numTo,
                                  float seconds) {
    return engine::Tween::Run(label, seconds, [=, &label](float part) {
        const int number = engine::RoundToInt(numFrom + (static_cast<double>(numTo) - numFrom) * part);
        label.SetText(engine::Format(format, DUtil::GetStringFormatNum(number)));
    });
}

}  // namespace Orvale
