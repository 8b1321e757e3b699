#pragma once

#include "zombies/classic/zombie_classic.h"

namespace Orvale {

class DRoute;

// A classic enemy who flies or crawls along one of the map's routes, and attacks from its end. `route` is the
// number of this route.
class ZombieRouteFollower : public ZombieClassic {
    DESCRIBED(ZombieClassic)
public:
    bool IsAffectedByHologram() override { return false; }
    bool FindBeacon() override;
    void CallOnMissPartChange() override;  // the enemy has lost a part of his body
    void ObstacleDown() override;          // the fence that he attacked is broken

protected:
    virtual engine::Ref<DRoute> FindRoute() const = 0;
    virtual void UpdateState(ZombieState state) = 0;  // called in each frame while he lives
    virtual void Fall() = 0;                          // called once, when he has died

    void Enter(AppearanceType appType) override;
    void OnFrame() override;
    void UpdateIdle();
    bool CanMove();  // in spite of its name, this function also makes a locked enemy idle
    void FollowRoute();
    void OnPlayerReached();     // attacks as soon as he is ready for it
    Vec3 TargetsChest() const;  // the place of the target's chest

    engine::Ref<DRoute> way;     // the route that he follows
    float routeFactor = 0;       // the enemy's place on the route, from 0 at its start to 1 at its end
    bool targetReached = false;  // whether he has come so near that he attacks the player
};

}  // namespace Orvale
