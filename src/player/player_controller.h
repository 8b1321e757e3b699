#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/per_run.h"
#include "engine/core/tween.h"
#include "engine/scene/template.h"
#include "player/i_enemy_target.h"

namespace engine {
class NavigationAgent;
class ParticleSystem;
}  // namespace engine

namespace Orvale {

class ArmorController;
class AutoAimManager;
class BulletController;
class CameraAnim;
class CardActivity;
class CardAwakenActivity;
class CardEquipmentBehavior;
class GrayscaleEffectAndroid;
class GunController;
class IZombieObjectBlocker;
class PointStandOnScene;
class SkillManager;
class SpAb;
struct ConfigPlayerPositionRecord;
struct FiringData;
struct GunTransformRecord;
struct PlayerMovingRecord;
enum class DamageType : int;

// Nomal is the usual state. BeginImmortal lasts for one frame, in which hits still count, and Immortal or
// Move follows. Move is the walk to another stand point.
DESCRIBED_ENUM(ePlayerState, int, Nomal = 0, BeginImmortal = 1, Immortal = 2, Dead = 3, Move = 4)
// The direction in which the player's view turns.
DESCRIBED_ENUM(PlayerRotVelocityDirection, int, None = 0, Up = 1, Down = 2, Left = 3, Right = 4)
DESCRIBED_ENUM(UnstableState, int, None = 0, Long = 1, Short = 2)  // without effect: see UpdateCameraUnstable
// How the player has last fired or acted. Enemies ask for this when they are hit: a chain saw, for example,
// cuts off limbs. FireMGL is the grenade launcher, and FireAIM a gun that aims by itself.
DESCRIBED_ENUM(LastAction, int, None = 0, FireNormal = 1, FireShotGun = 2, FireMGL = 3, FireAIM = 4,
               Grenade = 5, Revive = 6, FireLighting = 7, FireRocketLauncher = 8, FireMultiRayLaser = 9,
               ChainSaw = 10, BrokenThor = 11, SmokingHorizon = 12, Bee = 13, Pinwheel = 14)
// How a drag turns the view in UpdateCamera. With NORMAL and type 1, twice the drag turns the view twice as
// far. Type 2 squares the drag, so that fast drags turn the view much farther than slow ones. Type 3 lies
// between.
DESCRIBED_ENUM(SmoothType, int, SMOOTH_TYPE_NORMAL = 0, SMOOTH_TYPE_1 = 1, SMOOTH_TYPE_2 = 2,
               SMOOTH_TYPE_3 = 3)

// A player in a battle: the user himself, or a computer player (BotController). The user's object is his eye:
// the camera, the hands and the gun are below it in the scene, and he looks around by turning it. Only the
// mouse and the bot turn the object at once. Everything else sets `destinationRot`, and the object then turns
// there smoothly.
class PlayerController : public engine::Component, public IEnemyTarget {
    DESCRIBED(engine::Component)
public:
    static constexpr float RADIUS_BEHIT = 3;          // has no effect: see IEnemyTarget::behitRadius
    static constexpr float PlayerStandHeight = 1.7f;  // metres from the ground to his eye

    PlayerController();
    ~PlayerController() override;

    // ---- A battle (player_controller.cpp)
    virtual void Init();        // prepares him for a battle
    void UnLoad();              // puts the gun away, and stops turning his view
    void Clear();               // releases what the gun and the skills still hold when the battle is left
    void Replay();              // nothing calls this
    virtual void FindCamera();  // sets `mainCamera`
    static engine::Vec3 GetPlayerPostion();  // the place in which the tables put him in this battle
    void RefreshHpAndMp();   // gives him the health and mana with which a battle or a new life begins
    void SetUpHandActive();  // shows `UpHandMesh` if he holds the Vulcan

    int Priority() const override { return 1; }
    bool IsMain() const override;    // whether this is the user's own player
    bool IsRelatingToMain() const {  // whether this is the user's own player or his hologram
        return IsMain() || (isHologram && hologramOwner && hologramOwner->IsMain());
    }
    bool isDead() const override { return _curHP <= 0; }  // has no health left; compare AlreadyDead
    float behitRadius() const override { return RADIUS_BEHIT; }
    engine::SceneObject& GetTransform() const override { return Object(); }

