#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "battle/bullet_hit.h"
#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace engine {
class Box;
class Button;
class CanvasGroup;
class CanvasParticles;
class Image;
class Label;
class Picture;
class SoundSource;
class TouchArea;
struct Touch;
}  // namespace engine

namespace Orvale {

class AutoAimPanel;
class AutoTargetCrosshair;
class BackHWMine;
class BattleSpeedUI;
class BeaconHpBar;
class BeegunCrosshair;
class BossHP;
class FastCollider;
class FireBtnEvent;
class GunController;
class IDealDamage;
class LowHPLevelDetect;
class MainUIEndMissionAnimation;
class MyProgressBar;
class MyTweenColor;
class PlayerController;
class SegmentRing;
class TargetPanel;
class ZombieBase;
class ZombiePartDetectOnHit;
struct BattleConfig;
struct DroneConfig;
enum class DamageType : int;
enum class ePopup : int;
enum class GunType : int;

DESCRIBED_ENUM(eLastHit, int, None = 0, Start = 1, Run = 2, End = 3)
DESCRIBED_ENUM(TripleBarType, int, Main = 0, Sub1 = 1, Sub2 = 2)

// The player's side of a battle: controls and read-outs, and the way of every shot from the trigger to what
// it hits. It lives for one battle. Each section below has a source file of its own, main_ui_event_THEME.cpp.
// Positions on the HUD are pixels of the screen.
class MainUIEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    template <class T>
    using Ref = engine::Ref<T>;
    using Vec3 = engine::Vec3;
    using ObjectRef = Ref<engine::SceneObject>;

    static constexpr int kFrameOrder = 20;  // after the guns, which deliver the last frame's shots

    // ---- The frame
    static Ref<MainUIEvent> Current();  // absent until a battle has shown its HUD
    void Init();
    void Show();
    void Hide();
    void VisibleAll(bool istrue);  // all but the banner at the end
    void SetcontrollUIActive(bool val);
    const ObjectRef& ControllUI() const { return controllUI; }
    void UpdateAnchor();
    void HideObjsToCaptureUI();
    void ShowObjsWhenCompleteCaptureUI();
    void IGMBtnOnClick();

    // The HUD has nothing to show for these.
    void InitSpecialMission(const BattleConfig* = nullptr) {}
    void UpdateCheatBoostRewardEndlessLabel() {}
    void ShowSpecialBulletUI(const Ref<engine::Picture>&) {}
    void UpdateSpecialBulletUI(float) {}
    void HideSpecialBulletUI() {}
    void CheckShowTutorialAidKit() {}
    void ShowZoomSniperUI(bool) {}
    void UpdateZoomValue() {}
    void SetZoomValue(float) {}
    void ResetBtnOnClick() {}
    void SetControlEnable(bool) {}
    void CheckMultiKill(int) {}
    void ADSBtnOnRelease() {}

    Ref<PlayerController> playerCtrl;
    ObjectRef controllUI, brokenThorArrows, smokingHorizonArrows, smokingHorizonCrosshair;

    // ---- Trigger
    void OnFireBtnPressEvent(bool isPressed, PlayerController& player);
    void SimulateFireButtonFressed(bool isPressed, PlayerController& player) {
        OnFireBtnPressEvent(isPressed, player);
    }
    void UpdatePlayerFireData(PlayerController& player);
    void FireBtnOnClick(bool isFirstTime, PlayerController& player);
    void CannotFireAction();
    bool Reload();
    void ReloadBtnOnClick() { Reload(); }
    void AutoPlayReloadBtnOnClick() { Reload(); }
    void ADSBtnOnClick();

    bool pressed = false;            // what the trigger was told last, also when that had no effect
    bool IsButtonFirePress = false;  // the button on the screen is held, by a finger, a key or the mouse

