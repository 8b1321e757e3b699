#pragma once

#include <map>

#include "guns/special_gun.h"

namespace Orvale {

class ZombiePartDetectOnHit;
enum class EffectID : int;

// The minigun that turns enemies to stone for a while. A clip ends with a burst, which strikes all visible
// enemies ahead. Enemies who are stone are set free by a burst, or when the locked target dies.
class VulcanGun : public SpecialGun {
    DESCRIBED(SpecialGun)
public:
    int GunType() const override { return engine::Index(Orvale::GunType::Vulcan); }
    void Init(PlayerController* player, float fireRate, int gunId) override;
    void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
              bool freezeBySkin, bool powerFirstBullet) override;
    void StopFire() override;
    void DoFxBehitOnZombie(engine::Vec3 position) override;

    // While a kill-cam shows a deadly shot in slow motion, hits turn nobody to stone. The kill-cam calls this
    // function when it ends.
    void ForcedSetZombieState(ZombieBase& zombie);
    bool IsStone(const ZombieBase& zombie) const;

private:
    void OnDisable() override;
    void UpdateGun() override;
    void OnHandStatus(TwoHandStatus status) override;
    void OnZombieDead(const ZombieDeadEvent& event) override;
    void ShowKill(ZombieBase& zombie) override;
    void PlaySound(const std::string& soundName, engine::Vec3 position, float pitch, bool loop,
                   float fadeDuration, float volume, int priority) override;

    void FireLine(engine::Vec3 from, engine::Vec3 to, bool& hasHit);  // a usual shot
    void FireBurst(engine::Vec3 from, engine::Vec3 to, bool& hasHit);
    // Decides whether the enemy becomes the locked target, and turns him to stone. `hasLocked` tells whether
    // this shot has already found its target.
    void LockOn(ZombieBase& zombie, bool& hasLocked);
    void SetZombieState(ZombieBase& zombie);  // turns him to stone, unless a kill-cam is running
    void SetFree(const ZombieHandle& zombie);
    void UnlockZb();  // sets all enemies free who are stone
    void UpdateCartridges();
    engine::Routine<> DropAnotherCartridge();
    void PlayCartridge();
    // Shows an effect at a part of an enemy, who need not be dead.
    void SpawnDeadFx(EffectID effect, ZombiePartDetectOnHit* part, engine::Vec3 place) const;

    // Of its template
    engine::Ref<engine::ParticleSystem> burstMuzzelFx;
    ShakeCameraData shotShake, burstShake;
    engine::Vec3 randomOffset;       // metres by which each shot shakes the gun
    int shotVibrato = 10;            // how often the gun swings while it shakes
    float coneAngleBurstShot = 90;   // degrees from one side of the burst to the other
    float burstShotDmgModifier = 5;  // times a shot's damage

    std::map<ZombieHandle, float> behitZb;  // the enemies who are stone, and when each is set free
    ZombieHandle toCollapseZb;              // the locked target: his death sets all stone enemies free
    float lastBurst = -engine::kInfinity;   // the time of the latest burst
    float countDelayFireFx = -1;            // seconds until the muzzle stops smoking; below 0 while it fires
    float cartridgeFirstTimer = 0;          // seconds until the first cartridge of a series is heard
    float cartridgeLoopTimer = -1;          // seconds until the next cartridge is heard; below 0 for none
    bool playingSound = false;              // the gun fires, and the sound of its shots plays
};

}  // namespace Orvale
