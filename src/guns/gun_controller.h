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

// The gun in a player's hands: there is one GunController for each player, and it takes on the values and the
// model of the gun in the current slot. When the scene starts, it loads the models for all slots.
//
// `handStatus` says what the hands are doing. Most states end when their hand clip sends its event.
//
// A shot takes two frames: Fire plays the shot and takes a bullet from the clip. In the next frame the HUD
// looks for what the shot hits, and asks GetDamage for each hit.
class GunController : public engine::Component, public IDealDamage, public GunSkills {
    DESCRIBED(engine::Component)
public:
    static constexpr int kFrameOrder = -10;  // before the HUD
    static constexpr float DEFAULT_CAM_FOV = 45;

    GunController();
    ~GunController() override;

    // ---- Loading, and changing slots (gun_controller.cpp)
    // Takes up the gun in slot `indexEquip`. `first`: for the first time in a battle.
    void Init(int indexEquip, bool first);
    void LoadGun(int idGun, int skinindex);  // puts the gun's model into the hands
    bool ChangeGun();   // begins to change to the next slot; false if the player can't change now
    void LoadGunNow();  // changes to the next slot at once
    engine::Routine<> LoadAndInitGunFirstSlot();  // puts the gun away and takes up that of the first slot
    void UnLoadGun(bool needloadgun);  // `needloadgun`: the next slot's gun follows in the next frame
    void UnLoad();                     // at the end of the battle: destroys the models of all guns
    void Clear();                      // when the player leaves a battle
    void Respawn();                    // when the player is revived: shows the hands again
    void ResetHandPosition();          // moves the hands to their usual place at once
    void CheckHologramGun();           // nothing calls this

    GunType CurrentGunType() const { return gunConfig ? GunType{gunConfig->gunType} : GunType::Unknown; }
    bool Is(GunType type) const { return CurrentGunType() == type; }
    bool Is(GUNID id) const { return gunID == engine::Index(id); }
    // Whether the player holds the two revolvers, the only gun with one in each hand.
    bool isDoubleGun() const { return Is(GUNID::Magnum); }
    void OnPartCutOff(DetachedPart& piece);       // shows the gun's effect on a piece of an enemy's body
    const WeaponSkinRecord* CurrentSkin() const;  // null if the table has no row for this skin

    engine::Ref<PlayerController> playerController;
    engine::Ref<BulletController> bulletController;
    engine::Ref<CardEquipmentBehavior> cardEquipment;
    engine::Ref<HandAndGunAnimController> animController;
    std::unique_ptr<Orvale::CameraController> CameraController;
    std::unique_ptr<DoubleGunBase> doubleGun;

    int gunID = 0, skinIndex = 0;
    int curGunIndex = -1;              // the slot of the gun in his hands; -1 before the first Init
    int inBattleChangeGunCounter = 0;  // how often the player has changed guns in this battle
    // The gun's rows in four tables: how it shoots, what its hits do to a body, how it looks and moves in the
    // hands, and how its shots shake the view. The last is null for guns whose view moves by clips.
    UpgradeWeaponRecord* gunConfig = nullptr;
    const ConfigWeaponExtentRecord* gunExtentConfig = nullptr;
    const GunConfigRecord* gunRecord = nullptr;
    const GunReworkNewStatRecord* newGunStat = nullptr;
    GunLoader* gunLoader = nullptr;  // the current gun's models and clips; null while the hands are empty

    // Names that end with L belong to the left hand, which holds a gun only with the two revolvers.
    engine::Ref<engine::SceneObject> handModel;
    engine::Ref<engine::SceneObject> gunModel, gunModelL;            // the places in the hands for the guns
    engine::Ref<engine::SceneObject> gunModelChild, gunModelChildL;  // the models of the guns
    engine::Ref<engine::SceneObject> obFire, obFireL;  // the muzzles; shots go along their z axis
    // The component of a special gun, which shoots in a way of its own (GunBase). Null for plain guns.
    engine::Ref<GunBase> CurrentGun;
    engine::Ref<GunAnimEvent> gunAnim, gunAnimL;

