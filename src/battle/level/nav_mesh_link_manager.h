#pragma once

#include <vector>

#include "core/manual_singleton_mono.h"
#include "engine/navigation/navigation_link.h"

namespace Orvale {

// The links of the map itself, and those that a mission brings.
class NavMeshLinkManager : public ManualSingletonMono<NavMeshLinkManager> {
    DESCRIBED(engine::Component)
public:
    using Links = std::vector<engine::Ref<engine::NavigationLink>>;

    void ActiveNavMeshLinksDefault(bool on);
    void Init(Links links);  // in the place of the last battle's
    void ClearNavMeshLinks();
    void DestroyNavMeshLinks();

private:
    void OnCreate() override;

    Links myNavMeshLinksDefault, myNavMeshLinks;
};

}  // namespace Orvale
