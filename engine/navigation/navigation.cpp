/*
 * Reads the agent types and area names once, on first use, and answers from them every later
 * lookup of a name, index or area bit. Data holds names while the code works with indices and
 * bits, so the ReadValue and WriteValue functions translate between the two. Point and path
 * searches pick the mesh of the filter's agent type, turn the area mask into the library's filter,
 * and come back empty if there is no mesh or no ground near enough.
 */
#include "engine/navigation/navigation.h"

#include <algorithm>

#include <map>
#include "engine/data/resources.h"
#include "engine/navigation/navigation_mesh.h"

namespace engine {

DESCRIBE(AgentType, name, radius, height, step, slope)

namespace {

// The content of assets/Navigation.json. Without this file the defaults apply.
struct NavigationSettings {
    DESCRIBED_RECORD()
    std::vector<AgentType> agentTypes{{.name = "Walker"}};
    std::vector<std::string> areas{"Ground"};
    std::map<std::string, std::string> otherNames;  // further names of areas, each with the name in `areas`
};
DESCRIBE(NavigationSettings, agentTypes, areas, otherNames)

const NavigationSettings& Settings() {
    // Built on the first call and constant afterwards, so references from AgentTypes and Areas
    // stay valid. If reading throws, the next call tries again.
    static const NavigationSettings settings = [] {
        NavigationSettings read;
        const std::optional<std::string> text = Resources::Text("Navigation");
        if (text) FromJson(read, *text);
        constexpr std::size_t kMostAreas = 16;  // a polygon has 16 bits for them
        // Ground::Bake stores 1 << area in an unsigned short for each polygon. The 16th area has
        // index 15 and gives 32768, the highest bit that fits.
        if (read.areas.size() > kMostAreas) throw Error("Navigation.json: there can be 16 areas at most");
        return read;
    }();
    return settings;
}

// Gives the end of Settings().areas for an unknown name. A further name is looked up before the
// areas and replaced only once, so it must lead directly to a name in `areas`.
auto FindArea(std::string_view name) {
    const auto otherName = Settings().otherNames.find(std::string(name));
    const bool isOtherName = otherName != Settings().otherNames.end();
    return std::ranges::find(Settings().areas, isOtherName ? otherName->second : name);
}

}  // namespace

const std::vector<AgentType>& Navigation::AgentTypes() { return Settings().agentTypes; }
const std::vector<std::string>& Navigation::Areas() { return Settings().areas; }

int Navigation::AreaNamed(std::string_view name) {
    const auto found = FindArea(name);
    if (found == Areas().end()) throw Error("there is no area \"" + std::string(name) + "\"");
    return static_cast<int>(found - Areas().begin());
}

// Any int converts to an AgentTypeId, so the range is checked here, at each access, and not when
// the id is made.
const AgentType& AgentTypeId::operator*() const {
    const auto& types = Navigation::AgentTypes();
    if (number < 0 || number >= static_cast<int>(types.size()))
        throw Error("there is no agent type " + std::to_string(number));
    return types[number];
}

void ReadValue(AgentTypeId& field, const Value& value) {
    const auto& types = Navigation::AgentTypes();
    const auto found = std::ranges::find(types, value.AsText(), &AgentType::name);
    if (found == types.end()) throw Error("there is no agent type \"" + std::string(value.AsText()) + "\"");
    field.number = static_cast<int>(found - types.begin());
}
Value WriteValue(const AgentTypeId& field) { return field->name; }

AreaMask AreaMask::Named(std::string_view area) {
    const auto& areas = Navigation::Areas();
    const auto found = FindArea(area);
    // The area with index 2 gives 1u << 2, which is 4.
    return found == areas.end() ? All() : AreaMask{1u << (found - areas.begin())};
}

void ReadValue(AreaMask& field, const Value& value) {
    // A new mask has all bits set, so they are cleared before the listed areas are added. An empty
    // list leaves no area at all.
    field.bits = 0;
    for (const Value& area : value.AsList()) field.bits |= 1u << Navigation::AreaNamed(area.AsText());
}
Value WriteValue(const AreaMask& field) {
    Value::List list;
    // Only bits that have an area are written. With two areas, All() becomes a list of both names
    // and is read back as 3, not as ~0u.
    for (std::size_t i = 0; i < Navigation::Areas().size(); ++i)
        if (field.bits >> i & 1) list.push_back(Navigation::Areas()[i]);
    return list;
}

float NavigationPath::Length() const {
    float length = 0;
    for (std::size_t i = 1; i < corners.size(); ++i) length += Distance(corners[i - 1], corners[i]);
    return length;
}

std::optional<Vec3> Navigation::Nearest(Vec3 point, float within, const NavigationFilter& filter) {
    const NavigationMesh* mesh = NavigationMesh::Of(filter.agentType);
    if (!mesh) return std::nullopt;
    const auto spot = mesh->Nearest(point, within, NavigationMesh::FilterOf(filter.areas));
    // The mesh finds the spot in its own unfolded coordinates, so it is turned back into a point
    // of the world.
    return spot ? std::optional(mesh->Unfolded().ToWorld(spot.point)) : std::nullopt;
}

NavigationPath Navigation::Path(Vec3 from, Vec3 to, const NavigationFilter& filter) {
    const NavigationMesh* mesh = NavigationMesh::Of(filter.agentType);
    if (!mesh) return {};
    const dtQueryFilter areas = NavigationMesh::FilterOf(filter.areas);
    const auto start = mesh->Nearest(from, NavigationMesh::kReach, areas);
    const auto end = mesh->Nearest(to, NavigationMesh::kReach, areas);
    // Without a spot for both ends there is nothing to connect, and the default path has the
    // status None.
    if (!start || !end) return {};
    const NavigationMesh::Route route = mesh->FindRoute(start, end, areas);
    return {mesh->Corners(start.point, route), route.status};
}

}  // namespace engine
