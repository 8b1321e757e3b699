#pragma once

#include <initializer_list>
#include <optional>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/scene/component.h"
#include "terms/equipment_type_new.h"
#include "zombies/gear/equipment_state.h"

namespace engine {
class Solids;
}

namespace Orvale {

class EquipmentNew;
class ZombieNormalNew;

// A part of the body that is hidden while gear of that type covers it.
struct EquipmentReplaceMesh {
    DESCRIBED_RECORD()
    EquipmentTypeNew equipmentTypeNew = EquipmentTypeNew::Hat_01;
    engine::Ref<engine::Solids> skinnedMeshRenderer;
};

// All that one of the newer enemies carries. A thing is made for the first row that lists it, and kept.
class ZombieEquipmentNew : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static std::string_view BoneOf(EquipmentTypeNew type);

    void Init(ZombieNormalNew& wearer);  // with the gear of its row, and no other
    void ShowReplacedMeshes(std::optional<EquipmentTypeNew> but);
    bool HasReplaceMesh(EquipmentTypeNew type) const;
    EquipmentState GetOverrideEquipmentState() const;
    engine::Ref<EquipmentNew> GetEquipmentNew(EquipmentTypeNew type) const;  // a live one if there is one
    bool Equipped(EquipmentTypeNew type) const;
    bool CanParasitic() const;  // its head is bare

    // ---- What it adds, and what it asks of the wearer's animator
    float GetAttackRangeBonus() const;
    float GetMoveSpeedBonus() const;
    float GetAttackSpeedBonus() const;
    double GetAttackDamageBonus() const;
    bool IsNeedAiming() const;
    bool IsNeedDrink() const;
    bool IsAttackLoop() const;
    bool IsNeedCall() const;
    bool GetRunningInactiveHit() const;

    // ---- Passed on to the things
    void BehitSkill(double damage, bool powerFirstBullet);
    void ForcedBehitItemLeftKnife(double damage);
    void ForcedBehitItemRightKnife(double damage);
    void UpdateAttack(float normalizedTime);
    void AttackDone(engine::SceneObject& aim);
    void BeginAttackLoop();
    void EndAttackLoop();
    void BeginEffectDrink();
    void EndEffectDrink();
    void ThrowEquipment(EquipmentTypeNew type, engine::SceneObject& target);
    void EquipmentBuffMoveSpeed(EquipmentTypeNew type);
    void ForcedDropItem(EquipmentTypeNew type);
    void ForcedDropItemLeftHand();
    void ForcedDropItemRightHand();
    void ForcedDropItems();
    void ForcedDestroy();

    void ForcedDropItem();  // tells the wearer that one of his things is gone

    engine::Ref<ZombieNormalNew> zombieNormalNew;  // the wearer
    engine::OrderedMap<int, engine::Ref<EquipmentNew>> dicCurEquipmentNew;

private:
    template <class Action>
    void EachLive(const Action& action) const;
    template <class Action>
    void EachLive(std::initializer_list<EquipmentTypeNew> types, const Action& action) const;
    template <class Number>
    Number Sum(Number (EquipmentNew::*value)() const) const;
    bool AnyLive(bool (EquipmentNew::*test)() const) const;

    std::vector<EquipmentReplaceMesh> equipmentReplaceMeshes;
};

}  // namespace Orvale
