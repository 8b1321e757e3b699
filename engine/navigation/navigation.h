#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/describe.h"

// The parts of navigation:
//   - `assets/Navigation.json` lists the types of agents, and the areas, which are kinds of ground ("Water").
//   - A NavigationSurface makes a mesh of the ground on which one type of agent can walk.
//   - A NavigationAgent walks on this mesh.
//   - The class Navigation below finds points and paths on the mesh.
namespace engine {

// Agents of one type share a mesh. It contains only places where an agent of this size fits.
struct AgentType {
    DESCRIBED_RECORD()
    std::string name;
    float radius = 0.35f;  // metres, as are height and step
    float height = 1.8f;
    float step = 0.35f;  // the highest step that the agents take, up or down
    float slope = 45;    // the steepest ground on which they walk, in degrees
};

// The index of a type in Navigation::AgentTypes. Data contains the type's name instead.
struct AgentTypeId {
    constexpr AgentTypeId(int number = 0) : number(number) {}
    constexpr operator int() const { return number; }
    const AgentType& operator*() const;  // raises an error if there is no type of this number
    const AgentType* operator->() const { return &**this; }

    int number;
};

void ReadValue(AgentTypeId& field, const Value& value);
Value WriteValue(const AgentTypeId& field);

// A set of areas, with a bit for each index in Navigation::Areas. Data contains a list of their names.
struct AreaMask {
    std::uint32_t bits = ~0u;

    static constexpr AreaMask All() { return {}; }
    // The set with this area alone. An unknown name gives all areas: a search is then not limited.
    static AreaMask Named(std::string_view area);
    constexpr bool operator==(const AreaMask&) const = default;
};

void ReadValue(AreaMask& field, const Value& value);
Value WriteValue(const AreaMask& field);

// The agents for which a point or a path is searched, and the areas in which it may lie. By default these are
// the first type of agents and all areas.
struct NavigationFilter {
    AgentTypeId agentType;
    AreaMask areas;
};

enum class PathStatus { None, Partial, Complete };

struct NavigationPath {
    std::vector<Vec3> corners;  // from the start to the end, both included
    PathStatus status = PathStatus::None;

    explicit operator bool() const { return status != PathStatus::None; }
    bool IsComplete() const { return status == PathStatus::Complete; }
    float Length() const;
};

// Finds points and paths on the meshes, as soon as the scene has started.
class Navigation {
public:
    // The point of the mesh that is nearest to `point`. No value if it is more than `within` metres away.
    static std::optional<Vec3> Nearest(Vec3 point, float within, const NavigationFilter& filter = {});

    // The shortest path between two points. If a point is not on the mesh, the nearest point of the mesh is
    // taken instead. If the goal can't be reached, the path is partial, and ends as near to the goal as
    // possible. The status is None if there is no mesh within 5 metres of one of the points.
    static NavigationPath Path(Vec3 from, Vec3 to, const NavigationFilter& filter = {});

    static const std::vector<AgentType>& AgentTypes();
    static const std::vector<std::string>& Areas();  // the names of the areas
    static int AreaNamed(std::string_view name);     // raises an error for an unknown name
};

}  // namespace engine
