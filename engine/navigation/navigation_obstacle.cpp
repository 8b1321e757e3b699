#include "engine/navigation/navigation_obstacle.h"

#include "engine/core/per_run.h"

namespace engine {

DESCRIBE(NavigationObstacle, centre, size, carves)

namespace {
PerRun<std::uint64_t> obstacleSwitches;
}

std::uint64_t NavigationObstacle::Changes() { return *obstacleSwitches; }
void NavigationObstacle::OnEnable() { ++*obstacleSwitches; }
void NavigationObstacle::OnDisable() { ++*obstacleSwitches; }

void NavigationObstacle::SetCarves(bool next) {
    carves = next;
    ++*obstacleSwitches;
}

}  // namespace engine
