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

// The base class of the guns with mechanics of their own. It plays their sounds, moves the view while they
// fire, stops their fire when the hands do something else, and throws the enemies whom they kill. Sounds and
// view are only for the main player. When his double or a companion has such a gun, both are left out.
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
    static constexpr float kDefaultFov = 49.5f;  // degrees, while the gun does not fire; plain guns have 45

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    // ---- What each gun can do in its own way
    virtual void UpdateGun() {}  // called in each frame of a battle, but not while the battle is paused
    virtual void OnHandStatus(TwoHandStatus) {}
    virtual void OnZombieDead(const ZombieDeadEvent& event);
    virtual void ShowKill(ZombieBase&) {}                 // called when this gun has killed the enemy
    virtual bool HoldsPose() const { return _isFiring; }  // whether the view is that of a firing gun
    virtual void UpdateView();                            // called in each frame, for the main player only
    virtual void RestView();                              // gives the player his normal view back
    virtual std::vector<engine::Ref<engine::SoundClip>> Clips() const { return audioClips; }

    SoundPalette* Palette() const;  // null unless the main player has this gun
    // These play a sound at the player's eye: Play once, and Loop until StopSound.
    void Play(const std::string& soundName, float volume = 1, float pitch = 1);
    void Loop(const std::string& soundName, float volume = 1, float fadeDuration = 0);
    void PlayReload(const std::string& soundName, float volume = 1);  // ends when the hands do something else
    void Shake(const ShakeCameraData& shake) const;
    void ShakeHand(engine::Vec3 by, int vibrato) const;  // as long as the gun needs between two shots

    // All that a shot from `from` to `to` hits, the nearest first, and at most `limit` hits.
    std::vector<BulletHit> Trace(engine::Vec3 from, engine::Vec3 to, int limit, bool isArmorPiercing) const;
    bool HitPart(const BulletHit& hit, engine::Vec3 from, engine::Vec3 to);  // false when no enemy was hit
    void Throw(ZombieBase& dead, float strength, bool reuseRagdoll = false) const;  // away from the player
    // The damage of a hit that belongs to no shot, with the player's boosts but without crits and other luck.
    double BoostedDamage() const;
    bool HasKilled(ZombieBase& zombie, const IDealDamage* lastDamageDealer) const;

    engine::Ref<engine::SceneObject> posFire;
    engine::Ref<engine::ParticleSystem> muzzelFx;
    std::vector<engine::Ref<engine::SoundClip>> audioClips;
    engine::Ref<engine::MixerGroup> mixerGroup;
    float camTargetFov = 55,
          camTargetPosZ = 0.1f;  // degrees, and metres forwards, of the view while the gun fires
    float camAnimSpeed = 3;      // how fast the view changes: 3 means a third of a second
    float killAngle = 45;        // degrees above the ground at which dead enemies fly away
    float killForce = 0;         // a factor for the table's `ragdollForce`; with 0 they just fall

    float camFovShiftValue = 0;  // from 0 for the normal view to 1 for the view while the gun fires
    // Whether the latest shot freezes by a skill of the skin, and whether a card makes it stronger.
    bool isfreezebyskin = false, powerFirstBullet = false;

private:
    void OnGunStatusChange(const OnGunStatusChangeEvent& event);
    void SetUpSounds();

    engine::Ref<engine::SceneObject> soundHolder;
    std::string reloadSound;  // the latest sound of PlayReload
};

}  // namespace Orvale
