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

DESCRIBED_ENUM(ePlayerState, int, Nomal = 0, BeginImmortal = 1, Immortal = 2, Dead = 3, Move = 4)
DESCRIBED_ENUM(PlayerRotVelocityDirection, int, None = 0, Up = 1, Down = 2, Left = 3, Right = 4)
DESCRIBED_ENUM(UnstableState, int, None = 0, Long = 1, Short = 2)
DESCRIBED_ENUM(LastAction, int, None = 0, FireNormal = 1, FireShotGun = 2, FireMGL = 3, FireAIM = 4,
               Grenade = 5, Revive = 6, FireLighting = 7, FireRocketLauncher = 8, FireMultiRayLaser = 9,
               ChainSaw = 10, BrokenThor = 11, SmokingHorizon = 12, Bee = 13, Pinwheel = 14)
// How a drag turns the view: evenly, by its square, or in between.
DESCRIBED_ENUM(SmoothType, int, SMOOTH_TYPE_NORMAL = 0, SMOOTH_TYPE_1 = 1, SMOOTH_TYPE_2 = 2,
               SMOOTH_TYPE_3 = 3)

// The player in a battle. His object is his eye: the camera, the hands and the gun hang below it, and he
// looks around by turning it. Only the mouse and the bot turn it at once; all others write `destinationRot`,
// to which it eases.
class PlayerController : public engine::Component, public IEnemyTarget {
    DESCRIBED(engine::Component)
public:
    static constexpr float RADIUS_BEHIT = 3, PlayerStandHeight = 1.7f;

    PlayerController();
    ~PlayerController() override;

    // ---- A battle (player_controller.cpp)
    virtual void Init();
    void UnLoad();
    void Clear();  // when the battle is left: what the gun and the skills still hold
    void Replay();
    virtual void FindCamera();
    static engine::Vec3 GetPlayerPostion();  // where the tables put him in this battle
    void RefreshHpAndMp();
    void SetUpHandActive();

    int Priority() const override { return 1; }
    bool IsMain() const override;
    bool IsRelatingToMain() const {
        return IsMain() || (isHologram && hologramOwner && hologramOwner->IsMain());
    }
    bool isDead() const override { return _curHP <= 0; }
    float behitRadius() const override { return RADIUS_BEHIT; }
    engine::SceneObject& GetTransform() const override { return Object(); }

    std::string name;
    int level = 0, curXP = 0;
    int id = 0;  // among the battle's players
    ePlayerState currentPlayerState = ePlayerState::Nomal;
    LastAction lastAct = LastAction::None;
    int lastGunKillZombie = 0;
    bool isPaused = false;
    bool isHologram = false;
    engine::Ref<PlayerController> hologramOwner;
    static inline engine::PerRun<std::vector<engine::Ref<PlayerController>>> holograms;

    engine::Ref<GunController> gun;
    engine::Ref<BulletController> bulletController;
    engine::Ref<CardEquipmentBehavior> cardEquipment;
    engine::Ref<ArmorController> armor;
    engine::Ref<CameraAnim> cameraAnim;
    std::unique_ptr<SkillManager> skillMng;          // from Init on
    std::unique_ptr<AutoAimManager> autoAimManager;  // from Init on
    std::unique_ptr<FiringData> firingData;

    // ---- Health. Every change sets a flag, which the HUD clears when it has drawn it.
    double maxHP() const { return _maxHP; }
    double curHP() const { return _curHP; }
    double regHP() const { return _regHP; }
    double CurShield() const { return curShield; }
    double maxMP() const { return _maxMP; }
    double curMP() const { return _curMP; }
    double regMP() const { return _regMP; }
    void SetMaxHP(double value) { _maxHP = value, isChangeHP = true; }
    void SetCurHP(double value) { oldHp = _curHP, _curHP = value, isChangeHP = true; }
    void SetRegHP(double value) { _regHP = value, isChangeHP = true; }
    void SetCurShield(double value) { curShield = value, isChangeHP = true; }
    void SetMaxMP(double value) { _maxMP = value, isChangeMP = true; }
    void SetCurMP(double value) { _curMP = value, isChangeMP = true; }
    void SetRegMP(double value) { _regMP = value, isChangeMP = true; }
    double CurrentHpRate() const { return _curHP / _maxHP; }

    bool isChangeHP = false, isChangeMP = false;
    double oldHp = 0;
    double MaxShield = 10, OldShield = 0;
    double dameTake = 0;  // all that has passed the armour

