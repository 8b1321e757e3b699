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

// On the model of a gun with mechanics of its own. Whatever it leaves alone works as with a plain gun.
class GunBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init(PlayerController* player, float fireRate, int gunId);
    virtual void InitFirstTime() {}  // once a battle, before InitDone
    virtual void InitDone() {}
    virtual int GunType() const { return 0; }
    bool IsMainWeapon() const;
    const std::vector<engine::Ref<engine::SceneObject>>& Barrels() const;  // of a gun with several
    bool FreeBySkin() const { return false; }

    // ---- Shots
    virtual void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider,
                      Orvale::GunType gunType, bool freezeBySkin, bool powerFirstBullet) = 0;
    virtual void StopFire() = 0;
    virtual float GetModifiedBaseDmg() const { return 1; }
    virtual float ImmuBehitDuration(engine::Vec3, ZombieBase*) const { return 0; }
    virtual void BulletHitEnvr(PlayerController& player, const BulletHit& hit, Orvale::GunType gunType,
                               float trailSize, float raycastLength, int order);
    virtual void ApplyEffectOnDeadZombie(ZombieBase&, IDealDamage*) {}
    virtual void DoFxBehitOnZombie(engine::Vec3) {}
    virtual void ManualDeactive() {}
    virtual void ClickReload() {}
    virtual bool IsWorthAShot() const { return true; }  // else the bot waits

    // ---- Looks and sounds
    virtual void SetupCustomAnim() {}
    virtual std::string GetCustomAnimName(const std::string& current) const { return current; }
    virtual void DoPlayGunLoopAnim(const std::string&) {}
    virtual void DoPlayHandLoopAnim(const std::string&) {}
    virtual void DoPlayGunAnim(const std::string&) {}
    virtual void DoPlayHandAnim(const std::string&) {}
    virtual void SetupMaterial(const engine::Ref<engine::Material>& material) { toChangeMat = material; }
    virtual void PlaySound(const std::string& /*soundName*/, engine::Vec3 /*position*/, float /*pitch*/,
                           bool /*loop*/, float /*fadeDuration*/, float /*volume*/, int /*priority*/) {}
    virtual void StopSound(const std::string& /*soundName*/, float /*fadeDuration*/) {}

    engine::Ref<engine::SceneObject> RootGunModel;  // plays the gun's clips; absent: the model itself

protected:
    bool CanDealDmg();  // true once in each interval of the gun
    static void CheckHitSkillItem(engine::SceneObject* target, double damage, bool powerFirstBullet);
    static void ApplyDragDollForceToDeadZombie(ZombieBase& zombie, engine::Vec3 direction,
                                               engine::Vec3 hitPoint, float duration, float force,
                                               bool reuseRagdoll);
    static void RemoveRagdollDelay(ZombieBase* zombie, float delay);
    static void RemoveRagdollForceDelay(ZombieBase* zombie, float delay);
    static void FreezeRagdollDelay(ZombieBase* zombie, float delay);
    void UpdateDebugLine(std::vector<engine::Vec3> points);

    engine::Ref<PlayerController> _player;
    engine::Ref<GunController> gun;
    engine::Ref<BulletController> bulletController;
    UpgradeWeaponRecord* gunConfig = nullptr;
    engine::Ref<engine::Camera> playerCamera;
    engine::Ref<engine::Material> toChangeMat;
    std::vector<engine::Ref<engine::SceneObject>> ListFiringPos;  // of a gun with several barrels
    float _fireRate = 0, _nextFireTime = 0;
    bool _isFiring = false;
    int _gunId = 0;
};

}  // namespace Orvale
