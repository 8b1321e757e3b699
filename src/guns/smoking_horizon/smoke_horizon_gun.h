#pragma once

#include <memory>

#include "guns/special_gun.h"

namespace engine {
class Visual;
}

namespace Orvale {

class LaserEffect;
class PieMeshRender;
class RotateIcon;
class TouchHandler;
class ZombiePartDetectOnHit;
struct OnTargetPanelSetupDoneEvent;

// A fan of laser beams. The player turns it with a circling finger; a fast circle sets it spinning by itself,
// ever faster, until it booms: everybody in the battle is struck, and for as long as it spins its rays are
// five times as strong. Where they end it burns for two seconds more.
//
// Turning and spinning are in smoke_horizon_gun_spin.cpp.
class SmokeHorizonGun : public SpecialGun {
    DESCRIBED(SpecialGun)
public:
    SmokeHorizonGun();
    ~SmokeHorizonGun() override;

    int GunType() const override { return engine::Index(Orvale::GunType::SmokingHorizon); }
    void Init(PlayerController* player, float fireRate, int gunId) override;
    void Fire(engine::Vec3 fromPoint, engine::Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
              bool freezeBySkin, bool powerFirstBullet) override;
    void StopFire() override;
    float ImmuBehitDuration(engine::Vec3 zombiePosition, ZombieBase* zombie) const override;
    float GetModifiedBaseDmg() const override { return isSonicModeOn ? 5 : 1; }

    bool IsSonicModeOn() const { return isSonicModeOn; }
    // A finger on its circle: how far from the middle, in pixels, and which way round.
    void AnalogHandler(engine::Vec2 swipeDir, bool isCounterClockWise);

private:
    static constexpr const char *kFireLoop = "Smoking Horizon - 02. Fire From Gun Loop",
                                *kBurnLoop = "Smoking Horizon - 03. Fire On Environment Loop";

    // One ray of the fan.
    struct Ray {
        engine::Ref<LaserEffect> beam;
        float length = 0;
        engine::Vec3 end;
        bool isInAir = true;
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    void UpdateGun() override;
    void OnHandStatus(TwoHandStatus status) override;
    void ShowKill(ZombieBase& zombie) override;
    std::vector<engine::Ref<engine::SoundClip>> Clips() const override;
    void PlaySound(const std::string& soundName, engine::Vec3 position, float pitch, bool loop,
                   float fadeDuration, float volume, int priority) override;

    // ---- Rays
    void SpawnLaserFx();
    void DeSpawnLaser();
    void FollowMuzzle();
    void StrikeRay(std::size_t index);
    void HitRayPart(ZombiePartDetectOnHit& part, engine::Vec3 point);
    void DealBurningDMG();
    void BurnZombie(ZombieBase& zombie) const;
    void UpdateWater(float percent);
    void UpdateWaterByCurBullets();
    void SetupCrosshair();
    void OnTargetPanelSetup(const OnTargetPanelSetupDoneEvent&) { SetupCrosshair(); }
    void ShowSmokingHorizonArrow(bool show);

    // ---- Turning
    bool IsMomentumActive();
    void RotatePieMeshByAnalogAngle();
    void OnRotate();
    void TurnFan(float degrees);
    void RotateSound(float speed);
    void TurnOnSonicMode();
    void TurnOffSonicMode();
    void OnPauseScreen(bool isShown);
    void Boom(const ShakeCameraData& shake);
    void UpdatePose();

    // Of its template
    engine::Ref<engine::SceneObject> gunTube;
    engine::Ref<PieMeshRender> pieMesh;
    engine::Ref<engine::Visual> waterMesh;
    engine::Ref<engine::ParticleSystem> soniBoomFx;
    ShakeCameraData spinShake, boomShake;

    std::vector<Ray> rays;
    std::size_t nextRay = 0;
    float untilNextRay = 0, currentBurningTimeLeft = 0, nextBurnTime = 0;
    float lastClick = -engine::kInfinity, refilledAt = 0;  // the tank shows full then; 0: as it is

    std::unique_ptr<TouchHandler> touchHandler;  // of the user
    engine::Ref<RotateIcon> rotateGunUI;
    float fanAngle = 0, wishedAngle = 0;  // degrees about the way that he looks
    float lastAngle = 0, lastAngleForMoment = 0;
    float rotateCount = 0;  // steps of 30 degrees; clockwise ones count up
    float sonicTriggerTime = 0, tubeSpeed = 0;
    float dragAmount = 0, sonicDragAmountTrigger = 0;  // degrees in a sixtieth of a second
    float pitch = 0, nextDragSoundTime = 0, expandAmp = 0.9f;
    bool isMomentumStarted = false, isSonicModeOn = false;
};

}  // namespace Orvale
