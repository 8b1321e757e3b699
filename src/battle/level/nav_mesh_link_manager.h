#pragma once

#include <vector>

#include "core/manual_singleton_mono.h"
#include "engine/navigation/navigation_link.h"

namespace Orvale {

// Manages the navigation links over which enemies jump or climb: those of the map itself ("default"), and
// those that LevelBuilder makes for a mission.
class NavMeshLinkManager : public ManualSingletonMono<NavMeshLinkManager> {
    DESCRIBED(engine::Component)
public:
    using Links = std::vector<engine::Ref<engine::NavigationLink>>;

    void ActiveNavMeshLinksDefault(bool on);  // switches the links of the map on or off
    void Init(Links links);  // switches the mission's links on, and those of the last mission off
    // Switches the mission's links off and forgets them, so that DestroyNavMeshLinks no longer removes them.
    void ClearNavMeshLinks();
    void DestroyNavMeshLinks();  // removes the mission's links from the scene

private:
    void OnCreate() override;

    Links myNavMeshLinksDefault, myNavMeshLinks;
};

}  // namespace Orvale
