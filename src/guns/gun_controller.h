#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "config/tables/guns/config_upgrade_weapon.h"
#include "engine/core/event.h"
#include "engine/core/tween.h"
#include "engine/scene/template.h"
#include "guns/gun_anim_idx.h"
#include "guns/gun_skills.h"
#include "guns/i_deal_damage.h"
#include "guns/two_hand_status.h"
#include "terms/gun_id.h"

namespace engine {
class Light;
class ParticleSystem;
class SoundSource;
class SpawnPool;
}  // namespace engine

namespace Orvale {

class Blaster;
class BlasterSignalLight;
class BlasterXDamageConvergence;
class BrokenThorController;
class BulletController;
class CameraController;
class CardEquipmentBehavior;
class DoubleGunBase;
class DetachedPart;
class Eff_BulletTrail;
class GunAnimEvent;
class GunBase;
class GunLoader;
class HandAndGunAnimController;
class PlayerController;
class SawBulletAnimation;
class SoundPalette;
class ZombiePartDetectOnHit;
struct BulletHit;
struct ConfigWeaponExtentRecord;
struct GunConfigRecord;
struct GunReworkNewStatRecord;
struct GunRotationDelay;
struct ItemConfig;
struct MissionGunLight;
struct WeaponSkinRecord;
enum class DamageType : int;

// The gun in a player's hands. It loads the models of all his slots with its scene, and then lives through
// the states of TwoHandStatus, each of which ends with an event of its hand clip. Fire spends the bullet; the
// next frame hands the shot to the HUD, which finds what it hits and asks GetDamage for each hit.
class GunController : public engine::Component, public IDealDamage, public GunSkills {
    DESCRIBED(engine::Component)
public:
    static constexpr int kFrameOrder = -10;  // before the HUD
    static constexpr float DEFAULT_CAM_FOV = 45;

    GunController();
    ~GunController() override;

    // ---- Loading, and changing slots (gun_controller.cpp)
    void Init(int indexEquip, bool first);
    void LoadGun(int idGun, int skinindex);
    bool ChangeGun();
    void LoadGunNow();
    engine::Routine<> LoadAndInitGunFirstSlot();
    void UnLoadGun(bool needloadgun);
    void UnLoad();
    void Clear();
    void Respawn();
    void ResetHandPosition();
    void CheckHologramGun();

    GunType CurrentGunType() const { return gunConfig ? GunType{gunConfig->gunType} : GunType::Unknown; }
    bool Is(GunType type) const { return CurrentGunType() == type; }
    bool Is(GUNID id) const { return gunID == engine::Index(id); }
    bool isDoubleGun() const { return Is(GUNID::Magnum); }
    void OnPartCutOff(DetachedPart& piece);
    const WeaponSkinRecord* CurrentSkin() const;  // none when the table lacks it

    engine::Ref<PlayerController> playerController;
    engine::Ref<BulletController> bulletController;
    engine::Ref<CardEquipmentBehavior> cardEquipment;
    engine::Ref<HandAndGunAnimController> animController;
    std::unique_ptr<Orvale::CameraController> CameraController;  // from the scene's start on
    std::unique_ptr<DoubleGunBase> doubleGun;

    int gunID = 0, skinIndex = 0;
    int curGunIndex = -1;  // the slot
    int inBattleChangeGunCounter = 0;
    UpgradeWeaponRecord* gunConfig = nullptr;
    const ConfigWeaponExtentRecord* gunExtentConfig = nullptr;
    const GunConfigRecord* gunRecord = nullptr;
    const GunReworkNewStatRecord* newGunStat = nullptr;
    GunLoader* gunLoader = nullptr;  // none while the hands are empty

    engine::Ref<engine::SceneObject> handModel, gunModel, gunModelL;  // the hands, and what holds their guns
    engine::Ref<engine::SceneObject> gunModelChild, gunModelChildL;   // the guns
    engine::Ref<engine::SceneObject> obFire, obFireL;                 // the muzzles; shots go along z
    engine::Ref<GunBase> CurrentGun;                                  // only special guns have one
    engine::Ref<GunAnimEvent> gunAnim, gunAnimL;

    // ---- Stats (gun_controller_damage.cpp)
    void CalculateGunData();
    void ReCalculateGunFireRate();
    void ReCalculateGunPower();
    void ReCalculateFatal();
    // Factors on the values of Init.
    void UpdateFireRate(double rate);
    void UpdateIntoxication();  // in that special mission: the weaker the player, the faster he fires
    void UpdateFireDamage(float rate) { damage = originalDamage * rate; }
    void UpdateCriticalRate(float rate) { fatalPercent = originalFatalPercent * rate; }

