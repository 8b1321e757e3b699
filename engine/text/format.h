#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/core/enum_info.h"

// Numbers as texts and back, as the culture "en-US" writes them, whatever the system's locale is.
namespace engine {

// What texts with thousands ("N", "P", "#,##0") are written with: they are for readers, in their language.
// All other patterns keep the point, as files need it.
struct NumberMarks {
    char thousands = ',';
    char decimals = '.';
};
void SetNumberMarks(NumberMarks marks);

// What a text can show: a number, a bool, a character, a text, a described enumeration, or an object that has
// `std::string ToText(std::string_view pattern) const`. It only looks at its value: never keep one.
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
    FormatArgument(const void*) = delete;  // a pointer is no bool
    template <DescribedEnumeration Enum>
    FormatArgument(const Enum& value) : kind(Kind::Object), object(&value) {
        write = [](const void* it, std::string_view) {
            return engine::ToText(*static_cast<const Enum*>(it));
        };
    }
    template <class Object>
    requires requires(const Object& value, std::string_view pattern) { value.ToText(pattern); }
    FormatArgument(const Object& value) : kind(Kind::Object), object(&value) {
        write = [](const void* it, std::string_view pattern) {
            return static_cast<const Object*>(it)->ToText(pattern);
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
    std::string (*write)(const void* object, std::string_view pattern) = nullptr;
};

// A value as text. Without a pattern a number is written in the shortest form that reads back the same.
// Patterns: "D2" (digits), "F1" (decimals), "N0" (decimals and thousands), "P1" (per cent), "X"
// (hexadecimal), in either letter case, or a picture: "00", "0.0#", "#.##", "#,##0", with other text around
// it. Halves round away from zero on the shortest decimal form.
inline std::string ToText(const FormatArgument& value, std::string_view pattern = {}) {
    return value.ToText(pattern);
}

// Puts the arguments into "{0}", "{1:D2}" and so on; "{{" and "}}" stand for single braces. Anything else in
// braces, and a placeholder without an argument, stays as it is.
std::string FormatAll(std::string_view pattern, std::span<const FormatArgument> arguments);

template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
    const std::initializer_list<FormatArgument> all = {FormatArgument(arguments)...};
    return FormatAll(pattern, {all.begin(), all.size()});
}

// These read a whole text, spaces around it allowed. None when it is anything else, or out of the type's
// range.
template <class Int = int>
std::optional<Int> ParseInt(std::string_view text);
template <class Real = float>
std::optional<Real> ParseReal(std::string_view text);
std::optional<bool> ParseBool(std::string_view text);  // "true" or "false" in any letter case

}  // namespace engine
