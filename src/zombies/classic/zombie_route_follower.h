#pragma once

#include "zombies/classic/zombie_classic.h"

namespace Orvale {

class DRoute;

// A classic enemy that does not walk: it follows the route of the map whose number is `route`, and attacks
// from its end.
class ZombieRouteFollower : public ZombieClassic {
    DESCRIBED(ZombieClassic)
public:
    bool IsAffectedByHologram() override { return false; }
    bool FindBeacon() override;
    void CallOnMissPartChange() override;
    void ObstacleDown() override;

protected:
    virtual engine::Ref<DRoute> FindRoute() const = 0;
    virtual void UpdateState(ZombieState state) = 0;  // of one that lives
    virtual void Fall() = 0;                          // once, when it has died

    void Enter(AppearanceType appType) override;
    void OnFrame() override;
    void UpdateIdle();
    bool CanMove();
    void FollowRoute();
    void OnPlayerReached();
    Vec3 TargetsChest() const;

    engine::Ref<DRoute> way;
    float routeFactor = 0;  // 1 at its end
    bool targetReached = false;
};

}  // namespace Orvale
