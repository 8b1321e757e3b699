#pragma once

#include <vector>

#include "core/paths/d_route.h"
#include "core/singleton_mono.h"

namespace Orvale {

// The base of the managers below. Each has the routes for one kind of movement in a map: all that are below
// its object, numbered from 0.
template <class T>
class RouteManager : public SingletonMono<T> {
public:
    void Init() {  // must be called before the routes are used
        routes = this->Object().template GetAllBelow<DRoute>();
        CalculateSegments();
    }
    void CalculateSegments() {  // for routes that have changed since Init
        for (const auto& route : routes) route->CalculateSegments();
    }
    // A negative number, or one beyond the last route, gives the first route. On a map without routes the
    // result is empty.
    engine::Ref<DRoute> GetRoute(int number) const {
        if (routes.empty()) return {};
        return routes[static_cast<std::size_t>(number) < routes.size() ? number : 0];
    }
    const std::vector<engine::Ref<DRoute>>& GetRoutes() const { return routes; }

private:
    std::vector<engine::Ref<DRoute>> routes;
};

// For enemies that crawl along ceilings.
class CrawlRouteManager : public RouteManager<CrawlRouteManager> {
    DESCRIBED(engine::Component)
};
// For flying enemies.
class FlyRouteManager : public RouteManager<FlyRouteManager> {
    DESCRIBED(engine::Component)
};
// For the boss "troll".
class TrollRouteManager : public RouteManager<TrollRouteManager> {
    DESCRIBED(engine::Component)
    void OnSceneStart() override { Init(); }  // BattleLoading initialises the other managers
};
// For the player. So far nothing asks for these routes.
class PlayerMoveRouteManager : public RouteManager<PlayerMoveRouteManager> {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
