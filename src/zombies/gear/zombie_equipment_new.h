#pragma once

#include "zombies/zombie_normal_new.h"

namespace Orvale {

class EquipmentNew;

class EquipmentNew;

// All that one of the newer enemies carries. There is no such gear yet, so it is always empty.
class ZombieEquipmentNew : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(ZombieNormalNew& wearer) { zombieNormalNew = wearer; }
    EquipmentState GetOverrideEquipmentState() const { return EquipmentState::None; }
    engine::Ref<EquipmentNew> GetEquipmentNew(EquipmentTypeNew) const { return {}; }
    bool Equipped(EquipmentTypeNew) const { return false; }
    bool CanParasitic() const { return true; }

    // ---- What it adds, and what it asks of the wearer's animator
    float GetMoveSpeedBonus() const { return 0; }
    float GetAttackSpeedBonus() const { return 0; }
    double GetAttackDamageBonus() const { return 0; }
    bool IsNeedAiming() const { return false; }
    bool IsNeedDrink() const { return false; }
    bool IsAttackLoop() const { return false; }
    bool IsNeedCall() const { return false; }
    bool GetRunningInactiveHit() const { return false; }

    // ---- Passed on to the things
    void BehitSkill(double /*damage*/, bool /*powerFirstBullet*/) {}
    void ForcedBehitItemLeftKnife(double /*damage*/) {}
    void ForcedBehitItemRightKnife(double /*damage*/) {}
    void UpdateAttack(float /*normalizedTime*/) {}
    void AttackDone(engine::SceneObject& /*aim*/) {}
    void BeginAttackLoop() {}
    void EndAttackLoop() {}
    void ThrowEquipment(EquipmentTypeNew, engine::SceneObject& /*target*/) {}
    void EquipmentBuffMoveSpeed(EquipmentTypeNew) {}
    void ForcedDropItemLeftHand() {}
    void ForcedDropItemRightHand() {}
    void ForcedDropItems() {}
    void ForcedDestroy() {}

    engine::Ref<ZombieNormalNew> zombieNormalNew;  // the wearer
    std::map<EquipmentTypeNew, engine::Ref<EquipmentNew>> dicCurEquipmentNew;

    float GetAttackRangeBonus() const { return 0; }  // there are no weapons yet
};

}  // namespace Orvale