    double damage = 0, originalDamage = 0;
    int fireRate = 0, originalFirerate = 0;  // milliseconds between two shots
    double lastFirerate = 1;
    float fatalPercent = 0, baseFatalPercent = 0, originalFatalPercent = 0;  // the base is without cards
    int penetrateLimit = 0;
    int PenetrationNow() const;  // without a limit while he rages
    float iceBulletPercent = 0;
    float DamageRate = 1;  // from boosters and passes
    bool HaveDamageModifier = false;
    float DamageModifier = 1;
    float ExtHeadshotRate = 0;
    float ZoomInAccuracyIncrease = 0.75f;  // on spread, recovery and sway behind the sights
    bool buffAmmo = false, buffDamage = false;

    // ---- What a hit does
    double GetDamage(DamageType& damageType) override;
    bool IsForcedDead(ZombiePart part) override;
    void CheckSpecialSkill(ZombieBase* zombie, double damage) override;
    void CheckIfLightOrFlameDamage(ZombieBase* zombie, double damage);
    void CheckIfSpecialSkill(ZombieBase* zombie, double damage);
    void GetGunDamageDone(double damage, DamageType dmgType);
    bool ActiveSurvivalDamage();
    void BulletHitZombie();
    void FireDoneEnd();
    void SetLastHit() { isLastHit = true; }
    void UpdatetBrutalBeastKill();
    static ZombiePart GetPartHit(const std::vector<BulletHit>& hits);
    engine::Vec3 GetGunDirection(const std::vector<BulletHit>& hits, engine::Vec3 desPoint,
                                 engine::Vec3& realDesPoint) const;
    bool IsHowl() const { return _isHowl; }
    void GunHowl();
    void GunUnHowl();
    void PlayGunHowlEffect();  // a glow at the muzzle, for as long as the gun howls

    double damageOverHeat = 0;  // of the last hit
    DamageType lastDamageType{};
    std::vector<DamageType> damageTypeRecords;  // since Init
    bool critDamageByCard = false, hasHitZombie = false, isLastHit = false;
    engine::Vec3 lastTargetPoint;

    // ---- Firing and reloading (gun_controller_firing.cpp)
    bool GunCanFire() const;
    void Fire(bool isFirstTime);
    void InitDoubleGun();
    void FireOneSide(bool isRight);  // a shot of a double gun's volley: at once, and without a bullet
    void SetTT();                    // notes the time of a shot
    void StopShotting();
    void StopShoting();  // also lets go of the trigger
    void DisableShoting();
    void EnableShoting() { IsStopShoting = false; }
    void IgnoreDoLastShot() { doLastShotAnim = true; }
    void DoReload();
    void CheckAndReload();
    void ReloadDone();
    float GetReloadTime() const;
    float GetReloadSpeed() const;

    bool isShoot3Steps = false, canHoldFire = false, isShootStartDone = false, isStartShooting = false;
    bool IsStopShoting = false, isEndBattle = false;
    bool isRightGunShooting = true, isTweenShooting = false, isUltimateShooting = false;
    bool isReloading = false;  // as the HUD shows it
    bool isLoading = false, normalReload = false;
    float lastShotTime = 0;

    // ---- The hands' status (gun_controller_status.cpp)
    void SetStatusAndPlayAni(const SetStatusEvent& evt);
    void DoIdle() { SetStatusAndPlayAni(TwoHandStatus::Idle); }
    void OnEndHandAnimationEvt(GunAnimIdx animIdx);  // in the next frame
    void StartHandAnimationEvt(GunAnimIdx animIdx, float timeLength);
    void EndHandAnimationEvt(GunAnimIdx animIdx);
    TwoHandStatus handStatus = TwoHandStatus::Idle;

    // ---- Spread and crosshair (gun_controller_accuracy.cpp)
    void DescreaseAccuracy();
    void DescreaseAccuracyMoving(float deltaDist);
    void IncreaseAccuracy();
    void UpdateAccuracy() { curRadius = maxRadius * curAccuracy / 100; }
    void SetOffCrosshair(bool active) { offCrosshair = active; }

