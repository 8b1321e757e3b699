#pragma once

#include "effects/beams/jagged_line.h"
#include "skills/frame/zombie_handle.h"

namespace Orvale {

class GunController;
class OBThrowByZombie;

// The lightning from an arrow to an enemy whom it shocks, or to a thing that an enemy has thrown. Its end
// wanders over the target, and flashes once when the target dies.
class StaticBowArrowChainingEffect final : public JaggedLine {
    DESCRIBED(JaggedLine)
public:
    struct Goal {
        ZombieHandle zombie;                         // empty for a thrown thing
        engine::Ref<OBThrowByZombie> thrown;         // null for an enemy
        engine::Ref<engine::SceneObject> low, high;  // the lightning's end wanders between these two
    };
    // The lightning stays for `seconds`, the time for which the arrow's energy still lasts.
    void Init(GunController& source, engine::SceneObject& arrowTip, const Goal& to, float seconds);
    void Unlink();  // the lightning fades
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
    engine::Vec3 point;                                    // where the lightning ends
    float timer = 0, untilNewShape = 0, despawnDelay = 0;  // seconds that are left
    float randomTime = 0;                                  // lets each lightning wander differently
};

}  // namespace Orvale
