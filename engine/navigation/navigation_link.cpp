#include "engine/navigation/navigation_link.h"

#include "engine/core/per_run.h"

namespace engine {

DESCRIBE(NavigationLink, agentType, start, end, bothWays, area)

namespace {
PerRun<std::uint64_t> linkChanges;
}

std::uint64_t NavigationLink::Changes() { return *linkChanges; }

void NavigationLink::OnEnable() { ++*linkChanges; }
void NavigationLink::OnDisable() { ++*linkChanges; }

void NavigationLink::SetType(AgentTypeId type) {
    agentType = type;
    ++*linkChanges;
}

SceneObject& NavigationLink::StartObject() const { return start ? *start : Object(); }
SceneObject& NavigationLink::EndObject() const { return end ? *end : Object(); }

void NavigationLink::SetEnds(Ref<SceneObject> from, Ref<SceneObject> to) {
    start = std::move(from);
    end = std::move(to);
    ++*linkChanges;
}

}  // namespace engine