    float curAccuracy = 0;  // per cent of the widest spread
    float curRadius = 0, maxRadius = 0;
    float crosshairMaxValue = 0, currentCrosshairValue = 0;
    bool offCrosshair = true;

    // ---- Kick and sway (gun_controller_motion.cpp)
    void TweenFieldOfView(float degrees, engine::Ease ease = engine::Ease::OutQuad);
    // In each frame: so far on the way to the pose of a special gun. Behind the sights the view rests.
    void ShiftView(float share, float fieldOfView, engine::Vec3 place);
    void RestView();  // at once, but not from behind the sights
    void CameraShakeOverride(float shake, float time, int vibrato);
    void MoveHandPosition(engine::Vec3 position, engine::Vec3 rotation, float duration);
    void ResetHandPositionTween(float duration);
    static engine::Vec3 PerlinDir3(float seed, float t);

    // ---- Flashes, trails and sounds (gun_controller_effects.cpp)
    engine::SceneObject& OBFire() const { return GetOBFire(isRightGunShooting); }
    engine::SceneObject& GetOBFire(bool isRight) const { return *(isRight ? obFire : obFireL); }
    const engine::Ref<Eff_BulletTrail>& GetBulletTrail(bool isRight) const {
        return isRight ? bulletTrail : bulletTrailL;
    }
    void SetBulletTrailColor(const engine::Colour& colour, bool isDefault);
    void RestoreBulletTrailColor(bool isDefault);
    void PlayFireEffect(std::string_view FlashEffect);
    void SetLightFx(bool active);
    static void UpdateEnvLightToPlayer(engine::SceneObject& light);  // switches its children off
    void SetEFShootColor(std::string_view colorData);
    void BulletBurstEffect(engine::Vec3 des);
    void BubbleBulletActive(engine::Vec3 des);
    void DoFxOnZombie(engine::Vec3 position);
    // The pool of bullets, trails and the objects of skills.
    static engine::SpawnPool& spawnPool();
    engine::Ref<engine::SceneObject> PoolSpawn(const engine::TemplateRef& baseObj, engine::Vec3 position);
    void Despawn(engine::SceneObject& object, bool assignParent = false);
    void PlaySoundLoop(int effectID);
    void StopSound();
    void PauseGunSound();
    void UnpauseSound();
    void OnShowUI(bool isShow);  // the pause screen
    // Of special guns, which bring sounds of their own. Only the main player's are heard.
    void SetupSound(SoundPalette* soundPalette, engine::SceneObject* soundHolder);
    void Playsound(const std::string& soundName, engine::Vec3 position, float pitch, bool loop,
                   float fadeDuration, float volume);
    void PlaySoundDuration(const std::string& soundName, engine::Vec3 position, float pitch, bool loop,
                           float fadeDuration, float volume, float playTime, float playFadeTime);
    void StopSound(const std::string& soundName, float fadeDuration);  // also if the last gun still plays it

    engine::Ref<Eff_BulletTrail> bulletTrail, bulletTrailL;
    bool UseOptSound = false;  // the special gun makes its own sounds

    // ---- What leaves the muzzle and goes on by itself (gun_controller_projectiles.cpp). What seeks a part
    // flies to `des` without one.
    void FlameEffectMove(engine::Vec3 des, bool freezeBySkin, bool powerFirstBullet);
    void LaserBulletMove(engine::Vec3 des, bool freezeBySkin, bool powerFirstBullet, float degreesAside);
    void SawMove(engine::Vec3 fromPoint, engine::Vec3 des, bool freezeBySkin, bool powerFirstBullet);
    void SmokeTrailEffectMove(engine::Vec3 des);
    void AutoAimEffectMove(ZombiePartDetectOnHit* part, engine::Vec3 des, bool freezeBySkin,
                           bool powerFirstBullet);
    void RocketLauncherBulletMove(ZombiePartDetectOnHit* part, engine::Vec3 des, bool freezeBySkin,
                                  bool powerFirstBullet, float delay, int index);
    engine::Ref<engine::SceneObject> SpawnMyTrail(engine::Vec3 position);  // one of the skin's, by chance
    void CreateElectricEffect(ZombieBase& zombie);
    void CreateElectricEffect_Dismember(engine::SceneObject& piece,
                                        const std::vector<engine::Ref<engine::SceneObject>>& points);

    std::vector<engine::TemplateRef> myTrail;
    std::string strEffectLighting;

