#pragma once

#include "zombies/classic/zombie_walk.h"

namespace Orvale {

// A classic walker that goes straight for the player: it stands while it is locked, and does not strike
// through walls. Unless it is upright it keeps the box of its template, and knows no way points.
class ZombieCharger : public ZombieWalk {
    DESCRIBED(ZombieWalk)
public:
    float AGENT_HEIGHT() const override { return 0.5f; }
    float AGENT_RADIUS() const override { return 0.4f; }
    int AGENT_PRIORITY() const override { return 40; }

    void SetWayPoint(const ObjectRef& t) override;
    bool IsTargetReached(bool raycast) override;

protected:
    bool IsUpright() const override { return false; }
    AnimAppearType EntranceFor(AppearanceType appType) override;
    void UpdateIdle(float deltaTime) override;
    void UpdateMove(float deltaTime) override;
    virtual float ExtraReach() const { return alphaDistance; }

private:
    float alphaDistance = 0;
};

}  // namespace Orvale
