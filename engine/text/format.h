#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/core/enum_info.h"

// Turns numbers into texts and back. Numbers are written as in the USA, whatever the system's locale is,
// except for the marks in texts for players (NumberMarks).
namespace engine {

// The marks that the player's language has in numbers. Only patterns with thousands ("N", "P", "#,##0") use
// them, because only players read such texts. Texts by other patterns always have a point before the
// decimals, because files need it.
struct NumberMarks {
    char thousands = ',';
    char decimals = '.';
};
void SetNumberMarks(NumberMarks marks);

// A value for ToText and Format: a number, a bool, a character, a text, a described enumeration, or an object
// that has `std::string ToText(std::string_view pattern) const`. Texts and objects are not copied, so a
// FormatArgument must not live longer than the call for which it is made.
class FormatArgument {
public:
    FormatArgument(bool value) : kind(Kind::Text), text(value ? "True" : "False") {}
    FormatArgument(char value) : kind(Kind::Character), character(value) {}
    FormatArgument(std::signed_integral auto value)
        : kind(sizeof(value) > 4 ? Kind::Int64 : Kind::Int32), integer(value) {}
    FormatArgument(std::unsigned_integral auto value) : kind(Kind::Unsigned), natural(value) {}
    FormatArgument(float value) : kind(Kind::Float), single(value) {}
    FormatArgument(double value) : kind(Kind::Double), real(value) {}
    FormatArgument(const char* value) : kind(Kind::Text), text(value) {}
    FormatArgument(std::string_view value) : kind(Kind::Text), text(value) {}
    FormatArgument(const std::string& value) : kind(Kind::Text), text(value) {}
    FormatArgument(const void*) = delete;  // else a pointer would be taken for a bool
    template <DescribedEnumeration Enum>
    FormatArgument(const Enum& value) : kind(Kind::Object), object(&value) {
        write = [](const void* untyped, std::string_view) {
            return engine::ToText(*static_cast<const Enum*>(untyped));
        };
    }
    template <class Object>
    requires requires(const Object& value, std::string_view pattern) { value.ToText(pattern); }
    FormatArgument(const Object& value) : kind(Kind::Object), object(&value) {
        write = [](const void* untyped, std::string_view pattern) {
            return static_cast<const Object*>(untyped)->ToText(pattern);
        };
    }

    std::string ToText(std::string_view pattern) const;

private:
    enum class Kind : unsigned char { Text, Character, Int32, Int64, Unsigned, Float, Double, Object };

    Kind kind;
    union {
        std::string_view text;
        char character;
        std::int64_t integer;
        std::uint64_t natural;
        float single;
        double real;
        const void* object;
    };
    std::string (*write)(const void* object, std::string_view pattern) = nullptr;  // for Kind::Object
};

// Gives a value as a text. Without a pattern, a number has the shortest form that reads back the same.
//
// A pattern is a letter, in either case, and a number:
//   "D2"  a whole number with at least two digits: 07
//   "F1"  one decimal: 1234.5
//   "N1"  one decimal, and marks between thousands: 1,234.5
//   "P1"  the same in per cent: 0.125 gives 12.5%
//   "X2"  a hexadecimal number with at least two digits: 0F
// The number can be left out: "D" and "X" then have at least one digit, and the others two decimals.
// Any other pattern shows the places of the digits, such as "00", "0.0#" or "#,##0", and can have text around
// them. A "0" always writes its digit, and a "#" only if it is needed.
//
// Halves are rounded away from zero. What counts is the number's shortest decimal form, so 0.15f with "F1" is
// "0.2".
inline std::string ToText(const FormatArgument& value, std::string_view pattern = {}) {
    return value.ToText(pattern);
}

// Replaces "{0}", "{1:D2}" and so on by the arguments. "{{" and "}}" stand for single braces. Other text in
// braces, and a placeholder without an argument, stays as it is.
std::string FormatAll(std::string_view pattern, std::span<const FormatArgument> arguments);

template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
    const std::initializer_list<FormatArgument> all = {FormatArgument(arguments)...};
    return FormatAll(pattern, {all.begin(), all.size()});
}

// These read a text that contains a single value, with or without spaces around it. The result is empty for
// any other text, and for a number that is too large for the type.
template <class Int = int>
std::optional<Int> ParseInt(std::string_view text);
template <class Real = float>
std::optional<Real> ParseReal(std::string_view text);
std::optional<bool> ParseBool(std::string_view text);  // "true" or "false" in any letter case

}  // namespace engine
