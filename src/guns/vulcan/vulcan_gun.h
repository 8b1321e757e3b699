#pragma once

#include <map>

#include "guns/special_gun.h"

namespace Orvale {

class ZombiePartDetectOnHit;
enum class EffectID : int;

// The minigun that turns enemies to stone. The last bullet of a clip bursts: it strikes everybody who is seen
// ahead, and sets those free who were stone. So does the death of the one at whom it fired.
class VulcanGun : public SpecialGun {
    DESCRIBED(SpecialGun)
public:
    int GunType() const override { return engine::Index(Orvale::GunType::Vulcan); }
    void Init(PlayerController* player, float fireRate, int gunId) override;
    void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
              bool freezebyskin, bool powerFirstBullet) override;
    void StopFire() override;
    void DoFxBehitOnZombie(engine::Vec3 position) override;

    // In a kill-cam it holds back, and is told when the camera leaves.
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

    void FireLine(engine::Vec3 from, engine::Vec3 to, bool& hasHit);
    void FireBurst(engine::Vec3 from, engine::Vec3 to, bool& hasHit);
    void LockOn(ZombieBase& zombie, bool& hasLocked);
    void SetZombieState(ZombieBase& zombie);
    void SetFree(const ZombieHandle& zombie);
    void UnlockZb();  // all of them
    void UpdateCartridges();
    engine::Routine<> DropAnotherCartridge();
    void PlayCartridge();
    void SpawnDeadFx(EffectID effect, ZombiePartDetectOnHit* part, engine::Vec3 place) const;

    // Of its template
    engine::Ref<engine::ParticleSystem> burstMuzzelFx;
    ShakeCameraData shotShake, burstShake;
    engine::Vec3 randomOffset;
    int shotVibrato = 10;
    float coneAngleBurstShot = 90, burstShotDmgModifier = 5;

    std::map<ZombieHandle, float> behitZb;  // those who are stone, and until when
    ZombieHandle toCollapseZb;              // at whom it fires
    float lastBurst = -engine::kInfinity;
    float countDelayFireFx = -1, cartridgeFirstTimer = 0, cartridgeLoopTimer = -1;
    bool playingSound = false;
};

}  // namespace Orvale