    // ---- Stats (gun_controller_damage.cpp)
    void CalculateGunData();  // reads the stats from the tables
    // After a reload, the next three functions add what awakened cards give.
    void ReCalculateGunFireRate();
    void ReCalculateGunPower();
    void ReCalculateFatal();
    // These set factors on the values that Init has found. GunBuffs calls them with the product of all buffs.
    void UpdateFireRate(double rate);
    void UpdateIntoxication();  // special mission INTOXICATED: the less health, the faster the player fires
    void UpdateFireDamage(float rate) { damage = originalDamage * rate; }  // nothing calls this
    void UpdateCriticalRate(float rate) { fatalPercent = originalFatalPercent * rate; }

    double damage = 0, originalDamage = 0;   // the damage of one hit: now, and without buffs
    int fireRate = 0, originalFirerate = 0;  // milliseconds between two shots: now, and without buffs
    double lastFirerate = 1;                 // the factor that UpdateFireRate has set
    // The chance of a critical ("fatal") hit in per cent: now, without cards, with cards but without buffs.
    float fatalPercent = 0, baseFatalPercent = 0, originalFatalPercent = 0;
    int penetrateLimit = 0;           // how many targets a bullet passes through
    int PenetrationNow() const;       // the penetration limit; there is none while the player rages
    float iceBulletPercent = 0;       // a share of 1: the chance that a shot freezes enemies
    float DamageRate = 1;             // the factor on the damage from boosters and passes
    bool HaveDamageModifier = false;  // whether `DamageModifier` counts, which is so for special guns
    float DamageModifier = 1;
    float ExtHeadshotRate = 0;  // the chance in per cent that the skin turns a hit into a headshot
    // While the player aims down the sights: a factor on the spread and on how much the gun sways.
    float ZoomInAccuracyIncrease = 0.75f;
    bool buffAmmo = false, buffDamage = false;  // whether the battle has a booster for ammunition, for damage

    // ---- What a hit does
    double GetDamage(DamageType& damageType) override;
    bool IsForcedDead(ZombiePart part) override;
    // Starts the skills of the gun's skin that a hit can set off, with the next two functions.
    void CheckSpecialSkill(ZombieBase* zombie, double damage) override;
    void CheckIfLightOrFlameDamage(ZombieBase* zombie, double damage);
    void CheckIfSpecialSkill(ZombieBase* zombie, double damage);
    void GetGunDamageDone(double damage, DamageType dmgType);  // starts the skill of this damage type
    bool ActiveSurvivalDamage();                               // whether the Survival skill takes effect now
    // These two count hits for the Cybernetik skill, which doubles the damage after enough hits without a
    // critical one. Call the first function after a hit, and the second one after a whole shot.
    void BulletHitZombie();
    void FireDoneEnd();
    void SetLastHit() { isLastHit = true; }  // nothing reads `isLastHit`
    void UpdatetBrutalBeastKill();           // after each kill with the BrutalBeast skill
    static ZombiePart GetPartHit(const std::vector<BulletHit>& hits);  // the first part of an enemy in `hits`
    // The way from the muzzle to `desPoint`. `realDesPoint` becomes the first point that the shot hits.
    engine::Vec3 GetGunDirection(const std::vector<BulletHit>& hits, engine::Vec3 desPoint,
                                 engine::Vec3& realDesPoint) const;
    // With some skins the player has a button that makes his gun howl for a while. Its hits then do more
    // damage, and its trails are red.
    bool IsHowl() const { return _isHowl; }
    void GunHowl();
    void GunUnHowl();
    void PlayGunHowlEffect();  // shows a glow at the muzzle for as long as the gun howls

