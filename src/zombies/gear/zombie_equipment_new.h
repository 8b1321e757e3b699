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

// A part of the body that is hidden while the enemy wears gear of this type, such as the feet in skates.
struct EquipmentReplaceMesh {
    DESCRIBED_RECORD()
    EquipmentTypeNew equipmentTypeNew = EquipmentTypeNew::Hat_01;
    engine::Ref<engine::Solids> skinnedMeshRenderer;
};

// What one of the newer enemies wears and carries. The row of the enemy lists it (EquipmentIDs). A thing is
// made when it is first needed. It is kept for later lives of the enemy, in which he may not wear it.
class ZombieEquipmentNew : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static std::string_view BoneOf(EquipmentTypeNew type);  // the bone where a thing of this type is worn

    // Begins a life: gives the wearer the gear of his row, and puts all other gear away.
    void Init(ZombieNormalNew& wearer);
    // Shows the parts of the body that gear can hide, except the one that gear of the type `but` hides.
    void ShowReplacedMeshes(std::optional<EquipmentTypeNew> but);
    bool HasReplaceMesh(EquipmentTypeNew type) const;  // whether such gear hides a part of the body
    EquipmentState GetOverrideEquipmentState() const;  // the pose for all that he holds
    // Null if he has no such thing. If he has several, one that he still wears is preferred.
    engine::Ref<EquipmentNew> GetEquipmentNew(EquipmentTypeNew type) const;
    bool Equipped(EquipmentTypeNew type) const;
    bool CanParasitic() const;  // whether a parasite finds place on his head, because he wears no hat

    // ---- The sum of what his things add to his values, and whether one of them needs a certain way to
    // attack. For details see EquipmentNew.
    float GetAttackRangeBonus() const;
    float GetMoveSpeedBonus() const;
    float GetAttackSpeedBonus() const;
    double GetAttackDamageBonus() const;
    bool IsNeedAiming() const;
    bool IsNeedDrink() const;
    bool IsAttackLoop() const;
    bool IsNeedCall() const;
    bool GetRunningInactiveHit() const;

    // ---- These functions call a function of EquipmentNew for the things that he still has. EndAttackLoop
    // and ForcedDestroy also include those that he has lost.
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
    void ForcedDestroy();  // removes all things from the scene

    // The other way round: a thing calls this to tell the wearer that he has lost it.
    void ForcedDropItem();

    engine::Ref<ZombieNormalNew> zombieNormalNew;  // the wearer
    // By the id of the row in ConfigEquipmentNew.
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
