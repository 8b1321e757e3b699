#include "engine/text/format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/per_run.h"
#include "engine/math/numbers.h"
#include "engine/text/text.h"

// Every number becomes its shortest decimal digits first; rounding and all patterns work on those. So a
// float 0.15 rounds like the text "0.15", not like the slightly larger binary number that stands for it.
namespace engine {

namespace {

PerRun<NumberMarks> numberMarks;

// 0.DIGITS times ten to the power of `point`; zero has no digits.
struct Decimal {
    bool negative = false;
    std::string digits;
    int point = 0;

    void Round(int places) {
        const int keep = point + places;
        if (keep >= static_cast<int>(digits.size())) return;
        const bool up = keep >= 0 && digits[keep] >= '5';
        digits.resize(std::max(keep, 0));
        while (!digits.empty() && digits.back() == (up ? '9' : '0')) digits.pop_back();
        if (digits.empty()) {
            digits = up ? "1" : "";
            point = up ? point + 1 : 0;
        } else if (up) {
            ++digits.back();
        }
    }
};

struct NumberLayout {
    int minWhole = 1;
    int minFraction = 0;
    int maxFraction = 0;
    bool grouped = false;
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
    result.Round(0);
    return value == 0 ? Decimal{} : result;
}

std::string WriteNumber(Decimal number, const NumberLayout& layout) {
    const NumberMarks marks = layout.grouped ? *numberMarks : NumberMarks{};
    number.Round(layout.maxFraction);
    const int count = static_cast<int>(number.digits.size());
    const auto digit = [&](int place) { return place >= 0 && place < count ? number.digits[place] : '0'; };
    std::string text = number.negative && count > 0 ? "-" : "";
    const int whole = std::max(number.point, 0);
    for (int left = std::max(whole, layout.minWhole); left > 0; --left) {
        text += digit(number.point - left);
        if (layout.grouped && left > 1 && left % 3 == 1) text += marks.thousands;
    }
    const int fraction = std::max(layout.minFraction, count - number.point);
    if (fraction > 0) text += marks.decimals;
    for (int place = 0; place < fraction; ++place) text += digit(number.point + place);
    return text;
}

// `plain` is the count of digits up to which a number needs no exponent.
std::string WriteShortest(const Decimal& number, int plain) {
    const int count = static_cast<int>(number.digits.size());
    if (number.point >= -3 && number.point <= std::max(count, plain))
        return WriteNumber(number, {.maxFraction = count - std::min(number.point, 0)});
    std::string text = (number.negative ? "-" : "") + number.digits.substr(0, 1);
    if (count > 1) text += '.' + number.digits.substr(1);
    const int exponent = number.point - 1;
    return text + (exponent < 0 ? "E-" : "E+") + (std::abs(exponent) < 10 ? "0" : "") +
           std::to_string(std::abs(exponent));
}

// "0.0#" and the like, with other text before and after it.
std::string WritePicture(const Decimal& number, std::string_view pattern) {
    const std::size_t begin = std::min(pattern.find_first_of("0#"), pattern.size());
    const std::size_t end = std::min(pattern.find_first_not_of("0#,.", begin), pattern.size());
    const std::string_view picture = pattern.substr(begin, end - begin);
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
    const std::string text(std::max<std::ptrdiff_t>(digits - (end - buffer), 0), '0');
    return capitals ? ToUpper(text + std::string(buffer, end)) : text + std::string(buffer, end);
}

std::string WritePattern(Decimal number, std::string_view pattern) {
    const char letter = pattern[0] & ~0x20;  // a capital
    const std::optional<int> given = ParseInt(pattern.substr(1));
    if ((pattern.size() > 1 && !given) || std::string_view("DFNP").find(letter) == std::string_view::npos)
        return WritePicture(number, pattern);
    const int size = std::clamp(given.value_or(letter == 'D' ? 1 : 2), 0, 99);
    if (letter == 'D') return WriteNumber(number, {.minWhole = std::max(size, 1)});
    if (letter == 'P') number.point += 2;
    const NumberLayout layout{1, size, size, letter != 'F'};
    return WriteNumber(std::move(number), layout) + (letter == 'P' ? "%" : "");
}

}  // namespace

void SetNumberMarks(NumberMarks marks) { numberMarks = marks; }

std::string FormatArgument::ToText(std::string_view pattern) const {
    const bool hexadecimal = !pattern.empty() && (pattern[0] == 'X' || pattern[0] == 'x');
    const auto writeInteger = [&](std::uint64_t size, bool negative, std::uint64_t bits) {
        if (hexadecimal)
            return WriteHexadecimal(bits, ParseInt(pattern.substr(1)).value_or(1), pattern[0] == 'X');
        if (pattern.empty()) return (negative ? "-" : "") + std::to_string(size);
        return WritePattern(ToDecimal(size, negative), pattern);
    };
    const auto writeReal = [&](auto value, int plain) -> std::string {
        if (std::isnan(value)) return "NaN";
        if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
        const Decimal number = ToDecimal(value);
        return pattern.empty() ? WriteShortest(number, plain) : WritePattern(number, pattern);
    };
    switch (kind) {
        case Kind::Text:
            return std::string(text);
        case Kind::Character:
            return std::string(1, character);
        case Kind::Int32:
        case Kind::Int64: {
            const auto bits = static_cast<std::uint64_t>(integer);
            return writeInteger(integer < 0 ? 0 - bits : bits, integer < 0,
                                kind == Kind::Int32 ? static_cast<std::uint32_t>(bits) : bits);
        }
        case Kind::Unsigned:
            return writeInteger(natural, false, natural);
        case Kind::Float:
            return writeReal(single, 7);
        case Kind::Double:
            return writeReal(real, 15);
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
        if (pattern.size() > 1 && pattern[1] == pattern[0]) {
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
            const bool whole = number.ec == std::errc() && (number.ptr == last || *number.ptr == ':');
            if (whole && index < arguments.size()) {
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
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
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
    if (read.ec == std::errc::result_out_of_range) {  // too large, or so small that it is zero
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
