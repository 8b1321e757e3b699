#include "engine/text/format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/per_run.h"
#include "engine/math/numbers.h"
#include "engine/text/text.h"

// Each number is first turned into its shortest decimal digits, and these are rounded and written. So the
// float 0.15 is rounded like the text "0.15", not like the slightly larger binary number by which it is
// stored.
namespace engine {

namespace {

PerRun<NumberMarks> numberMarks;

// The number 0.DIGITS times ten to the power of `point`: 12.5 has the digits "125" and the point 2. Zero has
// no digits.
struct Decimal {
    bool negative = false;
    std::string digits;
    int point = 0;

    void Round(int decimals) {
        const int keep = point + decimals;  // the number of digits that stay
        if (keep >= static_cast<int>(digits.size())) return;
        const bool up = keep >= 0 && digits[keep] >= '5';
        digits.resize(std::max(keep, 0));
        // A 9 that is rounded up becomes a 0 and carries 1 to the digit before it. Zeros at the end are left
        // out.
        while (!digits.empty() && digits.back() == (up ? '9' : '0')) digits.pop_back();
        // Without digits, the number was rounded down to 0, or up to a 1 with zeros, as from 9.96 to 10.
        if (digits.empty()) {
            digits = up ? "1" : "";
            point = up ? point + 1 : 0;
        } else if (up) {
            ++digits.back();
        }
    }
};

struct NumberLayout {
    int minWhole = 1;     // digits before the point
    int minFraction = 0;  // digits after the point
    int maxFraction = 0;
    bool grouped = false;  // with marks between thousands, as the player's language has them
};

template <class Real>
Decimal ToDecimal(Real value) {
    if (value == 0) return {};
    char buffer[32];  // "1.25e-07"
    const char* end =
        std::to_chars(buffer, std::end(buffer), std::abs(value), std::chars_format::scientific).ptr;
    const char* exponent = std::find<const char*>(buffer, end, 'e') + 1;
    Decimal result{value < 0, {buffer[0]}, 0};
    if (buffer[1] == '.') result.digits.append<const char*>(buffer + 2, exponent - 1);
    std::from_chars(*exponent == '+' ? exponent + 1 : exponent, end, result.point);
    ++result.point;
    return result;
}

Decimal ToDecimal(std::uint64_t value, bool negative) {
    Decimal result{negative, std::to_string(value), 0};
    result.point = static_cast<int>(result.digits.size());
    return value == 0 ? Decimal{} : result;
}

std::string WriteNumber(Decimal number, const NumberLayout& layout) {
    const NumberMarks marks = layout.grouped ? *numberMarks : NumberMarks{};
    number.Round(layout.maxFraction);
    const int count = static_cast<int>(number.digits.size());
    const auto digit = [&](int place) { return place >= 0 && place < count ? number.digits[place] : '0'; };
    std::string text = number.negative && count > 0 ? "-" : "";
    const int whole = std::max(number.point, 0);
    for (int digitsLeft = std::max(whole, layout.minWhole); digitsLeft > 0; --digitsLeft) {
        text += digit(number.point - digitsLeft);
        const bool endsGroup = digitsLeft > 1 && digitsLeft % 3 == 1;
        if (layout.grouped && endsGroup) text += marks.thousands;
    }
    const int fraction = std::max(layout.minFraction, count - number.point);
    if (fraction > 0) text += marks.decimals;
    for (int place = 0; place < fraction; ++place) text += digit(number.point + place);
    return text;
}

// Numbers below 0.0001 are written with an exponent, as in "1.5E-05". So are large numbers that end in zeros
// and have more than `plainDigits` digits before the point.
std::string WriteShortest(const Decimal& number, int plainDigits) {
    constexpr int kSmallestPlain = -3;  // the point of 0.0001
    const int count = static_cast<int>(number.digits.size());
    const bool isPlain = number.point >= kSmallestPlain && number.point <= std::max(count, plainDigits);
    // `maxFraction` is large enough for all digits.
    if (isPlain) return WriteNumber(number, {.maxFraction = count - std::min(number.point, 0)});
    std::string text = (number.negative ? "-" : "") + number.digits.substr(0, 1);
    if (count > 1) text += '.' + number.digits.substr(1);
    const int exponent = number.point - 1;
    return text + (exponent < 0 ? "E-" : "E+") + (std::abs(exponent) < 10 ? "0" : "") +
           std::to_string(std::abs(exponent));
}

// Writes a number by a pattern such as "0.0#", which can have other text before and after the digits.
std::string WritePicture(const Decimal& number, std::string_view pattern) {
    const std::size_t begin = std::min(pattern.find_first_of("0#"), pattern.size());
    const std::size_t end = std::min(pattern.find_first_not_of("0#,.", begin), pattern.size());
    const std::string_view picture = pattern.substr(begin, end - begin);  // without the other text
    const std::size_t dot = std::min(picture.find('.'), picture.size());
    const std::string_view whole = picture.substr(0, dot), fraction = picture.substr(dot);
    NumberLayout layout;
    layout.minWhole = static_cast<int>(std::ranges::count(whole, '0'));
    layout.minFraction = static_cast<int>(std::ranges::count(fraction, '0'));
    layout.maxFraction = layout.minFraction + static_cast<int>(std::ranges::count(fraction, '#'));
    layout.grouped = whole.find(',') != whole.npos;
    return std::string(pattern.substr(0, begin)) + (picture.empty() ? "" : WriteNumber(number, layout)) +
           std::string(pattern.substr(end));
}

std::string WriteHexadecimal(std::uint64_t value, int digits, bool capitals) {
    char buffer[16];
    const auto end = std::to_chars(buffer, std::end(buffer), value, 16).ptr;
    const std::string zeros(std::max<std::ptrdiff_t>(digits - (end - buffer), 0), '0');
    return capitals ? ToUpper(zeros + std::string(buffer, end)) : zeros + std::string(buffer, end);
}

std::string WritePattern(Decimal number, std::string_view pattern) {
    const char letter = pattern[0] & ~0x20;  // turns a small letter into a capital
    const std::optional<int> given = ParseInt(pattern.substr(1));
    const bool hasOtherText = pattern.size() > 1 && !given;
    const bool isKnownLetter = std::string_view("DFNP").find(letter) != std::string_view::npos;
    if (hasOtherText || !isKnownLetter) return WritePicture(number, pattern);
    const int usualDigits = letter == 'D' ? 1 : 2;
    const int digits = std::clamp(given.value_or(usualDigits), 0, 99);
    if (letter == 'D') return WriteNumber(number, {.minWhole = std::max(digits, 1)});
    if (letter == 'P') number.point += 2;  // times 100
    const NumberLayout layout{.minFraction = digits, .maxFraction = digits, .grouped = letter != 'F'};
    return WriteNumber(std::move(number), layout) + (letter == 'P' ? "%" : "");
}

}  // namespace

void SetNumberMarks(NumberMarks marks) { numberMarks = marks; }

std::string FormatArgument::ToText(std::string_view pattern) const {
    const bool hexadecimal = !pattern.empty() && (pattern[0] == 'X' || pattern[0] == 'x');
    // `bits` are what a hexadecimal pattern shows: a negative number begins with F there, and has no minus.
    const auto writeInteger = [&](std::uint64_t magnitude, bool negative, std::uint64_t bits) {
        if (hexadecimal)
            return WriteHexadecimal(bits, ParseInt(pattern.substr(1)).value_or(1), pattern[0] == 'X');
        if (pattern.empty()) return (negative ? "-" : "") + std::to_string(magnitude);
        return WritePattern(ToDecimal(magnitude, negative), pattern);
    };
    const auto writeReal = [&](auto value, int plainDigits) -> std::string {
        if (std::isnan(value)) return "NaN";
        if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
        const Decimal number = ToDecimal(value);
        return pattern.empty() ? WriteShortest(number, plainDigits) : WritePattern(number, pattern);
    };
    switch (kind) {
        case Kind::Text:
            return std::string(text);
        case Kind::Character:
            return std::string(1, character);
        case Kind::Int32:
        case Kind::Int64: {
            const auto bits = static_cast<std::uint64_t>(integer);
            // `0 - bits` is a negative number without its minus.
            return writeInteger(integer < 0 ? 0 - bits : bits, integer < 0,
                                kind == Kind::Int32 ? static_cast<std::uint32_t>(bits) : bits);
        }
        case Kind::Unsigned:
            return writeInteger(natural, /*negative=*/false, natural);
        case Kind::Float:
            return writeReal(single, /*plainDigits=*/7);
        case Kind::Double:
            return writeReal(real, /*plainDigits=*/15);
        case Kind::Object:
            return write(object, pattern);
    }
    return {};
}

std::string FormatAll(std::string_view pattern, std::span<const FormatArgument> arguments) {
    std::string result;
    result.reserve(pattern.size() + 16);
    while (!pattern.empty()) {
        const std::size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
        result += pattern.substr(0, brace);
        pattern.remove_prefix(brace);
        if (pattern.empty()) break;
        const bool isDoubled = pattern.size() > 1 && pattern[1] == pattern[0];
        if (isDoubled) {
            result += pattern[0];
            pattern.remove_prefix(2);
            continue;
        }
        const std::size_t end = pattern.find('}');
        std::size_t index = 0;
        const char* first = pattern.data() + 1;
        if (pattern[0] == '{' && end != pattern.npos) {
            const char* last = pattern.data() + end;
            const auto number = std::from_chars(first, last, index);
            const bool isPlaceholder = number.ec == std::errc() && (number.ptr == last || *number.ptr == ':');
            if (isPlaceholder && index < arguments.size()) {
                // The argument's pattern stands behind the colon, and is empty if there is none.
                result += arguments[index].ToText({std::min(number.ptr + 1, last), last});
                pattern.remove_prefix(end + 1);
                continue;
            }
        }
        result += pattern[0];
        pattern.remove_prefix(1);
    }
    return result;
}

template <class Int>
std::optional<Int> ParseInt(std::string_view text) {
    text = Trim(text);
    const bool hasPlus = text.size() > 1 && text[0] == '+' && text[1] != '-';  // "+-5" is no number
    if (hasPlus) text.remove_prefix(1);                                        // from_chars takes no plus
    Int value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

template <class Real>
std::optional<Real> ParseReal(std::string_view text) {
    text = Trim(text);
    const bool negative = text.starts_with('-');
    if (negative || text.starts_with('+')) text.remove_prefix(1);
    const Real sign = negative ? -1 : 1;
    if (text == "Infinity") return sign * std::numeric_limits<Real>::infinity();
    if (text == "NaN") return std::numeric_limits<Real>::quiet_NaN();
    if (text.empty() || std::string_view("0123456789.").find(text[0]) == text.npos) return std::nullopt;

    const char* last = text.data() + text.size();
    Real value{};
    auto read = std::from_chars(text.data(), last, value);
    // from_chars says "out of range" for numbers that are too large for Real, but also for those that are too
    // small. Only the large ones are refused. `value` is still 0, which is right for the small ones.
    if (read.ec == std::errc::result_out_of_range) {
        long double wide{};
        read = std::from_chars(text.data(), last, wide);
        if (wide > 1) return std::nullopt;
    }
    if (read.ec != std::errc() || read.ptr != last) return std::nullopt;
    return sign * value;
}

std::optional<bool> ParseBool(std::string_view text) {
    text = Trim(text);
    if (EqualsIgnoringCase(text, "true")) return true;
    if (EqualsIgnoringCase(text, "false")) return false;
    return std::nullopt;
}

template std::optional<signed char> ParseInt(std::string_view);
template std::optional<unsigned char> ParseInt(std::string_view);
template std::optional<short> ParseInt(std::string_view);
template std::optional<unsigned short> ParseInt(std::string_view);
template std::optional<int> ParseInt(std::string_view);
template std::optional<unsigned> ParseInt(std::string_view);
template std::optional<long> ParseInt(std::string_view);
template std::optional<unsigned long> ParseInt(std::string_view);
template std::optional<long long> ParseInt(std::string_view);
template std::optional<unsigned long long> ParseInt(std::string_view);
template std::optional<float> ParseReal(std::string_view);
template std::optional<double> ParseReal(std::string_view);

}  // namespace engine
