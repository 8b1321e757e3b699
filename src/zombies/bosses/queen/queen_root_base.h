#pragma once

#include "battle/level/markers.h"
#include "core/state_machine.h"
#include "engine/render/solids.h"

namespace Orvale {

class Rope;
class ZombieBase;
struct BulletHitEvent;

// The place where a queen enters a map, and the points between which she flies. Both queens use only this.
//
// The root can also protect an enemy, but no enemy of the game uses this so far. AttachZombie ties such an
// enemy to the root with a rope. As long as his armour holds, the root multiplies this armour by
// `rootArmorMul`. In return, a shot at the root does `rootArmorMul` times its damage to the enemy. At a third
// of his health the rope breaks.
class QueenRootBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Idle: tied to an enemy without armour. Charging: the enemy's armour holds. Broken: the rope has broken,
    // and nothing changes any more.
    static constexpr int STATE_IDLE = 0, STATE_CHARGING = 1, STATE_BROKEN = 2;

    void AttachZombie(ZombieBase& z);
    void OnBulletHit(const BulletHitEvent& hit);  // a bullet has hit the root

    std::vector<engine::Ref<ZombieQueenMovePoint>> movePoints;
    engine::Ref<ZombieBase> zombie;  // the enemy who is tied to the root, or null
    StateMachine sm;

private:
    using Phase = StateMachine::Phase;

    void OnSceneStart() override;
    void OnFrame() override;
    void StateIdle(StateMachine&, Phase phase);
    void StateCharging(StateMachine&, Phase phase);
    void StateBroken(StateMachine&, Phase phase);
    void MoveRopeToZombie();
    void Light(const engine::Colour& colour);  // lets the root glow
    bool HasArmour() const;

    engine::Ref<engine::Solids> part;  // the visible root
    engine::Ref<Rope> rope;
    int rootArmorMul = 10;
    float dam = 0;  // how brightly the root flashes: 1 right after a hit, and then less and less
};

}  // namespace Orvale