    // ---- Being hit, death and new life (player_controller_hits.cpp)
    void BeHit(double dame, ZombieModel myModel, ZombieBase* attacker = nullptr, bool isIgnoreArmor = false,
               OBThrowByZombie* objThrow = nullptr) override;
    bool CheckDefenceSkills(const ZombieBase* attacker) const;
    void ActiveCardShieldUpImmediate();
    void LetGoOfShield(const CardActivity& shield);  // it goes back to its pool
    void PlayEffectShieldUp(ZombieBase* attacker);
    void PlusHeath(double value);
    void ApplyTheCursedBondEffect(double value);
    virtual void PlayerDead();
    void DoDead();
    void CameraLose();
    void CameraBossDead();
    virtual void Respawn(bool shield);
    void Revive(bool isUseGrenades);
    // -1: for the usual time; without a limit on the hits.
    void Immortal(float time = -1, int immortalHitCount = -1);
    ePlayerState GetCurrentState() const { return currentPlayerState; }
    bool AlreadyDead() const { return currentPlayerState == ePlayerState::Dead; }

    engine::Event<> OnMainBeHit;
    std::vector<IZombieObjectBlocker*> blockDamSkills;  // each removes itself
    float timeImmortal = 8, timeImmortal2 = 0, currentTimeImmortal = 0;
    bool isUsingImmortalHitCount = false;
    int immortalHitCount = 0;
    float respawnCountdownTime = 0;
    bool canRevive_RaidBoss = false;
    float chiefLightingStunTime = 0;  // while it lasts, every shot jerks the view

    // ---- Rage, while the enemies are slow
    void PlayerPow();
    void PlayerUnPow();
    bool IsPow() const { return pow; }
    bool HasPow() const { return pow; }
    void ShowGrayScaleEffect(bool isShow);
    void ShowGrayScaleEffectKeepWarm(bool isShow, float totalTime = 0);
    bool pow = false, powed = false;

    // ---- Firing and changing guns. The shot itself reaches the HUD in the gun's next frame.
    void Fire(bool isFirstTime);
    void LockGunFire(bool isLock);
    bool IsAimOnZombie() const;
    void SwitchGunImmediate();
    bool ReadyForSwitchImmediate() const;
    bool isLocked = false;
    float skipshotintime = 0;

    // ---- Looking (player_controller_look.cpp)
    void NewUpdateCamera(engine::Vec2 touchDeltaPosition, int smType = 0);
    void TurnWithMouse(engine::Vec2 moved);
    void UpdateCamera(engine::Vec2 touchDeltaPosition, SmoothType smType);
    void SetPlayerRotation(const engine::Rotation& newRot);
    static engine::Vec2 GetAvarageDeltaPos(const std::vector<engine::Vec2>& listIn);  // their sum
    float GetTouchAcceleration() const { return touchAcceleration; }
    void SetTouchAcceleration(float value) { touchAcceleration = value; }
    void StartRotate();
    float ClampRotate(float angle) const;
    void LockRotationAutoMode();
    void UpdateCameraUnstable();
    void ActiveADS(bool active);
    void ResetGunHolder();

    engine::Rotation destinationRot, destinationRot_Idle;
    float minimumY = -80, maximumY = 80;
    float PlayerRotationDefaltY = 0;
    float rotationX = 0, rotationY = 0;  // yaw, and pitch upward, of the last drag
    float touchAcceleration = 0.75f;
    float dragFactor = 1;  // of how far a drag turns him, on top of his own setting
    bool canBeRotated = false, LockRotation = false, LockMoveCam = false;
    bool isRotateLeft = true;
    bool isUnstable = false;
    UnstableState unstableState = UnstableState::None;
    engine::Vec2 CurrentRotVelocity;  // degrees in a sixtieth of a second, to the left and up
    PlayerRotVelocityDirection CurrentRotVelocityDirection = PlayerRotVelocityDirection::None;
    engine::Event<PlayerRotVelocityDirection, PlayerRotVelocityDirection> OnRotVelocityDirectionChanged;
    const GunTransformRecord* gunADS = nullptr;
    bool isAds = false, isTriggerAdsBtn = false;
    engine::Ref<engine::SceneObject> gunHolder;