    std::string name;          // nothing reads this
    int level = 0, curXP = 0;  // nothing reads these
    int id = 0;                // the player's number among the players of this battle
    ePlayerState currentPlayerState = ePlayerState::Nomal;
    LastAction lastAct = LastAction::None;
    int lastGunKillZombie = 0;  // always 0: nothing counts these kills
    bool isPaused = false;      // true for a hologram that is not in the battle at the moment
    bool isHologram = false;    // whether this is a double that a gun skill of `hologramOwner` has sent
    engine::Ref<PlayerController> hologramOwner;
    // The holograms that are fighting now.
    static inline engine::PerRun<std::vector<engine::Ref<PlayerController>>> holograms;

    engine::Ref<GunController> gun;
    engine::Ref<BulletController> bulletController;    // counts the bullets in his clips
    engine::Ref<CardEquipmentBehavior> cardEquipment;  // the cards that change his gun
    engine::Ref<ArmorController> armor;
    engine::Ref<CameraAnim> cameraAnim;
    std::unique_ptr<SkillManager> skillMng;          // null before Init
    std::unique_ptr<AutoAimManager> autoAimManager;  // null before Init
    std::unique_ptr<FiringData> firingData;

    // ---- Health (HP), and mana (MP). Special abilities cost no mana at present, so it has no use. Each
    // change sets `isChangeHP` or `isChangeMP`. If `isChangeHP` is set, the HUD draws the health anew, and
    // clears the flag.
    double maxHP() const { return _maxHP; }
    double curHP() const { return _curHP; }
    double regHP() const { return _regHP; }
    double CurShield() const { return curShield; }
    double maxMP() const { return _maxMP; }
    double curMP() const { return _curMP; }
    double regMP() const { return _regMP; }
    void SetMaxHP(double value) {
        _maxHP = value;
        isChangeHP = true;
    }
    void SetCurHP(double value) {
        oldHp = _curHP;
        _curHP = value;
        isChangeHP = true;
    }
    void SetRegHP(double value) {  // the health that he regains in a second; always 0 at present
        _regHP = value;
        isChangeHP = true;
    }
    void SetCurShield(double value) {
        curShield = value;
        isChangeHP = true;
    }
    void SetMaxMP(double value) {
        _maxMP = value;
        isChangeMP = true;
    }
    void SetCurMP(double value) {
        _curMP = value;
        isChangeMP = true;
    }
    void SetRegMP(double value) {  // the mana that he regains in a second; nothing calls this
        _regMP = value;
        isChangeMP = true;
    }
    double CurrentHpRate() const { return _curHP / _maxHP; }

    bool isChangeHP = false, isChangeMP = false;
    double oldHp = 0;  // the health before its last change
    // The shield takes damage before his health does. `MaxShield` is its full value, and `OldShield` its
    // value after the last hit.
    double MaxShield = 10, OldShield = 0;
    double dameTake = 0;  // all damage that his armour has let through, until a rage ends; nothing reads this

    // ---- Being hit, death and new life (player_controller_hits.cpp)
    void BeHit(double dame, ZombieModel myModel, ZombieBase* attacker = nullptr, bool isIgnoreArmor = false,
               OBThrowByZombie* objThrow = nullptr) override;
    bool CheckDefenceSkills(const ZombieBase* attacker) const;  // whether one of his skills blocks the hit
    void ActiveCardShieldUpImmediate();                         // gives him a full shield
    void LetGoOfShield(const CardActivity& shield);  // a shield calls this before it goes back to its pool
    void PlayEffectShieldUp(ZombieBase* attacker);   // shows how much of the shield is left
    void PlusHeath(double value);                    // heals him
    // In the special mission THE_CURSED_BOND, each shot costs him `value` health.
    void ApplyTheCursedBondEffect(double value);
    virtual void PlayerDead();  // lets the player die
    void DoDead();              // ends the battle as lost
    void CameraLose();          // lets his view fall to the ground
    void CameraBossDead();      // shakes his view, because a boss falls
    // There are two ways back to life. In a squad raid each dead player respawns by himself after a while.
    // With `shield`, nothing hurts him for the first seconds. In other battles the user can pay to be
    // revived. With `isUseGrenades`, a blast in front of him then begins his new life.
    virtual void Respawn(bool shield);
    void Revive(bool isUseGrenades);
    // Protects him from all hits for `time` seconds, or for `timeImmortal` seconds when `time` is -1. The
    // protection ends early after `immortalHitCount` hits; -1 sets no such limit.
    void Immortal(float time = -1, int immortalHitCount = -1);
    ePlayerState GetCurrentState() const { return currentPlayerState; }
    // True once he has died. isDead() is true as soon as he has no health left, when a card or a skill may
    // still save him.
    bool AlreadyDead() const { return currentPlayerState == ePlayerState::Dead; }

