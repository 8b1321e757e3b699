#pragma once

#include <string>
#include <vector>

#include "config/tables/guns/config_upgrade_weapon.h"
#include "engine/scene/component.h"

namespace engine {
class Camera;
class Line;
class Material;
}  // namespace engine

namespace Orvale {

class BulletController;
class GunController;
class IDealDamage;
class PlayerController;
class ZombieBase;
struct BulletHit;

// The component on the model of a gun that shoots in a way of its own. GunController and the HUD call these
// functions. Where a derived class doesn't override one, the gun works like a plain gun.
class GunBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init(PlayerController* player, float fireRate, int gunId);
    virtual void InitFirstTime() {}  // when the player first takes this gun up in a battle, before InitDone
    virtual void InitDone() {}       // each time that the player takes the gun up
    virtual int GunType() const { return 0; }  // an Orvale::GunType
    bool IsMainWeapon() const;                 // true if the player holds this gun, whatever slot it is in
    const std::vector<engine::Ref<engine::SceneObject>>& Barrels() const;  // empty for a gun with one barrel
    bool FreeBySkin() const { return false; }                              // nothing calls this

    // ---- Shots
    // `isHitFastCollider` becomes whether the shot has hit an enemy; special guns may leave it as it is.
    // `freezeBySkin`: the shot freezes enemies. `powerFirstBullet`: a card makes the shot stronger.
    virtual void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider,
                      Orvale::GunType gunType, bool freezeBySkin, bool powerFirstBullet) = 0;
    virtual void StopFire() = 0;
    virtual float GetModifiedBaseDmg() const { return 1; }  // a factor on the gun's damage
    // The seconds for which an enemy that flinched from this gun does not flinch again. 0: each hit counts.
    virtual float ImmuBehitDuration(engine::Vec3, ZombieBase*) const { return 0; }
    // A hit on the surroundings: windows, props, walls. `raycastLength` is the length of the shot's whole
    // line, and `order` the number of the bullet's trail.
    virtual void BulletHitEnvr(PlayerController& player, const BulletHit& hit, Orvale::GunType gunType,
                               float trailSize, float raycastLength, int order);
    virtual void ApplyEffectOnDeadZombie(ZombieBase&, IDealDamage*) {}  // when an enemy dies
    virtual void DoFxBehitOnZombie(engine::Vec3) {}     // shows the gun's own effect where an enemy is hit
    virtual void ManualDeactive() {}                    // when the player puts the gun away
    virtual void ClickReload() {}                       // when the player presses the reload button
    virtual bool IsWorthAShot() const { return true; }  // whether the bot may fire

    // ---- Looks and sounds
    // SetupCustomAnim loads further clips of the gun. GetCustomAnimName can name one of them, which then
    // plays instead of the clip `current`.
    virtual void SetupCustomAnim() {}
    virtual std::string GetCustomAnimName(const std::string& current) const { return current; }
    virtual void DoPlayGunLoopAnim(const std::string&) {}  // when a looping clip of the gun starts
    // The game calls none of the next four functions.
    virtual void DoPlayHandLoopAnim(const std::string&) {}
    virtual void DoPlayGunAnim(const std::string&) {}
    virtual void DoPlayHandAnim(const std::string&) {}
    virtual void SetupMaterial(const engine::Ref<engine::Material>& material) { toChangeMat = material; }
    virtual void PlaySound(const std::string& /*soundName*/, engine::Vec3 /*position*/, float /*pitch*/,
                           bool /*loop*/, float /*fadeDuration*/, float /*volume*/, int /*priority*/) {}
    virtual void StopSound(const std::string& /*soundName*/, float /*fadeDuration*/) {}

    engine::Ref<engine::SceneObject> RootGunModel;  // plays the gun's clips; if empty, the model itself does

protected:
    // For guns that hit without a pause: true once in each `_fireRate`, when the next damage is due.
    bool CanDealDmg();
    // Hits `target` if it is an enemy's gear or another HittableObject, such as an egg. In spite of the name,
    // skills play no part.
    static void CheckHitSkillItem(engine::SceneObject* target, double damage, bool powerFirstBullet);
    // The next four functions are for ragdolls ("DragDoll"): bodies of dead enemies that fall as physics
    // makes them. A `delay` is in seconds. Nothing calls the last three.
    static void ApplyDragDollForceToDeadZombie(ZombieBase& zombie, engine::Vec3 direction,
                                               engine::Vec3 hitPoint, float duration, float force,
                                               bool reuseRagdoll);
    static void RemoveRagdollDelay(ZombieBase* zombie, float delay);
    static void RemoveRagdollForceDelay(ZombieBase* zombie, float delay);
    static void FreezeRagdollDelay(ZombieBase* zombie, float delay);
    void UpdateDebugLine(std::vector<engine::Vec3> points);  // draws a line, for debugging

    engine::Ref<PlayerController> _player;
    engine::Ref<GunController> gun;
    engine::Ref<BulletController> bulletController;
    UpgradeWeaponRecord* gunConfig = nullptr;
    engine::Ref<engine::Camera> playerCamera;
    engine::Ref<engine::Material> toChangeMat;                    // nothing reads this
    std::vector<engine::Ref<engine::SceneObject>> ListFiringPos;  // the barrels, if the gun has several
    float _fireRate = 0;                                          // milliseconds between two shots
    float _nextFireTime = 0;  // the second since the scene's load from which CanDealDmg is true again
    bool _isFiring = false;
    int _gunId = 0;
};

}  // namespace Orvale
