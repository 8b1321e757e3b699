#pragma once

#include "battle/level/markers.h"
#include "core/state_machine.h"
#include "engine/render/solids.h"

namespace Orvale {

class Rope;
class ZombieBase;
struct BulletHitEvent;

// Where a queen enters a map, and the points between which she flies.
//
// It is also a tether for whom AttachZombie gives it: while his armour holds, the root charges and makes it
// many times as strong, but shots at the root hurt him as much more. At a third of his health it breaks.
class QueenRootBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int STATE_IDLE = 0, STATE_CHARGING = 1, STATE_BROKEN = 2;

    void AttachZombie(ZombieBase& z);
    void OnBulletHit(const BulletHitEvent& hit);

    std::vector<engine::Ref<ZombieQueenMovePoint>> movePoints;
    engine::Ref<ZombieBase> zombie;
    StateMachine sm;

private:
    using Phase = StateMachine::Phase;

    void OnSceneStart() override;
    void OnFrame() override;
    void StateIdle(StateMachine&, Phase phase);
    void StateCharging(StateMachine&, Phase phase);
    void StateBroken(StateMachine&, Phase phase);
    void HoldZombie();
    void Light(const engine::Colour& colour);
    bool IsCharged() const;

    engine::Ref<engine::Solids> part;
    engine::Ref<Rope> rope;
    int rootArmorMul = 10;
    float dam = 0;  // 1 right after a hit
};

}  // namespace Orvale