    // ---- Shots
    void FireDoneEvent(PlayerController& player);  // the gun's fire event: resolves one shot
    void FireDoneNormal(PlayerController& player, Vec3 from, Vec3 to, bool& isHitFastCollider,
                        GunType gunType, bool freezeBySkin, bool powerFirstBullet, bool fromGun = true,
                        IDealDamage* dameDealer = nullptr);
    void FireDoneShotgun(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                         bool powerFirstBullet);
    void FireDoneBlaster(PlayerController& player, Vec3 from, Vec3 to, GunType gunType, bool freezeBySkin,
                         bool powerFirstBullet);
    void FireDoneAutoAim(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                         bool powerFirstBullet);
    void FireDoneRocketLauncher(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                                bool powerFirstBullet);
    void FireDoneLighting(PlayerController& player, Vec3 from, Vec3 to, GunType gunType, bool freezeBySkin,
                          bool powerFirstBullet);
    void FireDoneMiniGrenades(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                              bool powerFirstBullet);
    void CountShot(const GunController& gun, int bullets);
    void FireDoneEventByOther(PlayerController& player, const engine::SceneObject& tOther, Vec3 pos,
                              double dmg, GunType shotType, IDealDamage* dameDealer);
    // True when the enemy is dead afterwards. With a list, each enemy is hit once.
    bool BulletHitZombie(PlayerController& player, GunType gunType, ZombiePartDetectOnHit* part,
                         Vec3 pointHitFast, Vec3 to, Vec3 from, std::vector<ObjectRef>* alreadyHit,
                         float trailSize, int order, bool freezeBySkin, bool fromGun, IDealDamage* dameDealer,
                         bool powerFirstBullet, Vec3 normal);
    void BulletFreeHit(PlayerController& player, const BulletHit& hit, GunType gunType, float trailSize,
                       float raycastLength, int order);
    void CheckHitSkillItem(engine::SceneObject& target, double damage, bool powerFirstBullet);
    static Vec3 RandomPoint(Vec3 from, Vec3 to, float degrees);
    static Vec3 RandomPoint2(Vec3 from, Vec3 to, float degrees);

    // ---- Shots that go on by themselves (main_ui_event_launched_shots.cpp). What they touch comes back to
    // an `End`, which strikes along a line; false when nothing was there.
    void FireDoneFlame(PlayerController& player, Vec3 from, Vec3 to, GunType gunType, bool freezeBySkin,
                       bool powerFirstBullet);
    void FireDoneShockWave(PlayerController& player, Vec3 from, Vec3 to, GunType gunType, bool freezeBySkin,
                           bool powerFirstBullet);
    void FireDoneMultiRayLaserStart(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                                    bool powerFirstBullet);
    bool FireDoneMultiRayLaserEnd(PlayerController& player, Vec3 from, Vec3 to, GunType gunType,
                                  bool freezeBySkin, bool powerFirstBullet);
    void FireDoneChainSawStart(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                               bool powerFirstBullet);
    bool FireDoneChainSawEnd(PlayerController& player, Vec3 from, Vec3 to, GunType gunType, bool freezeBySkin,
                             bool powerFirstBullet, Ref<ZombieBase>& firstHitZB,
                             Ref<ZombiePartDetectOnHit>& partHit);
    void FireDoneBrokenThor(PlayerController& player, Vec3 offset, bool freezeBySkin, bool powerFirstBullet);
    // In each frame of the focused beam: finds where it ends, and tells the gun.
    void FireDoneBrokenThorExe(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                               bool powerFirstBullet);

    // A drone's muzzle and damage, while its shot is resolved.
    static ObjectRef& hitSource();
    static double& other_damage();
    std::int64_t countFrameCheckShot = 0, countFrameCheckSkill = 0;  // the frames in which kills are counted
    engine::Vec2 cacheRandomAimPos;                                  // the spread of the last shot

    // ---- Trails: queued by a shot, one for each `order`, and drawn in a later frame
    struct HitPointInfo {
        Vec3 point;
        Ref<PlayerController> player;
        bool isRightGun = false;
        ObjectRef source;
    };
    void DrawBullet(PlayerController& player, Vec3 pointB, float trailSize, int order);
    void DrawBullwtDelay(const HitPointInfo& hitPoint, float trailSize);
    void RemoveBulletTrail(const PlayerController& player);
    void StopNormalBulletTrail();