    engine::Event<> OnMainBeHit;  // after each hit on the user himself that he has not dodged
    // Skills that can block hits on him. Each of them removes itself from the list when it ends.
    std::vector<IZombieObjectBlocker*> blockDamSkills;
    float timeImmortal = 8;         // seconds that the protection usually lasts
    float timeImmortal2 = 0;        // seconds that the current protection lasts
    float currentTimeImmortal = 0;  // seconds that it has lasted already
    bool isUsingImmortalHitCount = false;
    int immortalHitCount = 0;         // hits that the current protection still takes
    float respawnCountdownTime = 0;   // seconds until a dead player of a squad raid comes back
    bool canRevive_RaidBoss = false;  // in the daily raid: whether its pass still saves him once from death
    // Seconds for which each shot still jerks the view, because the boss Chief has hit him with lightning.
    float chiefLightingStunTime = 0;

    // ---- Rage: for some seconds the enemies are slow, the world is grey, and nothing hurts the player
    void PlayerPow();    // begins the rage
    void PlayerUnPow();  // ends the rage
    bool IsPow() const { return pow; }
    bool HasPow() const { return pow; }     // the same as IsPow
    void ShowGrayScaleEffect(bool isShow);  // the grey of a rage
    // The grey of slow motion after quick kills. It comes and goes within `totalTime` real seconds.
    void ShowGrayScaleEffectKeepWarm(bool isShow, float totalTime = 0);
    bool pow = false;  // whether he is in a rage
    // Whether he has been in a rage in this battle. In endless battles, this is only true during a rage.
    bool powed = false;

    // ---- Firing and changing guns. Fire only tells the gun to shoot. In its next frame the gun hands the
    // shot to the HUD, which finds out what it hits.
    void Fire(bool isFirstTime);  // `isFirstTime`: the trigger has just been pressed
    // Nothing in the game calls the next four functions. SwitchGunImmediate changes guns without the usual
    // movement of the hands.
    void LockGunFire(bool isLock);
    bool IsAimOnZombie() const;  // whether an enemy is under the crosshair
    void SwitchGunImmediate();
    bool ReadyForSwitchImmediate() const;
    bool isLocked = false;     // whether the gun may not fire: see LockGunFire
    float skipshotintime = 0;  // seconds for which the trigger is ignored after SwitchGunImmediate

    // ---- Looking (player_controller_look.cpp)
    // Turns the view by the drag of a finger, in pixels. `smType` is ignored: this function never smooths.
    void NewUpdateCamera(engine::Vec2 touchDeltaPosition, int smType = 0);
    void TurnWithMouse(engine::Vec2 moved);                                 // pixels
    void UpdateCamera(engine::Vec2 touchDeltaPosition, SmoothType smType);  // the older way; nothing calls it
    void SetPlayerRotation(const engine::Rotation& newRot);                 // the view then turns to `newRot`
    static engine::Vec2 GetAvarageDeltaPos(const std::vector<engine::Vec2>& listIn);  // returns the sum
    float GetTouchAcceleration() const { return touchAcceleration; }
    void SetTouchAcceleration(float value) { touchAcceleration = value; }
    void StartRotate();                    // from now on the view follows `destinationRot`
    float ClampRotate(float angle) const;  // the yaw nearest to `angle` to which he may turn
    void LockRotationAutoMode();  // brings the view back within his limits after the bot has turned it
    void UpdateCameraUnstable();  // nothing calls this
    void ActiveADS(bool active);  // begins or ends aiming down the gun's sights (ADS)
    void ResetGunHolder();        // ends aiming down the sights, and clears `isAds`