    // ---- The lightning gun (broken_thor/gun_controller_broken_thor.cpp)
    bool IsBrokenThorActive() const;    // it is in his hands
    bool IsBrokenThorOverheat() const;  // and must cool down
    bool IsRecovering() const;          // he reloads, or it cools down
    void CheckShowBrokenThor();
    void HideBrokenThor();
    // The end of its focused beam in this frame.
    void UpdateBrokenThorStraight(engine::Vec3 destination, ZombiePartDetectOnHit* hitPart, bool freezeBySkin,
                                  bool powerFirstBullet);
    void UpdateBrokenThorReflect(engine::Vec3 destination, engine::Vec3 normal);

    std::unique_ptr<BrokenThorController> brokenThor;  // from the first time that he holds one

    // ---- The blaster (blaster/gun_controller_blaster.cpp)
    DESCRIBED_NESTED_ENUM(eBlasterDmgState, int, Normal = 0, xDmg = 1)
    struct BlasterData {
        static constexpr int NON_HIT_THRESHOLD = 3;       // bolts that hit count like a kill
        static constexpr int BLASTER_FIRE_THRESHOLD = 3;  // kills charge the strong bolt
        static double blasterXDmgRate();
    };
    bool IsBlasterGun() const { return Is(GunType::Blaster); }
    bool BlasterXdmgStatus() const { return blasterCountKill >= BlasterData::BLASTER_FIRE_THRESHOLD; }
    void BlasterFireDone(engine::Vec3 fromPoint, engine::Vec3 desPoint, bool freezeBySkin,
                         bool powerFirstBullet);
    void BlasterCalculateDmg(double& dmg);
    void BlasterKillZb(const Blaster* blaster);
    void OnBulletHitZombie(const Blaster& blasterBullet);
    void CheckNonHitTarget();
    void IncreaseCountKill() { ++blasterCountKill; }
    void ResetBulletCount() { countBlasterBullet = 0; }
    void UpdateGunStatus();
    void BlasterBeginPlaySoundIdle() { isBeginSoundIdle = true; }
    void BlasterPlaySoundIdle(bool play);
    void SpawnXBlaster(engine::Vec3 position);
    void FitBurstToView(const engine::Ref<engine::SceneObject>& burst) const;  // a near one is smaller

    eBlasterDmgState BlasterDmgState = eBlasterDmgState::Normal;
    int blasterCountKill = 0, countBlasterBullet = 0;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnSceneStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;

    engine::Routine<> LoadAllGun();
    bool TryLoad(int idGun);
    void InitGunStats();
    void SetUpModel(bool first);
    void FindModelParts();
    void SetupFirePos(engine::SceneObject& parent, bool right);
    float GetHeadShotRate() const;  // what the skin adds
    void ShowHands(bool show);
    bool RotateSlots();
    void UpdateSlotRotation();

    void InitDamageAndSpread();
    void SetFireRate(int interval);
    DamageType RollDamageType(int roll);
    double DamageOfType(DamageType type, double base, double bonus);
    void StartCyberDamage();
    engine::Routine<> UpdateGunHowlEffect(engine::Ref<engine::SceneObject> gunHowlEff);
    // Also counts hits and head shots, so call it once for each shot.
    std::vector<BulletHit> Trace(engine::Vec3 fromPoint, engine::Vec3 des) const;

    bool MustReloadByItself() const;
    void DeliverShot();
    void Shoot();
    void BeginFiring();
    void GoOnFiring();
    void StartShootClip();
    bool MayBeeReload();
    void DoReloadAnim();
    void Refill();
    bool HasAmmo() const;
    engine::Routine<> AutoReloadStart(float time);

    void BringGunUp();
    void EnterIdle();
    void EnterShootStart();
    void EnterShootIdle();
    void EnterReload();
    void TakeGunDown();
    void PlayClips(GunAnimIdx hand, GunAnimIdx gun);
    void PlayCameraClip(GunAnimIdx clip);
    void ShowUltimateHint(float seconds);
    bool ShakesCameraPerShot() const;
    void OnGunUp();
    engine::Routine<> SetStatus(std::shared_ptr<SetStatusEvent> evt);
    engine::Routine<> EndHandAnimationAfter(GunAnimIdx animIdx, float seconds);

    float AimFactor() const;
    void Spread(engine::Tween& tween, float target, float seconds);
    engine::Tween TweenAccuracy(float target, float seconds);
    void SetupCrossHair();
    void StepCrosshairOnFire();
    void StepCrosshairOnMove();
    void StepCrosshair(float cap);
    void RecoveryCrosshair();
    void ShowCrosshair(float value);
    void ResetAccuracy();