    // ---- Crosshair
    void ShowTargetPanel(float delay, GunController& gun);
    void HideTargetPanel(float delay, GunController& gun, float time);  // with a time, the reload ring shows
    engine::Tween ReloadCrosshairAnim(float time);
    void UpdateGunTypeForPlayer(PlayerController& player);
    void UpdateTaget(const GunController& gun);
    void ShowOverheat(bool show);  // of the lightning gun
    void PlayHitShieldPanelAnimation(float duration);
    void DrawCrosshairHitShield();
    void ShotPopupByDamageType(DamageType damageType, ePopup popup);  // with None, the damage's own
    void DroneAssistText(const DroneConfig* drone);

    Ref<TargetPanel> targetPanel;
    std::vector<Ref<AutoTargetCrosshair>> autoTargetCrosshair;
    Ref<BeegunCrosshair> beegunCrosshair;

    // ---- The player's state
    void ActivePlayerBar(bool isActive);
    void UpdatePlayerHpBar();
    void UpdatePlayerShieldBar();
    void ForceShowDangerWarning(bool show) { forceShowDangerWarning = show; }
    void PlayHealthEffect();
    void UpdatePicGun(int idGun);
    void ToggleReloadBtn(bool on);
    // What an enemy leaves on the screen, for so many seconds.
    void BehitVenom(float time);
    void BehitVenom2();
    void BehitSpitter(float time);
    void BehitScientist(float time);
    void BehitWorm(float time);
    void BehitToad();
    void BehitParasite(float time);
    void BehitGecko(float time);
    void BehitRipper(const ZombieBase* ripper);
    void BehitHazmatInferno(const engine::Component* thrown);

    // ---- How far the battle has come
    void SetProgressVisible(bool value);
    int GetHPBossMul() const;  // the layers of a boss's bar
    void ShowBossHp(bool active);
    void UpdateBossHeathBar(ZombieBase& zombie, bool isStart);
    Ref<BossHP> FindBossHP(const ZombieBase& zombie) const;
    engine::Vec3 RaidBossMulPosition() const;
    void AddTargetCrosshair(int uuid, const Ref<FastCollider>& collider);
    void RemoveBossHp(const ZombieBase& zombie);
    float GetOldBossRatio(const ZombieBase& zombie) const;
    float GetCurBossRatio(const ZombieBase& zombie) const;
    Ref<MyProgressBar> bossHP() const;  // of the first boss; absent without one
    void ShowTripleBarProgress(bool isActive);
    void UpdateTripleBar(TripleBarType barType, double currentHp, double totalHp, double oldHp, bool isStart);
    const Ref<MyProgressBar>& GetBar(TripleBarType barType) const;
    void ShowBeaconBar(bool isShow);
    void UpdateBeaconHpBar(double currentHp, double totalHp, double oldHp, bool isStart);
    void UpdateBeaconProgress(float current, float total, float old, bool isStart);
    void UpdateBeaconArmorBar(const class Protector* protector);
    void UpdateCashFarmMode(double percentHP);
    void UpdateScanningProgress(float value, bool forceUpdate);
    void HighlightScanningProgressBar();
    void ResetScanningProgressBar();

    Ref<BeaconHpBar> beaconHpBar;

    // ---- Changing guns, and the howl of some skins
    static constexpr float HowlTimeCoolDown = 40, HowlTimeDuration = 10;
    void GunUp(PlayerController& player);
    void BtnChangeGunOnClick();
    void BtnHowlOnClick();
    void ActiveHowlState();
    void StopGunAnimation();
    void BeginDisableFireEffect();
    void DisableFireEffect();

    bool blockHowl = false;

    // ---- Looking around, and where the controls lie
    void SetCBD();
    void SwitchBtnOnClick();
    void BtnPlayerSettingOnClick();
    // For a boss's entrance: the controls go, the camera steps back, the player turns to the target.
    void ToggleDead(bool on, bool hidePlayer = false, const ObjectRef& target = {});

    // ---- The end
    void SetLastHit();
    bool IsRunLastHit() const { return lastHit != eLastHit::End; }

    Ref<MainUIEndMissionAnimation> endMissionAnim;

private:
    // What holds for all hits along one line.
    struct Shot {
        PlayerController& player;
        GunType gunType;
        Vec3 from, to;
        float trailSize;
        int order;
        bool freezeBySkin = false, powerFirstBullet = false, fromGun = true;
        IDealDamage* dameDealer = nullptr;
        std::vector<ObjectRef>* alreadyHit = nullptr;
    };