    engine::Rotation destinationRot;       // the view to which he is turning
    engine::Rotation destinationRot_Idle;  // nothing reads this
    float minimumY = -80, maximumY = 80;   // the lowest and the highest pitch in degrees; up is positive
    float PlayerRotationDefaltY = 0;       // the yaw with which he begins the battle
    float rotationX = 0, rotationY = 0;    // the yaw and the upward pitch to which the last drag led
    float touchAcceleration = 0.75f;       // has no effect
    // Multiplies the sensitivity that the user has set. This is 1 unless he steers a flying arrow.
    float dragFactor = 1;
    bool canBeRotated = false;  // whether the view follows `destinationRot`
    bool LockRotation = false;  // keeps the view where it is
    bool LockMoveCam = false;   // ignores drags only, so that the game can still turn the view
    bool isRotateLeft = true;   // nothing reads this
    bool isUnstable = false;    // always false
    UnstableState unstableState = UnstableState::None;
    engine::Vec2 CurrentRotVelocity;  // degrees in a sixtieth of a second; left and up are positive
    PlayerRotVelocityDirection CurrentRotVelocityDirection = PlayerRotVelocityDirection::None;
    // Gives the old and the new direction. Nothing in the game listens.
    engine::Event<PlayerRotVelocityDirection, PlayerRotVelocityDirection> OnRotVelocityDirectionChanged;
    const GunTransformRecord* gunADS = nullptr;  // how the gun is held when he aims down its sights
    bool isAds = false;                          // whether he aims down the sights now
    bool isTriggerAdsBtn = false;                // nothing reads this
    engine::Ref<engine::SceneObject> gunHolder;  // nothing reads this

    // ---- Walking to other stand points (player_controller_walk.cpp)
    void MoveToNewPosition(std::vector<PlayerMovingRecord*> records);  // several walks, one after another
    void MoveToNewPosition(const PlayerMovingRecord& record);
    static engine::Vec3 GetNereastPosOnNav(engine::Vec3 startPosition);  // the nearest place to walk on
    engine::SceneObject& GetViewMainPlayer() const { return Object(); }
    bool EnablePlayerMove = false, UseMoving = false;  // the game never sets these to true
    bool isMoving = false;                             // whether he is walking to another stand point
    // Walks to the place `_targetOnRoute`, where the limits of his view are those of the last stand point.
    // OnFrame calls this with `_tmpMoveRecord` when `_delayStartMove` seconds have passed, but nothing in the
    // game sets a delay.
    void DoMove(const PlayerMovingRecord& record);
    const PlayerMovingRecord* _tmpMoveRecord = nullptr;
    float _delayStartMove = 0;
    engine::Vec3 _targetOnRoute;
    std::uint16_t PlayerMovePos = 0;                  // the stand point of the last DoMove
    engine::Event<ePlayerState> OnPlayerMovingState;  // nothing in the game listens

    // ---- Steps on a grid of stand points, and smooth movements (player_controller_steps.cpp). Only the test
    // scene Yard has such a grid, so the steps do nothing in the game's battles.
    static engine::Ref<PointStandOnScene> FindPointStandOnScene();
    // Tells him at which point of the grid he stands now. Line 0 is the front line.
    void SetDefaultStandPos(int lineD, int columD) {
        lineStand = lineD;
        columStand = columD;
    }
    void StepFoward() { Step(-1, 0); }
    void StepBack() { Step(1, 0); }
    void StepLeft() { Step(0, -1); }
    void StepRight() { Step(0, 1); }
    void UpdateMainPlayerStand(engine::Vec3 position);  // lets him glide to `position`
    float speedPlayerMove = 3;  // metres a second from one point of the grid to the next
    // These move or turn an object within `time` seconds. Nothing in the game calls them.
    static engine::Routine<> MoveObject(engine::Ref<engine::SceneObject> target, engine::Vec3 startPos,
                                        engine::Vec3 endPos, float time);
    static engine::Routine<> RotateObject(engine::Ref<engine::SceneObject> target, engine::Rotation startRot,
                                          engine::Rotation endRot, float time);
    static engine::Routine<> MoveAndRotateObject(engine::Ref<engine::SceneObject> target,
                                                 engine::Vec3 startPos, engine::Vec3 endPos,
                                                 engine::Rotation startRot, engine::Rotation endRot,
                                                 float time);

