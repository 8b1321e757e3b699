#pragma once

#include <string>

#include "battle/fast_collider.h"
#include "zombies/zombie_hit.h"

namespace Orvale {

class GunController;
class ZombieBase;
struct BulletHit;

// A part of an enemy's body that can be hit: where a shot enters the enemy's damage rules.
class ZombiePartDetectOnHit : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // True when the hit counts. Without a dealer it is the player's gun, or else his drone.
    bool BeHit(const PlayerRef& player, engine::Vec3 pointHit, engine::Vec3 dir, bool freezeBySkin = false,
               const std::string& extraeffect = {}, bool fromGun = true, IDealDamage* dameDealer = nullptr,
               bool powerFirstBullet = false);
    void CallMyPartHit(const PlayerRef& player, engine::Vec3 pointHit, engine::Vec3 dir, bool freezeBySkin,
                       const std::string& extraeffect, bool fromGun, IDealDamage* dameDealer,
                       bool powerFirstBullet);

    engine::Ref<ZombieBase> zombieBase();
    void SetZombie(const engine::Ref<ZombieBase>& zb);
    void Init();
    void Register();  // with its enemy, once however often it is called

    // ---- Whether shots can find it
    void EnableDetect();
    void DisableDetect();
    void ResetDetect() { EnableDetect(); }
    void HealPart() { EnableDetect(); }
    bool IsProtected() const { return part == ZombiePart::NonHit || Object().Tag() == "Environment"; }
    void RestorePart() { part = cachePart; }
    bool NeedDetectWithMissPart(ZombiePart misspart) const;

    static bool IsPartDead(ZombiePart part, ZombieBase& zombie);
    static bool IsActuallyZombiePart(ZombiePart zombiePart);  // flesh, not gear
    // Changes to the model without these limbs.
    void CalReloadModel(ZombiePart misspart, engine::SceneObject& zombieRoot);

    void CreateArrow(GunController& gun, engine::SceneObject& arrow, const BulletHit& bulletHit);
    void RemoveAllArrow();

    ZombiePart part = ZombiePart::None;
    engine::Ref<engine::SceneObject> zombieRoot;
    engine::Ref<FastCollider> fastCollider;

private:
    void OnCreate() override;
    void OnSceneStart() override { Register(); }
    void OnZombieInit() { EnableDetect(); }
    void OnMissPartChange();

    void BeHitProtected(PartHit hit);
    void RollDamage(PartHit& hit, bool fromGun);
    void ShowDamageNumber(const PartHit& hit, bool hasHurt);
    engine::Routine<> CriticalDelay();
    engine::Routine<> DoSomethingWithMyPart(engine::Vec3 dir, PlayerRef player);

    ZombiePart cachePart = ZombiePart::None;
    engine::Ref<ZombieBase> _zombieBase;
    PlayerRef _player;
};

}  // namespace Orvale