    // ---- The frame
    void OnSceneStart() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnShowUI(bool isShow);  // the pause screen
    void ReadKeys();
    bool TakesPress(const engine::Component& button) const;
    bool CanPause() const;
    static std::vector<Ref<PlayerController>> ActingPlayers();  // all but the paused
    void DrawQueuedTrails();

    Ref<engine::CanvasGroup> shown;  // everything but the banner at the end
    Ref<engine::Button> pauseBtn;
    Ref<BackHWMine> backHWMine;
    Ref<FireBtnEvent> fireButton;
    Ref<BattleSpeedUI> battleSpeed;
    std::vector<ObjectRef> hideObjsWhenCaptureUI;
    bool isFireKeyDown = false;

    // ---- Trigger
    void ReleaseTrigger(PlayerController& player);
    bool _changeGunDone = true;

    // ---- Shots
    engine::Vec2 DrawSpread(const GunController& gun, GunType gunType);
    bool AimForBot(Shot& shot) const;  // false for a miss
    void DroneFireDoneShotgun(PlayerController& player, Vec3 from, Vec3 to, IDealDamage* dameDealer);
    static std::vector<BulletHit> Trace(const Shot& shot, float castRadius, float partRadius, int limit,
                                        bool isArmorPiercing);
    void DrawMiss(const Shot& shot, int order);
    bool HitPart(const Shot& shot, ZombiePartDetectOnHit& part, const BulletHit& hit);
    bool HitLifelessPart(const Shot& shot, ZombiePartDetectOnHit& part, Vec3 point);  // a stone or a prop
    void StrikeChain(const Shot& shot, ZombiePartDetectOnHit& first);
    void HitOther(const Shot& shot, const BulletHit& hit);
    void ShowPartHit(const Shot& shot, ZombiePartDetectOnHit& part, const BulletHit& hit);
    static void ShowProtectedHit(engine::SceneObject* enemy, Vec3 point);
    void EndBeam(GunController& gun, Vec3 from, Vec3 way, float length);  // where it meets nobody
    void ResolveBeam(const Shot& shot, const std::vector<BulletHit>& hits);
    void StrikeByBeam(const Shot& shot, ZombiePartDetectOnHit& part, Vec3 firstPoint);
    engine::Routine<> PlayHitEffectDelay(Ref<PlayerController> player, Vec3 point,
                                         Ref<ZombiePartDetectOnHit> part, bool isUsingHowl, Vec3 dirNormal,
                                         Vec3 dir);
    void UpdateCheckZombieDeadAtOneShot();
    void UpdateCheckZombieDeadAtOneSkill();
    engine::Routine<> CheckZombieDeadAtOneShot();

    float minRandRadius = 0;  // a quick second shot spreads at least as far as the first
    engine::Tween tweenerMin;
    float lasttimedealdamage = 0, lastfirerate = 0;
    double dam = 0;  // of all shots; nothing reads it
    std::vector<ObjectRef> listZBOBHitted;
    std::map<ObjectRef, int> listPlayEff;  // the hit effects of this shot, by enemy
    bool hitImmune = false;

    // ---- Trails
    std::vector<HitPointInfo> listPointTrail;
    float curSizeTrail = 0, lengthEff = 1;
    std::int64_t frameDrawBullet = 0;
    std::int64_t curFrameCount = 0;  // of the last trail; nothing reads it
    int bulletindex = 0;             // the shots of this frame
    bool isMinigun = false;          // the last trail came from one

    // ---- Crosshair
    engine::Routine<> SetVisibleTargetPanel(float delay, bool visible, Ref<GunController> gun, float time);
    void ShowMarkers(const GunController& gun, bool hasKilled);
    void ShowPopup(ePopup popup);

    Ref<AutoAimPanel> hitZombiePanel, killZombiePanel, hitShieldPanel, TargetAutoAim;
    ObjectRef targetADSPanel, reloadPanel;
    Ref<SegmentRing> reloadImg;
    Ref<engine::Label> brokenThorOverheat;
    engine::Tween reloadTweener;
    std::map<int, Ref<AutoTargetCrosshair>> zombieListWithTargetCrosshair;  // by the enemy's uuid

