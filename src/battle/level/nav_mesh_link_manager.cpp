#include "battle/level/nav_mesh_link_manager.h"

namespace Orvale {

DESCRIBE(NavMeshLinkManager)

void NavMeshLinkManager::OnCreate() {
    ManualSingletonMono::OnCreate();
    myNavMeshLinksDefault = Object().GetAllBelow<engine::NavigationLink>(/*withInactive=*/true);
}

void NavMeshLinkManager::ActiveNavMeshLinksDefault(bool on) {
    for (const auto& link : myNavMeshLinksDefault) link->SetEnabled(on);
}

void NavMeshLinkManager::Init(Links links) {
    ClearNavMeshLinks();
    myNavMeshLinks = std::move(links);
    for (const auto& link : myNavMeshLinks) link->Object().SetActive(true);
}

// The links stay in the scene, switched off.
void NavMeshLinkManager::ClearNavMeshLinks() {
    for (const auto& link : std::exchange(myNavMeshLinks, {}))
        if (link) link->SetEnabled(false);
}

void NavMeshLinkManager::DestroyNavMeshLinks() {
    for (const auto& link : std::exchange(myNavMeshLinks, {}))
        if (link) link->Object().Destroy();
}

}  // namespace Orvale
