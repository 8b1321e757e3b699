#pragma once

#include <map>
#include <vector>

#include "battle/bullet_hit.h"
#include "battle/hittable_object.h"
#include "engine/math/colour.h"
#include "engine/scene/template.h"
#include "terms/equipment_type_new.h"
#include "terms/i_show_dmg_target.h"
#include "zombies/cuts/despawn_countdown.h"
#include "zombies/gear/equipment_state.h"

namespace engine {
class RigidBody;
class Solids;
}  // namespace engine

namespace Orvale {

class PlayerController;
class ZombieEquipmentNew;
class ZombieNormalNew;
struct EquipmentItemNew;
enum class GunType : int;

// A thing that one of the newer enemies carries, and that can be shot off. It falls, lies, dissolves, and
// waits on its bone for the wearer's next life.
class EquipmentNew : public HittableObject, public IShowDmgTarget {
    DESCRIBED(HittableObject)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, Live = 1, Free = 2, Dead = 3, Despawn = 4)  // Free: thrown

    virtual void Init(int ID, ZombieEquipmentNew& holder);
    virtual void ResetParent();
    void PutAway();  // not worn in this life
    virtual bool IsLive() const { return IsWorn() || CurState == MyState::Free; }
    bool IsWorn() const { return CurState == MyState::Live; }

    // ---- Damage
    void Behit(PlayerController& player, GunType gunType, const BulletHit& hit, float trailSize,
               bool powerFirstBullet);  // by a bullet
    virtual void BeHit(double damage, bool powerFirstBullet);
    void BeHit() override {}
    virtual void ShowBulletHit(PlayerController& player, const BulletHit& hit, float trailSize);
    void ForcedBeHit(double damage);  // also when it is immortal
    void ForcedDropItem();

    bool BigTarget() const override { return false; }
    double OldCurTotalHP() const override { return MaxHP; }
    double TotalHP() const override { return MaxHP; }
    double CurTotalHP() const override { return CurHP; }
    engine::Ref<engine::SceneObject> ShowDmgTrans() const override { return &Object(); }
    float ScaleRate() const override { return 1; }

    // ---- What it does to its wearer while it is live
    virtual EquipmentState GetOverrideEquipmentState() const;
    float GetAttackRangeBonus() const;
    double GetAttackDamageBonus() const;
    float GetMoveSpeedBonus() const;
    float GetAttackSpeedBonus() const;
    bool GetRunningInactiveHit() const;
    virtual bool IsNeedAiming() const { return IsLiveOf(EquipmentTypeNew::R_MP5); }
    virtual bool IsNeedDrink() const { return IsLiveOf(EquipmentTypeNew::R_LaboratoryContainer); }
    virtual bool IsAttackLoop() const { return IsLiveOf(EquipmentTypeNew::R_Drill); }
    virtual bool IsNeedCall() const { return false; }
    bool IsLiveOf(EquipmentTypeNew type) const { return equipmentTypeNew == type && IsLive(); }

    // ---- Moments of its wearer, for things that do something of their own
    virtual void UpdateAttack(float /*normalizedTime*/) {}
    virtual void AttackDone(engine::SceneObject& /*target*/) {}
    virtual void AnimDone() {}
    virtual void BeginAttackLoop() {}
    virtual void EndAttackLoop() {}
    virtual void ThrowTo(engine::SceneObject& /*target*/) { CurState = MyState::Free; }
    virtual void EquipmentBuffMoveSpeed() {}
    virtual void BeginEffectDrink() {}
    virtual void EndEffectDrink() {}

    EquipmentTypeNew equipmentTypeNew = EquipmentTypeNew::Hat_01;
    MyState CurState = MyState::None;
    engine::Ref<ZombieEquipmentNew> zombieEquipmentNew;
    double CurHP = 0, MaxHP = 0;
    bool IsImmortal = false;

protected:
    void OnFrame() override;
    virtual void Dead();
    virtual void DoDeadExtend() {}
    virtual void SetMyState(MyState state);
    virtual void ShowHP();
    void Vanish();  // in its next frame
    ZombieNormalNew& Wearer() const;

    engine::Ref<engine::RigidBody> myRigidbody;
    const EquipmentItemNew* equipmentItemNew = nullptr;

private:
    void ShowLevel();
    void Push();
    void SetDissolve(float left);

    engine::Ref<engine::Solids> skinnedMeshRenderer;  // of a thing that sits on several of the wearer's bones
    std::vector<engine::Ref<engine::Solids>> RendererByLevel;
    std::vector<engine::Colour> ColorsByLevel;
    float timedissolve = 1;
    DespawnCountdown countdown;
    int hitBulletCount = 0;  // in this frame
};

// The templates of all such things.
class Equipment_New_Data final : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    engine::TemplateRef GetEquipmentNewByType(EquipmentTypeNew type) const;

    std::vector<engine::TemplateRef> equipmentNews;
};

}  // namespace Orvale