    double damageOverHeat = 0;    // the damage of the last hit; heat plays no part
    DamageType lastDamageType{};  // of the last hit; only set with the Cybernetik skill
    // One entry for each hit since Init. Showing the effect of a hit takes the last entry away.
    std::vector<DamageType> damageTypeRecords;
    // Whether only a card has made the last hit critical, whether the current shot has hit an enemy, and
    // whether the battle is won.
    bool critDamageByCard = false, hasHitZombie = false, isLastHit = false;
    engine::Vec3 lastTargetPoint;  // the end of the last shot's line

    // ---- Firing and reloading (gun_controller_firing.cpp)
    bool GunCanFire() const;  // whether the gun has bullets, and the hands are free
    // In spite of its name, `isFirstTime` is true for every shot of guns that play one clip for each shot. It
    // is false for guns with `isShoot3Steps`.
    void Fire(bool isFirstTime);
    void InitDoubleGun();  // creates `doubleGun`
    // Fires one shot of the revolvers' last volley. It takes no bullet from a clip.
    void FireOneSide(bool isRight);
    void SetTT();  // notes the time of a shot
    // Three functions end the fire. StopShotting leaves the trigger as it is, and StopShoting releases it.
    // DisableShoting also keeps the player from firing until EnableShoting.
    void StopShotting();
    void StopShoting();
    void DisableShoting();
    void EnableShoting() { IsStopShoting = false; }
    void IgnoreDoLastShot() { doLastShotAnim = true; }  // the gun may reload without showing its last shot
    void DoReload();               // begins a reload, unless the clip is full or the hands are busy
    void CheckAndReload();         // the same, but only if the gun is empty
    void ReloadDone();             // at the end of the reload clip: the bullets follow a moment later
    float GetReloadTime() const;   // seconds at the usual speed; 0 for the lightning gun
    float GetReloadSpeed() const;  // 1 for the usual speed

    bool isShoot3Steps = false;  // the gun has a clip each for the start, the middle and the end of its fire
    bool canHoldFire = false;    // the gun goes on firing while the button is held
    bool isShootStartDone = false;  // with `isShoot3Steps`: the next shot begins the second clip
    bool isStartShooting = false;   // with `isShoot3Steps`: whether the first or second clip is running
    bool IsStopShoting = false;     // the player is kept from firing; see DisableShoting
    bool isEndBattle = false;       // the battle is over, and the gun can't fire any more
    // With two revolvers: which hand fires next, whether both fire at once, and whether the last volley runs.
    bool isRightGunShooting = true, isTweenShooting = false, isUltimateShooting = false;
    bool isReloading = false;   // while the HUD shows the reload ring, see `offCrosshair`
    bool isLoading = false;     // while a gun is taken up or put away
    bool normalReload = false;  // the player himself has pressed the reload button of the bee gun
    float lastShotTime = 0;     // nothing reads this

    // ---- The hands' status (gun_controller_status.cpp)
    void SetStatusAndPlayAni(const SetStatusEvent& evt);  // starts the clips of a new status
    void DoIdle() { SetStatusAndPlayAni(TwoHandStatus::Idle); }
    // EndHandAnimationEvt reacts to the end of a hand clip. The other two call it in the next frame, or after
    // `timeLength` seconds.
    void OnEndHandAnimationEvt(GunAnimIdx animIdx);
    void StartHandAnimationEvt(GunAnimIdx animIdx, float timeLength);
    void EndHandAnimationEvt(GunAnimIdx animIdx);
    TwoHandStatus handStatus = TwoHandStatus::Idle;

    // ---- Spread and crosshair (gun_controller_accuracy.cpp)
    void DescreaseAccuracy();                       // a shot widens the spread
    void DescreaseAccuracyMoving(float deltaDist);  // a turn of the view widens it by `deltaDist`
    void IncreaseAccuracy();                        // lets the spread shrink to its least value
    void UpdateAccuracy() { curRadius = maxRadius * curAccuracy / 100; }  // after a change of `curAccuracy`
    void SetOffCrosshair(bool active) { offCrosshair = active; }          // nothing calls this

