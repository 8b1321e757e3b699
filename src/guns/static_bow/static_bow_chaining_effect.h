#pragma once

#include "effects/beams/jagged_line.h"
#include "skills/frame/zombie_handle.h"

namespace Orvale {

class GunController;
class OBThrowByZombie;

// Lightning from an arrow to somebody whom it shocks, or to something that he has thrown. It wanders over him
// and flashes once when he dies.
class StaticBowArrowChainingEffect final : public JaggedLine {
    DESCRIBED(JaggedLine)
public:
    struct Goal {
        ZombieHandle zombie;
        engine::Ref<OBThrowByZombie> thrown;
        engine::Ref<engine::SceneObject> low, high;
    };
    void Init(GunController& source, engine::SceneObject& arrowTip, const Goal& to, float seconds);
    void Unlink();  // it fades
    bool IsLinked() const { return timer > 0; }
    const ZombieHandle& Zombie() const { return goal.zombie; }

private:
    void OnFrame() override;
    bool IsGoalDead() const;
    void Follow();
    void Zap();

    engine::Ref<engine::ParticleSystem> _zapEffect;

    engine::Ref<GunController> gun;
    engine::Ref<engine::SceneObject> tip;
    Goal goal;
    engine::Vec3 point;  // where it ends
    float timer = 0, untilNewShape = 0, despawnDelay = 0;
    float randomTime = 0;
};

}  // namespace Orvale
