#pragma once

#include "core/util/geometry.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class IEnemyTarget;
class ZombieBase;

// The wave that Rocky's last blow sends along the ground. It strikes whom it was meant for, wherever he
// stands then.
class RockyUltimate : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(IEnemyTarget* player, ZombieBase& owner, double dmg, engine::Vec3 beginPos,
              engine::Vec3 endPos);

private:
    void OnDisable() override { _impact->SetLocalPosition({}); }
    void DoMoveImpact(const DUtil::Points& path);
    void DoDmg();

    engine::Ref<engine::SceneObject> _impact;
    float moveImpactDur = 1;

    IEnemyTarget* _target = nullptr;
    engine::Ref<engine::SceneObject> targetObject;  // the target may be destroyed
    engine::Ref<ZombieBase> _owner;
    double damage = 0;
};

}  // namespace Orvale