    // The spread in per cent of the widest one: 0 is the most accurate. "Descrease" in the functions above
    // makes this value larger, and "Increase" makes it smaller.
    float curAccuracy = 0;
    float curRadius = 0, maxRadius = 0;                      // the spread now, and the widest
    float crosshairMaxValue = 0, currentCrosshairValue = 0;  // the crosshair's size: the largest, and now
    // Whether the HUD shows the reload ring while this gun reloads. In spite of the name, the crosshair stays
    // on the screen, but it is as narrow as possible until the ring is full.
    bool offCrosshair = true;

    // ---- Kick and sway (gun_controller_motion.cpp)
    void TweenFieldOfView(float degrees, engine::Ease ease = engine::Ease::OutQuad);  // within 0.1 seconds
    // Special guns call this in each frame to move the view towards a pose of their own. `share` is how far
    // on the way it shall be, from 0 to 1. While the player aims down the sights, the pose is ignored.
    void ShiftView(float share, float fieldOfView, engine::Vec3 place);
    void RestView();  // puts the view back at once, unless the player aims down the sights
    // Shakes the view by up to `shake` degrees for `time` seconds. `vibrato` says how often it swings.
    void CameraShakeOverride(float shake, float time, int vibrato);
    // These move the hands within `duration` seconds: to the sights, and back to their usual place.
    void MoveHandPosition(engine::Vec3 position, engine::Vec3 rotation, float duration);
    void ResetHandPositionTween(float duration);
    static engine::Vec3 PerlinDir3(float seed, float t);  // a random direction that changes smoothly with `t`

    // ---- Flashes, trails and sounds (gun_controller_effects.cpp)
    // The muzzle of the hand that fires.
    engine::SceneObject& OBFire() const { return GetOBFire(isRightGunShooting); }
    engine::SceneObject& GetOBFire(bool isRight) const { return *(isRight ? obFire : obFireL); }
    const engine::Ref<Eff_BulletTrail>& GetBulletTrail(bool isRight) const {
        return isRight ? bulletTrail : bulletTrailL;
    }
    // With `isDefault`, both functions give the trails their usual colour.
    void SetBulletTrailColor(const engine::Colour& colour, bool isDefault);
    void RestoreBulletTrailColor(bool isDefault);
    void PlayFireEffect(std::string_view FlashEffect);  // the muzzle flash ("ef1" to "ef5") and its light
    void SetLightFx(bool active);                       // switches the light of the muzzle flash on or off
    static void UpdateEnvLightToPlayer(engine::SceneObject& light);  // nothing calls this
    void SetEFShootColor(std::string_view colorData);                // colours the muzzle flashes
    void BulletBurstEffect(engine::Vec3 des);   // some skins show this instead of the muzzle flash
    void BubbleBulletActive(engine::Vec3 des);  // some shots send a bubble, by the beer skill of a skin
    void DoFxOnZombie(engine::Vec3 position);   // the effect of a special gun on an enemy who was hit
    // The pool of projectiles, trails and the objects of skills.
    static engine::SpawnPool& spawnPool();
    engine::Ref<engine::SceneObject> PoolSpawn(const engine::TemplateRef& baseObj, engine::Vec3 position);
    // Gives the object back to the pool. `assignParent` also makes it a child of the pool again.
    void Despawn(engine::SceneObject& object, bool assignParent = false);
    void PlaySoundLoop(int effectID);  // until StopSound; `effectID` is an EffectID
    void StopSound();
    void PauseGunSound();
    void UnpauseSound();
    void OnShowUI(bool isShow);  // when the pause screen opens or closes
    // Special guns bring sounds of their own, and play them with these functions. Only those of the main
    // player are heard.
    void SetupSound(SoundPalette* soundPalette, engine::SceneObject* soundHolder);
    void Playsound(const std::string& soundName, engine::Vec3 position, float pitch, bool loop,
                   float fadeDuration, float volume);
    // `playTime` and `playFadeTime` have no effect: the sound plays to its end.
    void PlaySoundDuration(const std::string& soundName, engine::Vec3 position, float pitch, bool loop,
                           float fadeDuration, float volume, float playTime, float playFadeTime);
    void StopSound(const std::string& soundName, float fadeDuration);  // also stops it for the previous gun