    // ---- Skills (player_controller_skills.cpp)
    // Both functions move the skills that stand beside him, such as his wind wall, to his place.
    void CheckInitSkill();
    void SetupWindWallSkill();
    // Whether the skill ExplosiveTouch is running, which turns his view from enemy to enemy.
    bool IsActiveSkillExplosiveTouch() const;
    // After a hit on `target`, draws a random number for each of the gun's older skills (`kHitSkills` in the
    // source), and launches the skills that take effect. `byGun` is false for a hit by a skill, and
    // `bySpecialAbility` true for a blast.
    void LaunchSkillsOfHit(ZombieBase& target, engine::Vec3 hitPoint, double dmg, bool byGun,
                           bool bySpecialAbility);
    // `target` is null if the shot has hit nobody.
    void LaunchSkill(DamageType skill, ZombieBase* target, engine::Vec3 hitPoint, double dmg);
    void InitTrapperEff(ZombieBase& target, double dmg);  // launches the skill Trapper

    // ---- Special abilities and blasts (player_controller_blasts.cpp)
    using Vec3 = engine::Vec3;
    // Special abilities that the player would start himself. The game has no button for them.
    bool IsSpAbReady(const SpAb& spAb) const;
    bool IsFireSpAbReady() const { return IsSpAbReady(*spAbFire); }
    bool IsFireEnvirSpAbReady() const { return IsSpAbReady(*spAbFireEnvir); }
    bool IsNovaSpAbReady() const { return IsSpAbReady(*spAbIce); }
    bool IsLightningSpAbReady() const { return IsSpAbReady(*spAbLight); }
    void UseSpAb(SpAb& spAb);
    void UseFireSpAb() { UseSpAb(*spAbFire); }
    void UseFireEnvirSpAb() { UseSpAb(*spAbFireEnvir); }
    void UseNovaSpAb() { UseSpAb(*spAbIce); }
    void UseLightningSpAb() { UseSpAb(*spAbLight); }
    // Moves the ability's bullet from one point to the next. True when the bullet has hit something on the
    // way.
    bool UseSpAbCallBack(SpAb& spAb, Vec3 fromPoint, Vec3 toPoint);

    // Whole blasts. Each shows its effect, plays its sound, and hits the enemies around it. MiniGrenades are
    // the shots of the grenade launcher. With `freezeBySkin`, a skill of the gun's skin also freezes the
    // enemies. `powerFirstBullet` is true for the first shot after a reload, which the card PowerFirstBullet
    // makes stronger.
    void UseGrenades(Vec3 pos);
    void UseMiniGrenades(Vec3 pos, bool freezeBySkin, bool powerFirstBullet);
    void UseRocketLauncherExplosion(Vec3 pos, double damage, bool freezeBySkin, bool powerFirstBullet);
    void UseRocketLauncherExplosionMini(Vec3 pos, double damage, bool freezeBySkin, bool powerFirstBullet);
    void UseChainSawExplosionMini(Vec3 pos, double damage, bool freezeBySkin);
    // Fires a bullet of this gun from its muzzle. `frompoint` is ignored.
    void UseSoundBreakerBullet(Vec3 frompoint, Vec3 forward, bool freezeBySkin);
    void UseWildLotusExplosion(Vec3 pos, float multiSize);  // `multiSize`: a factor for the effect's size
    void UseDecimatorExplosion(ZombieBase& zombieBase);
    void UseTrapperExplosion(ZombieBase* zombieBase, Vec3 pos, double dmg);  // `zombieBase` is ignored
    void UseFireworkExplosion(double dmg, Vec3 pos);
    void UseVirusExplosion(Vec3 pos);
    void UseDroneExplosion(Vec3 pos, double damage, DamageType damageType);  // `damageType` is ignored
    void UseFireSpAbForBombExplosion(Vec3 pos, double damage);

