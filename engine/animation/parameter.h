#pragma once

#include <string>
#include <string_view>

namespace engine {

// The number that stands for the name of a parameter, state or tag; the same in every run. Wherever one is
// asked for, the name itself does as well.
struct NameHash {
    int value = 0;

    constexpr NameHash() = default;
    constexpr NameHash(int value) : value(value) {}
    constexpr NameHash(std::string_view name) {
        unsigned hash = 2166136261u;
        for (const char letter : name) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
        value = static_cast<int>(hash);
    }
    constexpr NameHash(const char* name) : NameHash(std::string_view(name)) {}
    NameHash(const std::string& name) : NameHash(std::string_view(name)) {}

    constexpr bool operator==(const NameHash&) const = default;
};

enum class ParameterKind { Float, Int, Bool, Trigger };

// What code tells a controller's states, and these ask in their transitions.
struct Parameter {
    std::string name;
    NameHash hash;
    ParameterKind kind;
    double initial = 0;  // of a bool 0 or 1
};

}  // namespace engine