    engine::Ref<Eff_BulletTrail> bulletTrail, bulletTrailL;
    bool UseOptSound = false;  // the special gun makes its own sounds, so this class plays none for its shots

    // ---- Projectiles that fly on by themselves (gun_controller_projectiles.cpp). Those that take a `part`
    // follow this part of an enemy. If it is null, they fly to `des`. `freezeBySkin` means that the shot
    // freezes enemies, and `powerFirstBullet` that the card PowerFirstBullet makes it stronger. A rocket
    // starts after `delay` seconds. `index` is its number within the shot, or -1 if it has a target.
    void FlameEffectMove(engine::Vec3 des, bool freezeBySkin, bool powerFirstBullet);
    void LaserBulletMove(engine::Vec3 des, bool freezeBySkin, bool powerFirstBullet, float degreesAside);
    void SawMove(engine::Vec3 fromPoint, engine::Vec3 des, bool freezeBySkin, bool powerFirstBullet);
    void SmokeTrailEffectMove(engine::Vec3 des);
    void AutoAimEffectMove(ZombiePartDetectOnHit* part, engine::Vec3 des, bool freezeBySkin,
                           bool powerFirstBullet);
    void RocketLauncherBulletMove(ZombiePartDetectOnHit* part, engine::Vec3 des, bool freezeBySkin,
                                  bool powerFirstBullet, float delay, int index);
    engine::Ref<engine::SceneObject> SpawnMyTrail(engine::Vec3 position);  // a random one of `myTrail`
    // With an electric gun, arcs run over an enemy who was hit, and over a piece that was cut off.
    void CreateElectricEffect(ZombieBase& zombie);
    void CreateElectricEffect_Dismember(engine::SceneObject& piece,
                                        const std::vector<engine::Ref<engine::SceneObject>>& points);

    std::vector<engine::TemplateRef> myTrail;  // the seekers of the AC12, which its skin can replace
    std::string strEffectLighting;             // the effect of the Laser's lightning

    // ---- The lightning gun is BrokenThor (broken_thor/gun_controller_broken_thor.cpp). GunType::Lightning
    // is another gun, the Laser.
    bool IsBrokenThorActive() const;    // the player holds the lightning gun
    bool IsBrokenThorOverheat() const;  // the player holds the lightning gun, and it must cool down
    bool IsRecovering() const;          // the gun can't fire, because it reloads or cools down
    void CheckShowBrokenThor();         // shows the lightning gun's rays, unless a cutscene is running
    void HideBrokenThor();              // hides its rays
    // These tell the lightning gun where its focused beam ends in this frame, and where a wall throws it
    // back.
    void UpdateBrokenThorStraight(engine::Vec3 destination, ZombiePartDetectOnHit* hitPart, bool freezeBySkin,
                                  bool powerFirstBullet);
    void UpdateBrokenThorReflect(engine::Vec3 destination, engine::Vec3 normal);

    std::unique_ptr<BrokenThorController> brokenThor;  // null until the player first holds a lightning gun