    // These only hit the enemies around `pos`: most show no effect and play no sound.
    void UseSpAb(SpAb& spAb, Vec3 pos, bool powerFirstBullet);
    // Nothing in the game calls the next three functions. FireEnvir is the blast of a barrel, and Nova that
    // of ice.
    void UseFireSpAb(Vec3 pos) { UseSpAb(*spAbFire, pos, /*powerFirstBullet=*/false); }
    void UseFireEnvirSpAb(Vec3 pos);
    void UseNovaSpAb(Vec3 pos);
    void UseFireSpecial(Vec3 pos);  // kills whatever it reaches
    void UseFireSpAbForGrenades(Vec3 pos);
    void UseFireSpAbForMiniGrenades(Vec3 pos);
    void UseFireSpAbForRocketLauncher(Vec3 pos, double damage, bool powerFirstBullet);
    void UseFireSpAbForRocketLauncherMini(Vec3 pos, double damage, bool powerFirstBullet);
    void UseFireSpAbForChainSaw(Vec3 pos, double damage);
    void UseFireSpAbForWildLotusExplosion(Vec3 pos, double damage);
    void UseFireSpAbForDecimatoroExplosion(Vec3 pos, double damage);
    void UseFireSpAbForTrapperExplosion(Vec3 pos, double damage);
    void FireworkExplosion(Vec3 pos, double damage);
    void UseSpAbForVirusExplosion(Vec3 pos, double damage);
    void UseFireSpAbForDroneExplosion(Vec3 pos, double damage);
    // `stune_time`: the seconds for which the enemies are stunned.
    void UseSpAbForSunShine(Vec3 pos, double damage, std::uint8_t stune_time);

    void OnThrowingGrenades();  // lets a hologram throw a grenade; nothing in the game calls this
    void DoGrenadeExplode(const engine::SceneObject& target);  // throws a grenade from the place of `target`
    void CameraGrenadesExplose();                              // shakes the view as after a blast
    void PlayEffectMiniGrenades(Vec3 pos);
    void ShowSkillPopup(DamageType skill) const;  // shows the skill's name on the HUD
    double RollGunDamage();  // the damage that a shot of his gun would do now, with its random part

    // One ability for each kind of blast. Null before Init.
    std::unique_ptr<SpAb> spAbFire, spAbFireRaidboss, spAbFireSpecal, spAbFireEnvir, spAbFireRocketLauncher,
        spAbFireRocketLauncherMini, spAbWildLotusExplosion, spAbDecimatorExplosion, spAbFireworkExpl,
        spAbSunShine, spAbVirusExplosion, spAbDroneExplosion, spAbFireMiniGrenade, spAbTrapper, spAbBomb,
        spAbIce, spAbLight;
    static constexpr float speedSkill = 10;     // metres a second: the speed of the fire ability's bullet
    static constexpr float radiusSkill = 0.1f;  // metres: the radius of that bullet
    static constexpr const char* strExplosionMiniGrenades = "Effects/FX Explosion MiniGrenades";
    engine::Ref<engine::SceneObject> grenadesPos;  // from where he throws grenades, or null for his own place

    // ---- Strikes that some gun skins call down on enemies (player_controller_strikes.cpp). `range`: metres
    void UseLightning(Vec3 posEffect, float range, double lightingdamage, bool fromskill, bool skipboss);
    void UseHellFire(Vec3 posEffect, float range, double firedamage);
    void UseHadesSkill(ZombieBase* zombie);                 // launches the skill Hades; null does nothing
    void UseZeusSkill(ZombieBase& zombie, Vec3 posEffect);  // launches the skill Zeus
    void UseSunShine(double damage, std::uint8_t stune_time);
    void SetFogEffect(float fogDensity);  // does nothing where the place has fog of its own
    void UnsetFogEffect();
    void PlayLightingShow();  // lets harmless lightning crackle around him

    static constexpr Vec3 zeusBoltPos{0, 10, 0};  // where the bolt of Zeus begins, measured from its target
    engine::TemplateRef sunStrikePrefab;
    engine::Ref<engine::ParticleSystem> lightningShow;

protected:
    void OnSceneStart() override;
    void OnFrame() override;
    virtual void PlayerStateNormal();  // called in each frame while he lives and stands: the bot may play

private:
    void PlaceAtStandPoint();
    void UpdateState();
    void UpdateOverNurture();
    void Regenerate();
    void UpdateCursedBond();
    engine::Routine<> SwitchGun();
    engine::Ref<GrayscaleEffectAndroid> AddGrayScaleEffect(float rampOffset);

