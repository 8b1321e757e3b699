#pragma once

#include "zombies/gear/equipment_new.h"

namespace Orvale {

class IEnemyTarget;
class ObliqueThrowing;

// Its call spurs on all who are near. Then it is thrown at the target, who can shoot it down.
class EquipmentNew_Speaker final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
public:
    void Init(int ID, ZombieEquipmentNew& holder) override;
    bool IsNeedCall() const override { return CurState == MyState::Live; }
    void EquipmentBuffMoveSpeed() override;
    void ShowEffect(bool shown) { ActiveEffect->SetActive(shown); }
    void ThrowTo(engine::SceneObject& target) override;

private:
    void OnFrame() override;
    void DoDeadExtend() override;
    void EndThrow();

    engine::Ref<ObliqueThrowing> obliqueThrowing;
    engine::Ref<engine::SceneObject> ActiveEffect;
    float Radius = 5, MoveSpeedBuff = 2, Duration = 5;
    IEnemyTarget* enemyTarget = nullptr;  // whom it was thrown at, as long as his object lasts
    engine::Ref<engine::SceneObject> enemyTargetObject;
};

}  // namespace Orvale
