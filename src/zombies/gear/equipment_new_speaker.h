#pragma once

#include "zombies/gear/equipment_new.h"

namespace Orvale {

class IEnemyTarget;
class ObliqueThrowing;

// A loudspeaker. The enemy calls through it, and everybody near him gets faster. Then he throws it at the
// player, who can shoot it down while it flies.
class EquipmentNew_Speaker final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
public:
    void Init(int ID, ZombieEquipmentNew& holder) override;
    bool IsNeedCall() const override { return CurState == MyState::Live; }
    void EquipmentBuffMoveSpeed() override;
    void ShowEffect(bool shown) { ActiveEffect->SetActive(shown); }  // the sound waves of the call
    void ThrowTo(engine::SceneObject& target) override;

private:
    void OnFrame() override;
    void DoDeadExtend() override;
    void EndThrow();  // stops the flight, if there is one

    engine::Ref<ObliqueThrowing> obliqueThrowing;  // enabled while the speaker flies
    engine::Ref<engine::SceneObject> ActiveEffect;
    float Radius = 5;         // metres within which others hear the call
    float MoveSpeedBuff = 2;  // a factor for the speed of those who hear it
    float Duration = 5;       // seconds for which they are faster
    // At whom the speaker was thrown. The pointer is valid while `enemyTargetObject` isn't null.
    IEnemyTarget* enemyTarget = nullptr;
    engine::Ref<engine::SceneObject> enemyTargetObject;
};

}  // namespace Orvale