    // ---- Walking to other stand points (player_controller_walk.cpp)
    void MoveToNewPosition(std::vector<PlayerMovingRecord*> records);
    void MoveToNewPosition(const PlayerMovingRecord& record);
    static engine::Vec3 GetNereastPosOnNav(engine::Vec3 startPosition);
    engine::SceneObject& GetViewMainPlayer() const { return Object(); }
    bool EnablePlayerMove = false, UseMoving = false, isMoving = false;
    // A walk on to `_targetOnRoute`, with the view of the stand point that he last went to. It comes with
    // `_tmpMoveRecord` when `_delayStartMove` runs out, which nothing winds up.
    void DoMove(const PlayerMovingRecord& record);
    const PlayerMovingRecord* _tmpMoveRecord = nullptr;
    float _delayStartMove = 0;
    engine::Vec3 _targetOnRoute;
    std::uint16_t PlayerMovePos = 0;
    engine::Event<ePlayerState> OnPlayerMovingState;

    // ---- Steps on a grid, which no place has, and glides (player_controller_steps.cpp)
    static engine::Ref<PointStandOnScene> FindPointStandOnScene();
    void SetDefaultStandPos(int lineD, int columD) { lineStand = lineD, columStand = columD; }
    void StepFoward() { Step(-1, 0); }
    void StepBack() { Step(1, 0); }
    void StepLeft() { Step(0, -1); }
    void StepRight() { Step(0, 1); }
    void UpdateMainPlayerStand(engine::Vec3 position);
    float speedPlayerMove = 3;
    static engine::Routine<> MoveObject(engine::Ref<engine::SceneObject> target, engine::Vec3 startPos,
                                        engine::Vec3 endPos, float time);
    static engine::Routine<> RotateObject(engine::Ref<engine::SceneObject> target, engine::Rotation startRot,
                                          engine::Rotation endRot, float time);
    static engine::Routine<> MoveAndRotateObject(engine::Ref<engine::SceneObject> target,
                                                 engine::Vec3 startPos, engine::Vec3 endPos,
                                                 engine::Rotation startRot, engine::Rotation endRot,
                                                 float time);

    // ---- Skills (player_controller_skills.cpp)
    void CheckInitSkill();
    void SetupWindWallSkill();  // puts his wall where he stands now
    bool IsActiveSkillExplosiveTouch() const;
    // Asks the gun's older skills in their order, and launches those that fire.
    void LaunchSkillsOfHit(ZombieBase& target, engine::Vec3 hitPoint, double dmg, bool byGun,
                           bool bySpecialAbility);
    void LaunchSkill(DamageType skill, ZombieBase* target, engine::Vec3 hitPoint, double dmg);
    void InitTrapperEff(ZombieBase& target, double dmg);

    // ---- Special abilities and blasts (player_controller_blasts.cpp)
    using Vec3 = engine::Vec3;
    // By hand, which no button does.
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
    // A step of its bullet; true when it has hit.
    bool UseSpAbCallBack(SpAb& spAb, Vec3 fromPoint, Vec3 toPoint);

    // Whole blasts: seen, heard and felt.
    void UseGrenades(Vec3 pos);
    void UseMiniGrenades(Vec3 pos, bool freezeBySkin, bool powerFirstBullet);
    void UseRocketLauncherExplosion(Vec3 pos, double damage, bool freezeBySkin, bool powerFirstBullet);
    void UseRocketLauncherExplosionMini(Vec3 pos, double damage, bool freezeBySkin, bool powerFirstBullet);
    void UseChainSawExplosionMini(Vec3 pos, double damage, bool freezeBySkin);
    void UseSoundBreakerBullet(Vec3 frompoint, Vec3 forward, bool freezeBySkin);  // fires it
    void UseWildLotusExplosion(Vec3 pos, float multiSize);
    void UseDecimatorExplosion(ZombieBase& zombieBase);
    void UseTrapperExplosion(ZombieBase* zombieBase, Vec3 pos, double dmg);
    void UseFireworkExplosion(double dmg, Vec3 pos);
    void UseVirusExplosion(Vec3 pos);
    void UseDroneExplosion(Vec3 pos, double damage, DamageType damageType);
    void UseFireSpAbForBombExplosion(Vec3 pos, double damage);

    // Their hits alone.
    void UseSpAb(SpAb& spAb, Vec3 pos, bool powerFirstBullet);
    void UseFireSpAb(Vec3 pos) { UseSpAb(*spAbFire, pos, false); }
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
    void UseSpAbForSunShine(Vec3 pos, double damage, std::uint8_t stune_time);