    // ---- The blaster (blaster/gun_controller_blaster.cpp)
    DESCRIBED_NESTED_ENUM(eBlasterDmgState, int, Normal = 0, xDmg = 1)
    struct BlasterData {
        static constexpr int NON_HIT_THRESHOLD = 3;       // so many bolts that hit count like one kill
        static constexpr int BLASTER_FIRE_THRESHOLD = 3;  // so many kills charge the strong bolt
        static double blasterXDmgRate();                  // the damage factor of the strong bolt
    };
    bool IsBlasterGun() const { return Is(GunType::Blaster); }
    // Whether the next bolt is a charged one ("xDmg").
    bool BlasterXdmgStatus() const { return blasterCountKill >= BlasterData::BLASTER_FIRE_THRESHOLD; }
    // Sends out a bolt.
    void BlasterFireDone(engine::Vec3 fromPoint, engine::Vec3 desPoint, bool freezeBySkin,
                         bool powerFirstBullet);
    void BlasterCalculateDmg(double& dmg);  // if the blaster is charged, uses up its charges for more damage
    void BlasterKillZb(const Blaster* blaster);            // after a kill by this bolt
    void OnBulletHitZombie(const Blaster& blasterBullet);  // counts the bolts that hit, for CheckNonHitTarget
    void CheckNonHitTarget();                         // adds a charge if enough bolts have hit without a kill
    void IncreaseCountKill() { ++blasterCountKill; }  // adds a charge
    void ResetBulletCount() { countBlasterBullet = 0; }
    void UpdateGunStatus();  // shows the charge on the gun, and sets the fire rate that belongs to it
    // The blaster hums while the player holds it, but only after the first of these calls.
    void BlasterBeginPlaySoundIdle() { isBeginSoundIdle = true; }
    void BlasterPlaySoundIdle(bool play);
    void SpawnXBlaster(engine::Vec3 position);  // shows the explosion of a charged bolt
    void FitBurstToView(const engine::Ref<engine::SceneObject>& burst) const;  // makes a near burst smaller

    eBlasterDmgState BlasterDmgState = eBlasterDmgState::Normal;
    int blasterCountKill = 0, countBlasterBullet = 0;  // charges; bolts that have hit since the last charge

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnSceneStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;

    engine::Routine<> LoadAllGun();
    bool TryLoad(int idGun);  // also true if the gun has been loaded before
    void InitGunStats();
    void SetUpModel(bool first);
    void FindModelParts();
    void SetupFirePos(engine::SceneObject& parent, bool right);
    float GetHeadShotRate() const;  // the value for `ExtHeadshotRate`
    void ShowHands(bool show);
    bool RotateSlots();         // takes up the gun in the next slot; false if there is only one
    void UpdateSlotRotation();  // calls RotateSlots in the frame after UnLoadGun

    void InitDamageAndSpread();
    void SetFireRate(int interval);       // milliseconds
    DamageType RollDamageType(int roll);  // decides by random numbers which type the next hit has
    double DamageOfType(DamageType type, double base, double bonus);
    void StartCyberDamage();
    engine::Routine<> UpdateGunHowlEffect(engine::Ref<engine::SceneObject> gunHowlEff);
    // Finds all that lies along a line. This also counts hits and headshots, so call it once for each shot.
    std::vector<BulletHit> Trace(engine::Vec3 fromPoint, engine::Vec3 des) const;

    bool MustReloadByItself() const;
    void DeliverShot();  // lets the HUD find what the shot of the last frame hits
    void Shoot();
    void BeginFiring();
    void GoOnFiring();
    void StartShootClip();
    bool MayBeeReload();
    void DoReloadAnim();
    void Refill();         // puts the bullets into the clip at the end of a reload
    bool HasAmmo() const;  // whether the reserve has bullets
    engine::Routine<> AutoReloadStart(float time);

    void BringGunUp();
    void EnterIdle();
    void EnterShootStart();
    void EnterShootIdle();
    void EnterReload();
    void TakeGunDown();
    void PlayClips(GunAnimIdx hand, GunAnimIdx gun);
    void PlayCameraClip(GunAnimIdx clip);
    void ShowUltimateHint(float seconds);  // announces the revolvers' last volley
    bool ShakesCameraPerShot() const;
    void OnGunUp();                                                    // when the gun is ready to fire
    engine::Routine<> SetStatus(std::shared_ptr<SetStatusEvent> evt);  // after the delay of `evt`
    engine::Routine<> EndHandAnimationAfter(GunAnimIdx animIdx, float seconds);

    float AimFactor() const;  // below 1 while the player aims down the sights
    void Spread(engine::Tween& tween, float target, float seconds);  // widens the spread and lets it shrink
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
    void UpdateSawDisplay();  // shows or hides the blade on the saw gun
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

