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

// A gun that fires a fan of laser beams. Where the beams end, a fire burns on for two seconds.
//
// The player turns the fan with a circling finger. A fast circle sets the fan spinning by itself, faster and
// faster, until it booms and strikes all enemies in the battle. This begins the sonic mode, in which the rays
// are five times as strong. When the fan slows down or the player stops firing, a second boom ends this
// mode. The code of turning and spinning is in smoke_horizon_gun_spin.cpp.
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
    // Called while a finger circles on the screen. `swipeDir` leads from the middle of the circle to the
    // finger, in pixels.
    void AnalogHandler(engine::Vec2 swipeDir, bool isCounterClockWise);

private:
    static constexpr const char *kFireLoop = "Smoking Horizon - 02. Fire From Gun Loop",
                                *kBurnLoop = "Smoking Horizon - 03. Fire On Environment Loop";

    static constexpr int kUsualPriority = 128;  // of sounds

    // One ray of the fan.
    struct Ray {
        engine::Ref<LaserEffect> beam;
        float length = 0;  // metres
        engine::Vec3 end;
        bool isInAir = true;  // the ray meets nothing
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
    void FollowMuzzle();                // moves the fan and the beams with the player's view
    void StrikeRay(std::size_t index);  // `index` is the ray's place in `rays`
    void HitRayPart(ZombiePartDetectOnHit& part, engine::Vec3 point);
    void DealBurningDMG();  // hurts all enemies in the fires at the ends of the rays
    void BurnZombie(ZombieBase& zombie) const;
    void UpdateWater(float percent);  // from 0 for an empty tank to 1 for a full one
    void UpdateWaterByCurBullets();
    void SetupCrosshair();
    void OnTargetPanelSetup(const OnTargetPanelSetupDoneEvent&) { SetupCrosshair(); }
    void ShowSmokingHorizonArrow(bool show);

    // ---- Turning
    bool IsMomentumActive();            // whether the fan spins by itself
    void RotatePieMeshByAnalogAngle();  // turns the fan after the finger
    void OnRotate();                    // lets the fan spin by itself
    void TurnFan(float degrees);
    void RotateSound(float speed);  // also begins and ends the sonic mode
    void TurnOnSonicMode();
    void TurnOffSonicMode();
    void OnPauseScreen(bool isShown);
    void Boom(const ShakeCameraData& shake);  // strikes all enemies in the battle
    void UpdatePose();  // widens or narrows the view, and sizes the arrows on the screen

    // Of its template
    engine::Ref<engine::SceneObject> gunTube;
    engine::Ref<PieMeshRender> pieMesh;
    engine::Ref<engine::Visual> waterMesh;
    engine::Ref<engine::ParticleSystem> soniBoomFx;
    ShakeCameraData spinShake, boomShake;

    std::vector<Ray> rays;
    std::size_t nextRay = 0;  // the ray that has struck last; the one after it is next
    // Seconds until a ray strikes, and until the fires go out.
    float untilNextRay = 0, currentBurningTimeLeft = 0;
    float nextBurnTime = 0;                // when the fires hurt enemies next
    float lastClick = -engine::kInfinity;  // when Fire last accepted a press
    float refilledAt = 0;                  // when the tank shows full during a reload; 0 without a reload

    std::unique_ptr<TouchHandler> touchHandler;  // null for all but the main player
    engine::Ref<RotateIcon> rotateGunUI;
    // Degrees: how far the fan is turned about the line of the view, and how far the finger wants it to be.
    float fanAngle = 0, wishedAngle = 0;
    // Degrees: where on its circle the finger was last, and where it was when `rotateCount` last changed.
    float lastAngle = 0;
    float lastAngleForMoment = 0;
    // Steps of 30 degrees that the finger has made: above 0 clockwise, below 0 the other way round.
    float rotateCount = 0;
    // `sonicTriggerTime` is half a second after the finger has begun to circle in its direction. `tubeSpeed`
    // is the speed, in degrees a second, at which the fan has last followed the finger.
    float sonicTriggerTime = 0, tubeSpeed = 0;
    // The speed at which the fan spins by itself, and the speed at which it booms. Both in degrees in a
    // sixtieth of a second. `dragAmount` is below 0 for a clockwise spin, and 0 while the fan follows the
    // finger.
    float dragAmount = 0, sonicDragAmountTrigger = 0;
    // `pitch` belongs to the latest sound of the turning fan: 1 for a slow fan, and 5 when it booms.
    // The next such sound may start at `nextDragSoundTime`. `expandAmp` is the size of the arrows on the
    // screen, which grow while the gun fires.
    float pitch = 0, nextDragSoundTime = 0, expandAmp = 0.9f;
    bool isMomentumStarted = false, isSonicModeOn = false;  // the fan spins by itself; it has boomed
};

}  // namespace Orvale
