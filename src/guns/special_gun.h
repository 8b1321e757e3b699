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
// fire, stops their fire when the hands do something else, and throws the enemies whom they kill. Only the
// main player hears these sounds and has his view moved, and not his hologram or a companion with such a gun.
class SpecialGun : public GunBase {
    DESCRIBED(GunBase)
public:
    void Init(PlayerController* player, float fireRate, int gunId) override;
    // Derived classes can set `isHitFastCollider` to true if the shot hits an enemy.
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
    virtual void OnHandStatus(TwoHandStatus) {}  // called when the hands begin to do something else
    virtual void OnZombieDead(const ZombieDeadEvent& event);  // called for each death, whoever is the killer
    virtual void ShowKill(ZombieBase&) {}                     // called when this gun has killed the enemy
    virtual bool HoldsPose() const { return _isFiring; }      // whether the view is that of a firing gun
    virtual void UpdateView();  // called in each frame, for the main player only
    virtual void RestView();    // gives the player his normal view back
    // All sounds that the gun can play.
    virtual std::vector<engine::Ref<engine::SoundClip>> Clips() const { return audioClips; }

    SoundPalette* Palette() const;  // null unless the main player has this gun
    // These play a sound at the player's eye: Play once, and Loop until StopSound.
    void Play(const std::string& soundName, float volume = 1, float pitch = 1);
    void Loop(const std::string& soundName, float volume = 1, float fadeDuration = 0);
    // Plays a sound that ends early if the hands do something else.
    void PlayReload(const std::string& soundName, float volume = 1);
    void Shake(const ShakeCameraData& shake) const;  // shakes the view
    // Shakes the gun for the time between two shots, by up to `by` metres and with `vibrato` swings a second.
    void ShakeHand(engine::Vec3 by, int vibrato) const;

    // All that a shot from `from` to `to` hits, the nearest first. The shot passes through at most `limit`
    // targets, and with `isArmorPiercing` also through what enemies wear and carry.
    std::vector<BulletHit> Trace(engine::Vec3 from, engine::Vec3 to, int limit, bool isArmorPiercing) const;
    // Hurts the enemy whose part is in `hit`. Returns false if `hit` is not a part of an enemy.
    bool HitPart(const BulletHit& hit, engine::Vec3 from, engine::Vec3 to);
    // Throws the body away from the player; with `reuseRagdoll` also a body that has already begun to fall.
    void Throw(ZombieBase& dead, float strength, bool reuseRagdoll = false) const;
    // The damage of a hit that belongs to no shot, with the player's boosts but without random crits.
    double BoostedDamage() const;
    // Whether this gun has killed the enemy.
    bool HasKilled(ZombieBase& zombie, const IDealDamage* lastDamageDealer) const;

    engine::Ref<engine::SceneObject> posFire;  // nothing reads this
    engine::Ref<engine::ParticleSystem> muzzelFx;
    std::vector<engine::Ref<engine::SoundClip>> audioClips;
    engine::Ref<engine::MixerGroup> mixerGroup;
    // The view while the gun fires: its angle in degrees, and how many metres it moves forwards.
    float camTargetFov = 55, camTargetPosZ = 0.1f;
    float camAnimSpeed = 3;  // how fast the view changes: 3 means a third of a second
    float killAngle = 45;    // degrees above the ground at which dead enemies fly away
    float killForce = 0;     // a factor for the table's `ragdollForce`; with 0 dead enemies just fall

    float camFovShiftValue = 0;  // from 0 for the normal view to 1 for the view while the gun fires
    // Whether a skill of the gun's skin lets the latest shot freeze enemies, and whether a card makes the
    // shot stronger.
    bool isfreezebyskin = false, powerFirstBullet = false;

private:
    void OnGunStatusChange(const OnGunStatusChangeEvent& event);
    void SetUpSounds();

    engine::Ref<engine::SceneObject> soundHolder;
    std::string reloadSound;  // the latest sound of PlayReload
};

}  // namespace Orvale
