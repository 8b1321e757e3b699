#include "core/string_util.h"

#include <cmath>

#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

std::string StringUtil::FormatNumber(std::int64_t value, bool shorten) {
    if (shorten && value > 999) return engine::ToText(value / 1000, "N0") + "k";
    return engine::ToText(value, "N0");
}

std::string StringUtil::FormatNumber(float value, unsigned precision) {
    const float size = std::abs(value);
    const double decimals = (size - std::trunc(size)) * std::pow(10.0, precision);
    if (precision > 0 && decimals >= 1) return engine::ToText(value, "N" + std::to_string(precision));
    return FormatNumber(value, /*shorten=*/false);
}

std::string StringUtil::FormatTimeSpan(engine::TimeSpan time, bool includeDays, bool ceilingSeconds) {
    if (ceilingSeconds) time = engine::TimeSpan::FromSeconds(std::ceil(time.TotalSeconds()));
    const std::string clock =
        engine::Format("{0:00}:{1:00}:{2:00}", time.Hours(), time.Minutes(), time.Seconds());
    return includeDays ? engine::ToText(time.Days(), "00") + ":" + clock : clock;
}

std::string StringUtil::FirstLetterToUpper(std::string_view text) {
    const std::u32string letters = engine::ToCodePoints(text);
    return engine::ToUpper(engine::ToUtf8(letters.substr(0, 1))) +
           engine::ToUtf8(letters.substr(letters.empty() ? 0 : 1));
}

}  // namespace Orvale
