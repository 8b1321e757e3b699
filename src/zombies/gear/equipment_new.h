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

// A thing that one of the newer enemies wears or carries, for example a hat or a drill. When the player
// shoots it off, it falls to the ground and dissolves. Then it waits, invisible, on the bone of its wearer.
// When the game uses this enemy again after his death, he gets the thing back.
class EquipmentNew : public HittableObject, public IShowDmgTarget {
    DESCRIBED(HittableObject)
public:
    // None: not worn in this life. Live: worn. Free: flying, because its wearer has thrown it. Dead: on the
    // ground. Despawn: it dissolves, or has dissolved.
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, Live = 1, Free = 2, Dead = 3, Despawn = 4)

    // Begins a life with the row `ID` of ConfigEquipmentNew.
    virtual void Init(int ID, ZombieEquipmentNew& holder);
    virtual void ResetParent();  // puts the thing on the bone where it is worn
    void PutAway();              // hides the thing in a life in which the enemy doesn't wear it
    // A live thing is worn, or was thrown and still flies.
    virtual bool IsLive() const { return IsWorn() || CurState == MyState::Free; }
    bool IsWorn() const { return CurState == MyState::Live; }

    // ---- Damage. Bullets call Behit, which works out the damage, calls BeHit and shows the hit. Skills call
    // BeHit. `powerFirstBullet`: the card of this name makes the hit stronger. `trailSize`: how thick the
    // trail of the shot is, 0 for none.
    void Behit(PlayerController& player, GunType gunType, const BulletHit& hit, float trailSize,
               bool powerFirstBullet);
    virtual void BeHit(double damage, bool powerFirstBullet);
    void BeHit() override {}  // required by HittableObject, but not used here
    virtual void ShowBulletHit(PlayerController& player, const BulletHit& hit, float trailSize);
    void ForcedBeHit(double damage);  // also hurts an immortal thing
    void ForcedDropItem();            // the enemy loses it, however much health it has

    // ---- For damage numbers and health bars, see IShowDmgTarget
    bool BigTarget() const override { return false; }
    double OldCurTotalHP() const override { return MaxHP; }  // not the health before the latest hit
    double TotalHP() const override { return MaxHP; }
    double CurTotalHP() const override { return CurHP; }
    engine::Ref<engine::SceneObject> ShowDmgTrans() const override { return &Object(); }
    float ScaleRate() const override { return 1; }

    // ---- What the thing changes for its wearer: his pose, and what is added to his own values
    virtual EquipmentState GetOverrideEquipmentState() const;
    float GetAttackRangeBonus() const;
    double GetAttackDamageBonus() const;
    float GetMoveSpeedBonus() const;
    float GetAttackSpeedBonus() const;   // milliseconds between two attacks; a larger bonus makes them rarer
    bool GetRunningInactiveHit() const;  // the wearer doesn't flinch before he reaches the player
    // Whether the wearer uses the thing in a special way: he aims it (a gun), drinks from it (a flask),
    // attacks for seconds (a drill), or calls others through it (a loudspeaker).
    virtual bool IsNeedAiming() const { return IsLiveOf(EquipmentTypeNew::R_MP5); }
    virtual bool IsNeedDrink() const { return IsLiveOf(EquipmentTypeNew::R_LaboratoryContainer); }
    virtual bool IsAttackLoop() const { return IsLiveOf(EquipmentTypeNew::R_Drill); }
    virtual bool IsNeedCall() const { return false; }
    bool IsLiveOf(EquipmentTypeNew type) const { return equipmentTypeNew == type && IsLive(); }

    // ---- What its wearer does with it. Things that do more than look good override these functions.
    virtual void UpdateAttack(float /*normalizedTime*/) {}  // in each frame of his attack, from 0 to 1
    virtual void AttackDone(engine::SceneObject& /*target*/) {}
    virtual void AnimDone() {}         // the thing itself has finished its attack
    virtual void BeginAttackLoop() {}  // an attack that goes on for seconds
    virtual void EndAttackLoop() {}
    virtual void ThrowTo(engine::SceneObject& /*target*/) { CurState = MyState::Free; }
    virtual void EquipmentBuffMoveSpeed() {}  // the wearer calls, and makes all who hear him faster
    virtual void BeginEffectDrink() {}
    virtual void EndEffectDrink() {}

    EquipmentTypeNew equipmentTypeNew = EquipmentTypeNew::Hat_01;
    MyState CurState = MyState::None;
    engine::Ref<ZombieEquipmentNew> zombieEquipmentNew;  // all gear of the wearer
    double CurHP = 0, MaxHP = 0;
    bool IsImmortal = false;

protected:
    void OnFrame() override;
    virtual void Dead();            // the thing falls off, or falls while it flies
    virtual void DoDeadExtend() {}  // the fall of the three things that Push leaves out
    virtual void SetMyState(MyState state);
    virtual void ShowHP();  // on the health bar of its wearer
    void Vanish();          // lets the thing disappear in its next frame, without dissolving
    ZombieNormalNew& Wearer() const;

    engine::Ref<engine::RigidBody> myRigidbody;
    const EquipmentItemNew* equipmentItemNew = nullptr;

private:
    void ShowLevel();  // colours the thing by the level of its wearer
    void Push();       // lets the thing fly off
    void SetDissolve(float visibleShare);

    // The solids of a thing that several bones of the wearer move, for example a pair of shoes. Else null.
    engine::Ref<engine::Solids> skinnedMeshRenderer;
    // RendererByLevel gets the colour of the wearer's level, if there is one. Level 1 has the first colour.
    std::vector<engine::Ref<engine::Solids>> RendererByLevel;
    std::vector<engine::Colour> ColorsByLevel;
    float timedissolve = 1;  // seconds
    DespawnCountdown countdown;
    int hitBulletCount = 0;  // bullets that have hit the thing in this frame
};

// The list of the templates of all these things: assets/bundles/ZombieEquipment_New/Data.json.
class Equipment_New_Data final : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    engine::TemplateRef GetEquipmentNewByType(EquipmentTypeNew type) const;

    std::vector<engine::TemplateRef> equipmentNews;
};

}  // namespace Orvale
