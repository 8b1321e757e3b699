#pragma once

#include "zombies/classic/zombie_walk.h"

namespace Orvale {

// A classic walker who goes straight to the player. He doesn't strike through walls, and stands still while
// something locks him (`beLocked`). Most such enemies aren't upright: they don't follow way points, have no
// clip for their entrance, and always keep the collider of their template.
class ZombieCharger : public ZombieWalk {
    DESCRIBED(ZombieWalk)
public:
    float AGENT_HEIGHT() const override { return 0.5f; }
    float AGENT_RADIUS() const override { return 0.4f; }
    int AGENT_PRIORITY() const override { return 40; }

    void SetWayPoint(const ObjectRef& t) override;
    bool IsTargetReached(bool) override;  // the argument is ignored: he always looks for walls

protected:
    bool IsUpright() const override { return false; }
    AnimAppearType EntranceFor(AppearanceType appType) override;
    void UpdateIdle(float deltaTime) override;
    void UpdateMove(float deltaTime) override;
    virtual float ExtraReach() const { return alphaDistance; }

private:
    float alphaDistance = 0;  // metres that are added to the enemy's attack range; from his template
};

}  // namespace Orvale