    // ---- Set by the template
    bool CorrectGunPosForFullModelPlayer = false;  // for allies, who are seen as a whole and not as two hands
    std::vector<engine::Ref<engine::ParticleSystem>> effectFire;  // the muzzle flashes "ef1" to "ef5"
    engine::Ref<engine::ParticleSystem> EnviromentFlashEffect;
    engine::Ref<engine::Light> lightEffect;
    engine::Ref<engine::SoundSource> soundReload, soundChangeGun, gunAudioSource;
    // The usual trails. The model of a gun can bring others.
    engine::Ref<Eff_BulletTrail> cacheBulletTrail, cacheBulletTrailL;
    engine::Colour CybernetikBulletColor, SurvivalBulletColor;

    std::map<int, std::unique_ptr<GunLoader>> gunLoaderdic;  // by gun id
    std::set<int> failedGuns;  // guns without a model, so that each of them is logged only once
    const GunRotationDelay* newGunRotationDelay = nullptr;
    const MissionGunLight* gunLightByMission = nullptr;
    bool needLoadGun = false;     // the next slot's gun has still to be taken up
    bool firstChangeGun = true;   // the player has not changed guns yet
    double timeDelayLoadGun = 0;  // the time at which the last gun was put away; no delay

    std::vector<DamageType> shotRecordDamageType;  // the damage types of the current shot
    int brutalBeastKilledCount = 0;                // kills in the current series, see UpdatetBrutalBeastKill
    engine::Subscription brutalBeastEnd;
    bool _isHowl = false;
    double seenHP = 0;  // the player's health in the last frame

    bool fireEventStarted = false;       // a shot waits for DeliverShot, in the next frame
    bool doLastShotAnim = false;         // the bee gun has shown its last shot, and may reload
    bool enableHoldingFireTime = false;  // `holdingFireTime` counts while this is true
    bool playedVFX = false;              // the right revolver has glowed for its last bullet
    bool playedMagnumUltVFX = false;     // the view has announced the revolvers' last volley
    int recordBulletShot = 0;            // shots since the trigger was pressed
    engine::RoutineHandle delayedStatus, endOfAnimation, autoReload;

    static constexpr float minAccuracy = 0, maxAccuracy = 100;
    float alphaUpRadius = 0, alphaDownRadius = 0;  // how fast the spread grows and shrinks
    int shotsToMaxCrosshair = 4;
    // How much a single shot widens the crosshair, and a factor on how fast it shrinks again.
    float stepCrosshairValue = 0, crosshairRecoverAmplify = 1;
    float lastCrosshairValue = 0;  // the size that the HUD shows
    engine::Tween accuracyIncreaseTweener, accuracyDecreaseTweener, accuracyDecreaseMovingTweener;

    engine::Tween kick, handMove, zoom;
    float noiseSeedRot = 0, noiseSeedPos = 0, shotgunNoiseSeed = 0;
    float lastTimeLightFX = 0;  // when the muzzle's light was last switched on
    bool hasLightFx = false;
    engine::Ref<SoundPalette> _soundPalette, _previoursSoundPalette;

    engine::Ref<SawBulletAnimation> sawOnGun;
    bool spawnSawbullet = false;  // whether a blade lies on the gun

    engine::Ref<BlasterSignalLight> signalLight;
    engine::Ref<BlasterXDamageConvergence> xdamageConvergence;
    static constexpr int kChargedSoundSlot = 2;  // of SoundManager: the loop of a charged blaster
    int blasterOldFireRate = 0;                  // the interval between two shots without a charge
    float fovShiftValue = 0;  // from 0 for the normal view to 1 for that of a charged blaster
    // How far a charge widens the view, in degrees, and moves it along its z axis, in metres.
    float blasterFovXDmg = 20, blasterCameraXDmg = -0.6f;
    bool blasterIsPlayerSoundIdle = false, isBeginSoundIdle = false;
};

}  // namespace Orvale
