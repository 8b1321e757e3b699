#pragma once

#include <vector>

#include "core/paths/d_route.h"
#include "core/singleton_mono.h"

namespace Orvale {

// The routes below an object of the map, numbered from 0.
template <class T>
class RouteManager : public SingletonMono<T> {
public:
    void Init() {
        routes = this->Object().template GetAllBelow<DRoute>();
        CalculateSegments();
    }
    void CalculateSegments() {
        for (const auto& route : routes) route->CalculateSegments();
    }
    // The first for a number beyond the last; absent on a map without routes.
    engine::Ref<DRoute> GetRoute(int number) const {
        if (routes.empty()) return {};
        return routes[static_cast<std::size_t>(number) < routes.size() ? number : 0];
    }
    const std::vector<engine::Ref<DRoute>>& GetRoutes() const { return routes; }

private:
    std::vector<engine::Ref<DRoute>> routes;
};

class CrawlRouteManager : public RouteManager<CrawlRouteManager> {
    DESCRIBED(engine::Component)
};
class FlyRouteManager : public RouteManager<FlyRouteManager> {
    DESCRIBED(engine::Component)
};
class TrollRouteManager : public RouteManager<TrollRouteManager> {
    DESCRIBED(engine::Component)
    void OnSceneStart() override { Init(); }  // the others are initialised by the load
};
class PlayerMoveRouteManager : public RouteManager<PlayerMoveRouteManager> {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