    void OnThrowingGrenades();
    void DoGrenadeExplode(const engine::SceneObject& target);  // throws one from there
    void CameraGrenadesExplose();
    void PlayEffectMiniGrenades(Vec3 pos);
    void ShowSkillPopup(DamageType skill) const;
    double RollGunDamage();  // as for a shot

    // From Init on.
    std::unique_ptr<SpAb> spAbFire, spAbFireRaidboss, spAbFireSpecal, spAbFireEnvir, spAbFireRocketLauncher,
        spAbFireRocketLauncherMini, spAbWildLotusExplosion, spAbDecimatorExplosion, spAbFireworkExpl,
        spAbSunShine, spAbVirusExplosion, spAbDroneExplosion, spAbFireMiniGrenade, spAbTrapper, spAbBomb,
        spAbIce, spAbLight;
    static constexpr float speedSkill = 10, radiusSkill = 0.1f;  // of the fire ability's bullet
    static constexpr const char* strExplosionMiniGrenades = "Effects/FX Explosion MiniGrenades";
    engine::Ref<engine::SceneObject> grenadesPos;

    // ---- The strikes of skins (player_controller_strikes.cpp)
    void UseLightning(Vec3 posEffect, float range, double lightingdamage, bool fromskill, bool skipboss);
    void UseHellFire(Vec3 posEffect, float range, double firedamage);
    void UseHadesSkill(ZombieBase* zombie);
    void UseZeusSkill(ZombieBase& zombie, Vec3 posEffect);
    void UseSunShine(double damage, std::uint8_t stune_time);
    void SetFogEffect(float fogDensity);  // where there is none
    void UnsetFogEffect();
    void PlayLightingShow();

    static constexpr Vec3 zeusBoltPos{0, 10, 0};
    engine::TemplateRef sunStrikePrefab;
    engine::Ref<engine::ParticleSystem> lightningShow;

protected:
    void OnSceneStart() override;
    void OnFrame() override;
    virtual void PlayerStateNormal();

private:
    void PlaceAtStandPoint();
    void UpdateState();
    void UpdateOverNurture();
    void Regenerate();
    void UpdateCursedBond();
    engine::Routine<> SwitchGun();
    engine::Ref<GrayscaleEffectAndroid> AddGrayScaleEffect(float rampOffset);

    bool IgnoresHit();
    bool DodgesByAwakenedCard(ZombieBase* attacker);
    double ProtectNewPlayer(double dame);
    void TakeOnShieldAndHealth(double rest, ZombieBase* attacker);
    void UseLastChances();
    void PlayHitEffect();
    void ShowHurtReaction(ZombieBase& attacker, OBThrowByZombie* objThrow);
    void ShowHurtReaction(ZombieModel myModel);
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
    void Stand();
    void Step(int lines, int colums);

    double _maxHP = 0, _curHP = 0, _regHP = 0, _maxMP = 0, _curMP = 0, _regMP = 0, curShield = 0;
    double curDecreaseHP = 0;
    double regTimeCounter = 0;  // real seconds
    float timeregenthp = 0, lastTimePlaySoundBehit = -1, preTime = -1, lasttimeswitchgun = 0;
    engine::Ref<CardActivity> CardActivityShieldUp;
    engine::Ref<CardAwakenActivity> cardAwakenActivity_Dodged;
    engine::Ref<engine::SceneObject> UpHandMesh;
    engine::Ref<GrayscaleEffectAndroid> grayScaleEffect, grayScaleEffectKeepWarm;
    engine::RoutineHandle switchgun, rotating;

    float blX0 = 10;  // the drag at which all kinds of smoothing turn alike
    float NoneDirectionThreshold = 0.1f;
    engine::Vec3 lastPlayerEuler;

    std::vector<PlayerMovingRecord*> _listMoveRecord;
    const PlayerMovingRecord* _curMoveRecord = nullptr;
    const ConfigPlayerPositionRecord* _targetPos = nullptr;
    engine::Ref<engine::NavigationAgent> navAgent;
    engine::Ref<engine::SceneObject> playerContainer;  // carries him while he walks
    engine::Vec3 _onNavPosition, velocityDesPos;
    engine::Vec4 velocityDesRot;
    float lastRotY = 0, timeupdatepos = 0;
    bool isPlayCameraMove = false;
    engine::Ref<PointStandOnScene> pointStandOnScene;
    int lineStand = 1, columStand = 1;
    engine::Tween tweener;  // of a step
};

}  // namespace Orvale