    bool CanBeHit() const;
    // True when his protection takes the hit. A protection that is limited to some hits then has one less.
    bool TakeAsImmortal();
    bool DodgesByAwakenedCard(ZombieBase* attacker);
    double ProtectNewPlayer(double dame);
    void TakeOnShieldAndHealth(double rest, ZombieBase* attacker);
    void UseLastChances();  // lets a card or the pass of the daily raid save him from death
    void PlayHitEffect();
    void ShowHurtReaction(ZombieBase& attacker, OBThrowByZombie* objThrow);
    void ShowHurtReaction(ZombieModel myModel);  // `myModel`: the kind of enemy
    engine::Routine<> HideModelHandAndGun(float delay);

    bool IsViewHeld() const;
    bool IgnoresDrag() const;
    engine::Vec2 TurnByHand(engine::Vec2 moved, float slowing);
    engine::Vec2 TurnBy(engine::Vec2 degrees);
    engine::Routine<> AlwaysRotateObject();
    void UpdateRotVelocity();
    void UpdateRotVelocityDirection();

    void CreateAbilities();
    void UpdateAbilities();
    SpAb& GrenadeAbility() const;
    void UseSpAbThen(SpAb& spAb, Vec3 pos, void (PlayerController::*onFinished)());
    void OnfinishedGrenade();
    void OnfinishedFireEnvir();
    void OnfinishedNova();
    void OnfinishedFireSpecial();

    void InitNavigation();
    engine::Routine<> WalkOn();
    bool BeginWalk(const PlayerMovingRecord& record, const ConfigPlayerPositionRecord* point, Vec3 goal);
    void UpdateDelayedMove();
    void UpdatePlayerPos();
    void TurnContainer(float distanceLeft);
    void Arrive();
    void Stand();  // lets enemies attack him again after a walk
    void Step(int lines, int colums);

    double _maxHP = 0, _curHP = 0, _regHP = 0, _maxMP = 0, _curMP = 0, _regMP = 0, curShield = 0;
    double curDecreaseHP = 0;   // health that his shots have cost, but that he hasn't lost yet
    double regTimeCounter = 0;  // when the player last regained health, in real seconds
    float timeregenthp = 0;     // when the player's health grows next in the special mission OVER_NURTURED
    float lastTimePlaySoundBehit = -1;
    float preTime = -1;           // when the player last fired
    float lasttimeswitchgun = 0;  // when the player may change guns again
    // The running effects of the cards that give him a shield and let him dodge hits.
    engine::Ref<CardActivity> CardActivityShieldUp;
    engine::Ref<CardAwakenActivity> cardAwakenActivity_Dodged;
    engine::Ref<engine::SceneObject> UpHandMesh;                  // only shows with the Vulcan
    engine::Ref<GrayscaleEffectAndroid> grayScaleEffect;          // for rage
    engine::Ref<GrayscaleEffectAndroid> grayScaleEffectKeepWarm;  // for slow motion after quick kills
    engine::RoutineHandle switchgun, rotating;                    // SwitchGun and AlwaysRotateObject

    float blX0 = 10;  // pixels: a drag of this length turns the view equally far with each SmoothType
    float NoneDirectionThreshold = 0.1f;  // up to this square of CurrentRotVelocity, the view counts as still
    engine::Vec3 lastPlayerEuler;         // the player's angles in the last frame

    std::vector<PlayerMovingRecord*> _listMoveRecord;        // the walks that are still to come
    const PlayerMovingRecord* _curMoveRecord = nullptr;      // the current walk, or the last one
    const ConfigPlayerPositionRecord* _targetPos = nullptr;  // the stand point to which the player walks or
                                                             // at which he stands; null before the first walk
    engine::Ref<engine::NavigationAgent> navAgent;
    engine::Ref<engine::SceneObject> playerContainer;  // carries him while he walks
    engine::Vec3 _onNavPosition;                       // the end of the walk, on the ground
    engine::Vec3 velocityDesPos;  // how fast the container moves and turns; SmoothDamp changes both values
    engine::Vec4 velocityDesRot;
    float lastRotY = 0;             // the container's yaw in the last frame
    float timeupdatepos = 0;        // when the enemies next learn where he is
    bool isPlayCameraMove = false;  // whether the camera bobs with his steps
    engine::Ref<PointStandOnScene> pointStandOnScene;
    int lineStand = 1, columStand = 1;  // the point of the grid where he stands
    engine::Tween tweener;              // moves him to the next point of the grid
};

}  // namespace Orvale
