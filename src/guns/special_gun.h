#pragma once

#include <string>
#include <vector>

#include "battle/bullet_hit.h"
#include "guns/gun_base.h"
#include "guns/two_hand_status.h"
#include "skills/frame/base_skill.h"

namespace engine {
class MixerGroup;
class ParticleSystem;
class SoundClip;
}  // namespace engine

namespace Orvale {

class SoundPalette;
struct OnGunStatusChangeEvent;
struct ZombieDeadEvent;

// What the guns with mechanics of their own share: sounds, the view while they fire, the end of their fire
// when the hands are busy, and how those whom they kill fly. Only the user hears and sees it from within; a
// double or a companion has neither.
class SpecialGun : public GunBase {
    DESCRIBED(GunBase)
public:
    void Init(PlayerController* player, float fireRate, int gunId) override;
    void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
              bool freezeBySkin, bool powerFirstBullet) override;
    void StopFire() override;
    void BulletHitEnvr(PlayerController& player, const BulletHit& hit, Orvale::GunType gunType,
                       float trailSize, float raycastLength, int order) override;
    void ApplyEffectOnDeadZombie(ZombieBase& zombie, IDealDamage* lastDamageDealer) override;
    void PlaySound(const std::string& soundName, engine::Vec3 position, float pitch, bool loop,
                   float fadeDuration, float volume, int priority) override;
    void StopSound(const std::string& soundName, float fadeDuration) override;

protected:
    static constexpr float kDefaultFov = 49.5f;  // of the view with such a gun

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    // ---- For each gun
    virtual void UpdateGun() {}  // in each frame of a battle that goes on
    virtual void OnHandStatus(TwoHandStatus) {}
    virtual void OnZombieDead(const ZombieDeadEvent& event);
    virtual void ShowKill(ZombieBase&) {}  // of one whom it has killed
    virtual bool HoldsPose() const { return _isFiring; }
    virtual void UpdateView();  // the user's, in each frame
    virtual void RestView();    // whatever it does to the view ends now
    virtual std::vector<engine::Ref<engine::SoundClip>> Clips() const { return audioClips; }

    SoundPalette* Palette() const;  // of the user's alone
    // At the eye, once or until it is stopped.
    void Play(const std::string& soundName, float volume = 1, float pitch = 1);
    void Loop(const std::string& soundName, float volume = 1, float fadeDuration = 0);
    void PlayReload(const std::string& soundName, float volume = 1);  // ends as the hands do something else
    void Shake(const ShakeCameraData& shake) const;
    void ShakeHand(engine::Vec3 by, int vibrato) const;  // for one interval of the gun

    // What lies on a line of this gun's, the nearest first.
    std::vector<BulletHit> Trace(engine::Vec3 from, engine::Vec3 to, int limit, bool isArmorPiercing) const;
    bool HitPart(const BulletHit& hit, engine::Vec3 from, engine::Vec3 to);  // false for what is no body
    void Throw(ZombieBase& dead, float strength, bool reuseRagdoll = false) const;  // away from the player
    double BoostedDamage() const;  // of a hit that no shot has rolled, with all that boosts one
    bool HasKilled(ZombieBase& zombie, const IDealDamage* lastDamageDealer) const;

    engine::Ref<engine::SceneObject> posFire;
    engine::Ref<engine::ParticleSystem> muzzelFx;
    std::vector<engine::Ref<engine::SoundClip>> audioClips;
    engine::Ref<engine::MixerGroup> mixerGroup;
    float camTargetFov = 55, camTargetPosZ = 0.1f, camAnimSpeed = 3;  // the view while it fires
    float killAngle = 45, killForce = 0;  // degrees up; times the table's force for dead bodies

    float camFovShiftValue = 0;                             // from 0 to 1
    bool isfreezebyskin = false, powerFirstBullet = false;  // of the latest shot

private:
    void OnGunStatusChange(const OnGunStatusChangeEvent& event);
    void SetUpSounds();

    engine::Ref<engine::SceneObject> soundHolder;
    std::string reloadSound;
};

}  // namespace Orvale
