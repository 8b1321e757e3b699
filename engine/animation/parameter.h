#pragma once

#include <string>
#include <string_view>

namespace engine {

// A number in place of the name of a parameter, state or tag, because numbers are compared more quickly. The
// number is the same in every run. A function that takes a NameHash can also be called with the name itself.
struct NameHash {
    int value = 0;

    constexpr NameHash() = default;
    constexpr NameHash(int value) : value(value) {}
    constexpr NameHash(std::string_view name) {
        unsigned hash = 2166136261u;  // the FNV-1a hash, with its usual constants
        for (const char letter : name) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
        value = static_cast<int>(hash);
    }
    constexpr NameHash(const char* name) : NameHash(std::string_view(name)) {}
    NameHash(const std::string& name) : NameHash(std::string_view(name)) {}

    constexpr bool operator==(const NameHash&) const = default;
};

// A trigger is a bool that becomes false by itself as soon as it has caused a transition.
enum class ParameterKind { Float, Int, Bool, Trigger };

// A value that code sets in an animator, such as IsDead. The controller's transitions depend on it.
struct Parameter {
    std::string name;
    NameHash hash;
    ParameterKind kind;
    double initial = 0;  // for a bool: 0 or 1
};

}  // namespace engine
