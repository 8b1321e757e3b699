#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The names and values of an enumeration. DESCRIBED_ENUM below makes it from the text of the declaration.
class EnumInfo {
public:
    struct Member {
        std::string name;
        std::int64_t value;
    };

    EnumInfo(const char* name, std::string_view members);

    const std::string name;
    std::vector<Member> members;

    // Capital letters only matter if two names differ in nothing else. Null if there is no such name.
    const Member* Find(std::string_view name) const;
    std::string_view NameOf(std::int64_t value) const;  // empty for a value without a name
    std::int64_t Parse(std::string_view text) const;    // a name or a number; raises an error for other texts
};

template <class Enum>
concept DescribedEnumeration = requires(Enum value) {
    DescribedEnum(value);
};

// The value's name, such as "Splash". For a value without a name, its number.
template <DescribedEnumeration Enum>
std::string ToText(Enum value) {
    const auto number = static_cast<std::int64_t>(value);
    const std::string_view name = DescribedEnum(value).NameOf(number);
    return name.empty() ? std::to_string(number) : std::string(name);
}

template <DescribedEnumeration Enum>
Enum ParseEnum(std::string_view text) {
    return static_cast<Enum>(DescribedEnum(Enum{}).Parse(text));
}

// The value of an enumeration as a number, such as an index into a table.
template <class Enum>
constexpr auto Index(Enum value) {
    return static_cast<std::underlying_type_t<Enum>>(value);
}

}  // namespace engine

// Declares an enumeration whose names can be read and written. Values must be plain numbers, or be left out.
// DescribedEnum returns the EnumInfo. Only the type of its argument matters, not the value.
//     DESCRIBED_ENUM(GameState, int, None = 0, Splash = 1)
#define DESCRIBED_ENUM(NAME, TYPE, ...)                            \
    enum class NAME : TYPE { __VA_ARGS__ };                        \
    inline const ::engine::EnumInfo& DescribedEnum(NAME) {         \
        static const ::engine::EnumInfo info(#NAME, #__VA_ARGS__); \
        return info;                                               \
    }

// The same inside a class.
#define DESCRIBED_NESTED_ENUM(NAME, TYPE, ...)                     \
    enum class NAME : TYPE { __VA_ARGS__ };                        \
    friend const ::engine::EnumInfo& DescribedEnum(NAME) {         \
        static const ::engine::EnumInfo info(#NAME, #__VA_ARGS__); \
        return info;                                               \
    }

// Lets an enumeration of bit flags be combined and tested. Has is true if at least one flag of `part` is set.
#define ENUM_FLAGS(NAME)                                                                               \
    constexpr NAME operator|(NAME a, NAME b) { return NAME(::engine::Index(a) | ::engine::Index(b)); } \
    constexpr NAME operator&(NAME a, NAME b) { return NAME(::engine::Index(a) & ::engine::Index(b)); } \
    constexpr NAME operator~(NAME a) { return NAME(~::engine::Index(a)); }                             \
    constexpr NAME& operator|=(NAME& a, NAME b) { return a = a | b; }                                  \
    constexpr NAME& operator&=(NAME& a, NAME b) { return a = a & b; }                                  \
    constexpr bool Has(NAME flags, NAME part) { return (flags & part) != NAME{}; }
