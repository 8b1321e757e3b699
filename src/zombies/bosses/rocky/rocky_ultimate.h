#pragma once

#include "core/util/geometry.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class IEnemyTarget;
class ZombieBase;

// The wave that One-Eyed Rocky sends along the ground with his ultimate, the blow that takes half of the
// player's health. When the wave arrives, it always hurts its target, even if the player has moved.
class RockyUltimate : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Starts a wave that runs from `beginPos` to `endPos`. If `player` is null, there is no wave.
    void Init(IEnemyTarget* player, ZombieBase& owner, double dmg, engine::Vec3 beginPos,
              engine::Vec3 endPos);

private:
    void OnDisable() override { _impact->SetLocalPosition({}); }  // ready for the next wave
    void DoMoveImpact(const DUtil::Points& path);
    void DoDmg();

    engine::Ref<engine::SceneObject> _impact;  // the effect that runs along the ground
    float moveImpactDur = 1;                   // seconds from the start to the target

    IEnemyTarget* _target = nullptr;
    // Becomes null when the target is destroyed. Then `_target` must not be used any more.
    engine::Ref<engine::SceneObject> targetObject;
    engine::Ref<ZombieBase> _owner;
    double damage = 0;
};

}  // namespace Orvale
