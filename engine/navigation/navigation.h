#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/describe.h"

// The ground that can be walked on. `assets/Navigation.json` lists who walks and what kinds of ground there
// are; a NavigationSurface in the scene makes a mesh of it.
namespace engine {

// Those of one type share a mesh, which is made for their size.
struct AgentType {
    DESCRIBED_RECORD()
    std::string name;
    float radius = 0.35f;
    float height = 1.8f;
    float step = 0.35f;  // the highest that they take, up or down
    float slope = 45;    // the steepest, in degrees
};

// The place of a type in the list. Data says its name.
struct AgentTypeId {
    constexpr AgentTypeId(int number = 0) : number(number) {}
    constexpr operator int() const { return number; }
    const AgentType& operator*() const;  // raises an error for a number that is none
    const AgentType* operator->() const { return &**this; }

    int number;
};

void ReadValue(AgentTypeId& field, const Value& value);
Value WriteValue(const AgentTypeId& field);

// Kinds of ground. Data has a list of names.
struct AreaMask {
    std::uint32_t bits = ~0u;

    static constexpr AreaMask All() { return {}; }
    static AreaMask Named(std::string_view area);  // all areas when none has the name
    constexpr bool operator==(const AreaMask&) const = default;
};

void ReadValue(AreaMask& field, const Value& value);
Value WriteValue(const AreaMask& field);

struct NavigationFilter {
    AgentTypeId agentType;
    AreaMask areas;
};

enum class PathStatus { None, Partial, Complete };

struct NavigationPath {
    std::vector<Vec3> corners;  // with both ends
    PathStatus status = PathStatus::None;

    explicit operator bool() const { return status != PathStatus::None; }
    bool IsComplete() const { return status == PathStatus::Complete; }
    float Length() const;
};

// Questions to the meshes. There is an answer as soon as the scene has started.
class Navigation {
public:
    // The nearest point of the mesh, if it is `within` so many metres.
    static std::optional<Vec3> Nearest(Vec3 point, float within, const NavigationFilter& filter = {});

    // The shortest way between two points. Those off the mesh stand for the nearest ones on it. A partial
    // path ends as near to the goal as one can come. None when there is no mesh around a point.
    static NavigationPath Path(Vec3 from, Vec3 to, const NavigationFilter& filter = {});

    static const std::vector<AgentType>& AgentTypes();
    static const std::vector<std::string>& Areas();
    static int AreaNamed(std::string_view name);  // raises an error for an unknown name
};

}  // namespace engine