    void RestGun();
    void DoShakeLocalPosition();
    void DoRotateDelay();
    void IdleAnimOverride();
    void Kick();
    void KickTo(engine::Vec3 position, engine::Vec3 angles, float out, float back);
    void DoOverridePunchShotAnim();
    void DoOverridePunchShotgunShotAnim();

    void LoadGunEffect(const ItemConfig& item, int skin);
    void FillPool(const engine::TemplateRef& original, int count);
    static std::vector<engine::TemplateRef> SeekersOf(const std::string& picName, int skin);
    void UpdateSawDisplay();
    void InitBrokenThor();
    bool IsBeamOn() const;
    void SetUpTrails();
    void FlashSurroundings();
    void UpdateLightFx();
    void PlaySoundShoot();
    void PlaySoundShootStart();
    void PlaySoundShootEnd();
    std::string BurstEffectOfSkin() const;
    void PlayReloadSound();
    void PlayLoadSound();

    void InitForSpecialGun();
    void LoadGameObjBlasterNeeded();
    void BlasterCalculateFirerate();
    void BlasterUpdateSpecialFxOnGun(bool isGunBlaster);
    void SetSignalLight();
    void ActiveConvergenceFx(bool active);
    engine::Ref<engine::SceneObject> SpawnBlasterEffect(std::string_view name, engine::Vec3 position,
                                                        engine::Vec3 forward);
    void UpdateBlaster();
    void UpdateFovShift(float shift);

    // Of the template.
    bool CorrectGunPosForFullModelPlayer = false;
    std::vector<engine::Ref<engine::ParticleSystem>> effectFire;  // the muzzle flashes "ef1" to "ef5"
    engine::Ref<engine::ParticleSystem> EnviromentFlashEffect;
    engine::Ref<engine::Light> lightEffect;
    engine::Ref<engine::SoundSource> soundReload, soundChangeGun, gunAudioSource;
    engine::Ref<Eff_BulletTrail> cacheBulletTrail, cacheBulletTrailL;
    engine::Colour CybernetikBulletColor, SurvivalBulletColor;

    std::map<int, std::unique_ptr<GunLoader>> gunLoaderdic;
    std::set<int> failedGuns;  // whose error has been logged
    const GunRotationDelay* newGunRotationDelay = nullptr;
    const MissionGunLight* gunLightByMission = nullptr;
    bool needLoadGun = false, firstChangeGun = true;
    double timeDelayLoadGun = 0;

    std::vector<DamageType> shotRecordDamageType;
    int brutalBeastKilledCount = 0;
    engine::Subscription brutalBeastEnd;
    bool _isHowl = false;
    double seenHP = 0;  // the player's, in the last frame

    bool fireEventStarted = false, doLastShotAnim = false, enableHoldingFireTime = false;
    bool playedVFX = false;  // of the right revolver
    bool playedMagnumUltVFX = false;
    int recordBulletShot = 0;
    engine::RoutineHandle delayedStatus, endOfAnimation, autoReload;

    static constexpr float minAccuracy = 0, maxAccuracy = 100;
    float alphaUpRadius = 0, alphaDownRadius = 0;
    int shotsToMaxCrosshair = 4;
    float stepCrosshairValue = 0, crosshairRecoverAmplify = 1, lastCrosshairValue = 0;
    engine::Tween accuracyIncreaseTweener, accuracyDecreaseTweener, accuracyDecreaseMovingTweener;

    engine::Tween kick, handMove, zoom;
    float noiseSeedRot = 0, noiseSeedPos = 0, shotgunNoiseSeed = 0;
    float lastTimeLightFX = 0;
    bool hasLightFx = false;
    engine::Ref<SoundPalette> _soundPalette, _previoursSoundPalette;

    engine::Ref<SawBulletAnimation> sawOnGun;
    bool spawnSawbullet = false;  // it shows

    engine::Ref<BlasterSignalLight> signalLight;
    engine::Ref<BlasterXDamageConvergence> xdamageConvergence;
    static constexpr int kChargedSoundSlot = 2;
    int blasterOldFireRate = 0;
    float fovShiftValue = 0;
    float blasterFovXDmg = 20, blasterCameraXDmg = -0.6f;
    bool blasterIsPlayerSoundIdle = false, isBeginSoundIdle = false;
};

}  // namespace Orvale