    // ---- The player's state
    void UpdateUserInterface();
    void UpdateLowHealthWarning();
    void UpdateAmmunition();
    void ShowOnScreen(const std::string& effect, float height, float seconds = 0);  // 0: for its own life
    void ShowOnScreen(const Ref<engine::SceneObject>& splash, float height, float seconds = 0);

    ObjectRef playerBars, shieldRow;
    Ref<engine::Image> NewHPBar, NewShieldBar, gunPicIngame, clipRing;
    Ref<engine::Label> healthNumber, shieldNumber, bulletNum, clipSize;
    std::vector<Ref<engine::Box>> ListSymbol;  // a mark for every 100 of the shield
    Ref<LowHPLevelDetect> LowHPPanel;
    Ref<MyTweenColor> tweenLowHPTip;
    std::vector<Ref<MyTweenColor>> tweenColorList;
    bool forceShowDangerWarning = false;
    engine::Colour ColorDoubleClipSize;
    Ref<engine::CanvasParticles> DoubleClipSizeEffect, HealthEffect;
    ObjectRef DoubleDamageEffect, DoubleCritChangeEffect, AddCritDamageEffect;
    std::string effectBehitVenom, effectBehitToad;

    // ---- How far the battle has come
    void UpdateMissionProgress();
    void UpdateCountdowns();
    Ref<BossHP> AddNewBossHP(ZombieBase& zombie);
    void StackBossBars();
    void ShowScanning(int textId, float value);
    void SetScanningDone(bool isDone);

    ObjectRef missionProgress, boss, bossDefeated, ProgressGroupObj, cashPos_FarmMode;
    Ref<engine::Image> killBar, Thumb, ScanningProgress;
    Ref<engine::Label> waveText, enemiesLeft, txt_CashValue_FarmMode, ScanningText;
    Ref<engine::Label> txt_CountDown;
    float valueCurrentZombieDestroyed = 0;  // follows the real count
    int shownWave = 0, totalFrameToFlash = 0, deltaFrameToFlash = 10;
    engine::Colour redColor{1, 0, 0, 1}, whiteColor{1, 1, 1, 1};
    Ref<BossHP> oldBarGroup, bossHP_RaidBoss_QZ2, bossHP_FarmMode;
    std::vector<Ref<BossHP>> bossHps;
    Ref<MyProgressBar> MainProgress, SubProgress1, SubProgress2;
    bool isShowTripleBar = false, canUpdateScanningProgressBar = true;
    Ref<engine::CanvasParticles> uiParticle_FarmModeCash;
    Ref<engine::SoundSource> farmModeCashSoundEffect;
    double totalMoney = 0;
    engine::Tween tweenText_Cash;

    // ---- Changing guns, and the howl
    void StartHowlCooldown();
    void UpdateHowlBar();
    void UpdateCooldownHowlSkill();
    void UpdateCooldownHowlActiveSkill();
    void StopHowlSkill();

    ObjectRef howlGroup;
    Ref<engine::Button> HowlButton, btnChangeGun;
    Ref<engine::Image> HowlProgressBar;
    Ref<engine::CanvasParticles> HowlEffect, powFireEffect;
    Ref<engine::Label> txt_HowlTime;
    bool hasHowlDamage = false;
    bool _howlCooldownStart = false, _howlStartCooldown = false;  // begun in this cycle; counting
    bool _activeHowlState = false, _howlStart = false, _howlActiveStartCooldown = false;
    float _howlCooldown = 0, _affectedCooldown = 0, _howlActiveCurrentTime = 0;
    engine::Tween howlFillShrink, howlGlowShrink, fireEffectFade;

    // ---- Looking around
    void OnDrag(const engine::Touch& touch);
    bool HasTwoSides() const;
    void TurnPlayerTo(const ObjectRef& target);
    void FaceTarget();

    Ref<engine::Box> FireArea, BtnFire, BtnReload, BtnChangeGun, BtnAimDownSights;
    Ref<engine::TouchArea> AimArea;
    Ref<engine::Button> btnSwitch;
    std::array<int, 4> config360Angle{0, 106, 180, 235};  // the stops on the circular map
    std::optional<Vec3> playerCamPos;
    ObjectRef targetToLook;
    engine::Tween moveZCamTween, tweenerLookAtTarget;

    eLastHit lastHit = eLastHit::None;
};

}  // namespace Orvale
