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

// Start means that the battle is won. Nothing sets Run or End.
DESCRIBED_ENUM(eLastHit, int, None = 0, Start = 1, Run = 2, End = 3)
// The parts of the bar for the boss Surgeon: his whole health, and that of his left and right arm.
DESCRIBED_ENUM(TripleBarType, int, Main = 0, Sub1 = 1, Sub2 = 2)

// The battle's HUD: the controls and read-outs of the player. This class also takes every shot from the
// trigger to what it hits. Each battle makes a new one. The functions of a section below are in a source file
// of their own, main_ui_event_THEME.cpp, or in main_ui_event.cpp.
//
// A hologram (a double that some skins send into the battle) and the allies in a squad raid shoot through
// this class, too. This is why many functions have the parameter `player`. `playerCtrl` is always the user's
// own player.
class MainUIEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    template <class T>
    using Ref = engine::Ref<T>;
    using Vec3 = engine::Vec3;
    using ObjectRef = Ref<engine::SceneObject>;

    static constexpr int kFrameOrder = 20;  // after the guns, which call FireDoneEvent

    // ---- The frame
    static Ref<MainUIEvent> Current();  // absent until a battle has shown its HUD
    void Init();                        // called once, when the HUD has been created
    // There are three ways to hide the HUD. None of them hides the banner at the end of the battle.
    // - Show and Hide are called by MainUIController, for example around the pause screen.
    // - VisibleAll is for films and the result screen.
    // - SetcontrollUIActive only hides the controls, not the read-outs.
    void Show();
    void Hide();
    void VisibleAll(bool istrue);
    void SetcontrollUIActive(bool val);
    const ObjectRef& ControllUI() const { return controllUI; }
    void UpdateAnchor();  // lays the HUD out again, after a cut scene
    // For a picture of the battle without controls. Nothing calls these two.
    void HideObjsToCaptureUI();
    void ShowObjsWhenCompleteCaptureUI();
    void IGMBtnOnClick();  // the pause button

    // These functions have no effect, because the HUD shows nothing for them.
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
    // The controls, and signs around the crosshair that two special guns show and hide.
    ObjectRef controllUI, brokenThorArrows, smokingHorizonArrows, smokingHorizonCrosshair;

    // ---- Trigger
    // Both functions hold or release the trigger. The first is for the fire button, and the second for code
    // that does so without a press, such as bots and films.
    void OnFireBtnPressEvent(bool isPressed, PlayerController& player);
    void SimulateFireButtonFressed(bool isPressed, PlayerController& player) {
        OnFireBtnPressEvent(isPressed, player);
    }
    void UpdatePlayerFireData(PlayerController& player);  // in each frame, fires if the trigger is held
    // Fires one shot, if the gun can. This is no click: UpdatePlayerFireData calls it for each shot.
    // `isFirstTime` is about animations only, and not about the first shot: see GunController::Fire.
    void FireBtnOnClick(bool isFirstTime, PlayerController& player);
    void CannotFireAction();  // reloads the empty gun; without any ammunition left, the gun only clicks
    bool Reload();            // false if the player can't reload now
    void ReloadBtnOnClick() { Reload(); }
    void AutoPlayReloadBtnOnClick() { Reload(); }  // the bot calls this
    void ADSBtnOnClick();                          // begins or ends aiming down the sights

    // The last `isPressed` that OnFireBtnPressEvent got for the user's own player. The trigger itself can be
    // in another state, for example while the player changes guns.
    bool pressed = false;
    bool IsButtonFirePress = false;  // whether a finger, a key or the mouse holds the fire button

    // ---- Shots. These parameters mean the same in all functions:
    // - `from` and `to` are the ends of the shot's line. The player's shots begin at the camera, not at the
    //   muzzle.
    // - `freezeBySkin`: the gun's skin makes this shot freeze enemies.
    // - `powerFirstBullet`: the player's card PowerFirstBullet makes this first shot after a reload stronger.
    // - `fromGun` is false for the shots of drones. Their damage is not that of the player's gun.
    // - `dameDealer` is who deals the damage; null for the player's gun.
    // - `trailSize` is how thick the bullet's trail is. With 0 there is no trail.
    // - `order` is the number of the shot's trail within the frame (see "Trails").

    // The gun calls this when a shot leaves it. FireDoneEvent then calls the function for the type of the
    // gun, such as FireDoneShotgun, which finds out what the shot hits.
    void FireDoneEvent(PlayerController& player);
    // For plain bullets, also those of drones. Sets `isHitFastCollider` to whether the bullet has hit a part
    // of an enemy.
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
    // For GunType::Lightning, the Laser. The lightning gun BrokenThor has functions of its own below.
    void FireDoneLighting(PlayerController& player, Vec3 from, Vec3 to, GunType gunType, bool freezeBySkin,
                          bool powerFirstBullet);
    void FireDoneMiniGrenades(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                              bool powerFirstBullet);
    void CountShot(const GunController& gun, int bullets);  // adds to the result and the statistics
    // The shot of a drone, from its gun `tOther` to `pos`.
    void FireDoneEventByOther(PlayerController& player, const engine::SceneObject& tOther, Vec3 pos,
                              double dmg, GunType shotType, IDealDamage* dameDealer);
    // GunController has a function of this name, too, which only counts hits for a skill. This one hits
    // `part` at the point `pointHitFast`, and returns whether the enemy is dead then. Without a part only the
    // trail is drawn. Enemies in `alreadyHit` are not hit again; with null, a shot can hit an enemy several
    // times. `normal` points away from the surface that was hit; it is zero if it is not known.
    bool BulletHitZombie(PlayerController& player, GunType gunType, ZombiePartDetectOnHit* part,
                         Vec3 pointHitFast, Vec3 to, Vec3 from, std::vector<ObjectRef>* alreadyHit,
                         float trailSize, int order, bool freezeBySkin, bool fromGun, IDealDamage* dameDealer,
                         bool powerFirstBullet, Vec3 normal);
    // Hits a window, a prop or the ground: anything but an enemy's body. `raycastLength` is the length of the
    // shot's whole line. Impacts of long shots look different. Gear only shows the hit here, and takes the
    // damage in CheckHitSkillItem.
    void BulletFreeHit(PlayerController& player, const BulletHit& hit, GunType gunType, float trailSize,
                       float raycastLength, int order);
    // Hits `target` if it is an enemy's gear or another HittableObject, and does nothing otherwise. In spite
    // of the name, skills play no part.
    void CheckHitSkillItem(engine::SceneObject& target, double damage, bool powerFirstBullet);
    // Both functions return a random point around `to`, up to `degrees` off the line from `from`.
    // RandomPoint2 chooses the point in a ball, and RandomPoint on an upright disc.
    static Vec3 RandomPoint(Vec3 from, Vec3 to, float degrees);
    static Vec3 RandomPoint2(Vec3 from, Vec3 to, float degrees);

    // ---- Shots that fly on by themselves (main_ui_event_launched_shots.cpp). A `Start` function launches
    // the laser bolt or the saw. When this projectile touches something, it calls the `End` function, which
    // hits everything between `from` and `to`, and returns false if nothing was there.
    // Flames and sound waves need no `End` function, because they find out themselves what they hit.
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
    // Sets `firstHitZB` to the first enemy that is hit, unless it is set already, and `partHit` to the last
    // part.
    bool FireDoneChainSawEnd(PlayerController& player, Vec3 from, Vec3 to, GunType gunType, bool freezeBySkin,
                             bool powerFirstBullet, Ref<ZombieBase>& firstHitZB,
                             Ref<ZombiePartDetectOnHit>& partHit);
    // BrokenThor, the lightning gun, has a beam that lasts. The first function begins it. The second is
    // called in each frame of the beam, finds out where the beam ends, and tells the gun. `offset` is
    // ignored.
    void FireDoneBrokenThor(PlayerController& player, Vec3 offset, bool freezeBySkin, bool powerFirstBullet);
    void FireDoneBrokenThorExe(PlayerController& player, Vec3 from, Vec3 to, bool freezeBySkin,
                               bool powerFirstBullet);

    // The muzzle and the damage of a drone, while this class finds out what the drone's shot hits. At other
    // times the muzzle is null.
    static ObjectRef& hitSource();
    static double& other_damage();
    // The frame in which the kills of the last shot are reported, and the frame in which the count of the
    // last skill's kills goes back to 0.
    std::int64_t countFrameCheckShot = 0, countFrameCheckSkill = 0;
    engine::Vec2 cacheRandomAimPos;  // metres by which the last shot missed a point 100 metres away

    // ---- Trails. A shot queues one trail for each `order`, which is drawn in a later frame.
    struct HitPointInfo {
        Vec3 point;  // where the trail ends
        Ref<PlayerController> player;
        bool isRightGun = false;  // whether the gun in the right hand has fired
        ObjectRef source;         // the muzzle of a drone; null for the player's gun
    };
    // Queues a trail that ends at `pointB`. If one with this `order` is queued already, its end moves there.
    void DrawBullet(PlayerController& player, Vec3 pointB, float trailSize, int order);
    void DrawBullwtDelay(const HitPointInfo& hitPoint, float trailSize);  // draws a queued trail
    void RemoveBulletTrail(const PlayerController& player);               // removes the queued trails
    void StopNormalBulletTrail();  // ends all trails; bullets in flight still arrive. Nothing calls this.

    // ---- Crosshair
    // HideTargetPanel is called when a reload begins. It hides nothing, but shows the ring `reloadPanel`,
    // which fills within `time` seconds; with 0 it has no effect. ShowTargetPanel ends the reload: it removes
    // the ring and sets up the crosshair for the gun. Both wait for `delay` seconds first.
    void ShowTargetPanel(float delay, GunController& gun);
    void HideTargetPanel(float delay, GunController& gun, float time);
    engine::Tween ReloadCrosshairAnim(float time);          // fills the ring
    void UpdateGunTypeForPlayer(PlayerController& player);  // chooses the crosshair of the player's gun
    void UpdateTaget(const GunController& gun);             // opens the crosshair as far as the gun spreads
    void ShowOverheat(bool show);                           // `show`: the lightning gun has overheated
    void PlayHitShieldPanelAnimation(float duration);  // flashes a shield: the part that was hit is protected
    void DrawCrosshairHitShield();                     // flashes the mark for a hit on gear
    // Shows the name of a special hit or skill beside the crosshair. With ePopup::None the damage type
    // chooses the name.
    void ShotPopupByDamageType(DamageType damageType, ePopup popup);
    void DroneAssistText(const DroneConfig* drone);  // shows a drone's name; nothing calls this

    Ref<TargetPanel> targetPanel;
    std::vector<Ref<AutoTargetCrosshair>> autoTargetCrosshair;  // the marks on targets that a gun has locked
    Ref<BeegunCrosshair> beegunCrosshair;

    // ---- The player's state
    void ActivePlayerBar(bool isActive);  // shows or hides the read-outs for health and shield
    void UpdatePlayerHpBar();
    void UpdatePlayerShieldBar();
    // With true, the low-health warning shows whatever the health is. This takes effect when the health
    // changes.
    void ForceShowDangerWarning(bool show) { forceShowDangerWarning = show; }
    void PlayHealthEffect();        // called when the player has been healed
    void UpdatePicGun(int idGun);   // shows the gun's picture
    void ToggleReloadBtn(bool on);  // shows or hides the reload button
    // The splashes and marks that a hit by these enemies leaves on the screen. `time` is in seconds.
    void BehitVenom(float time);
    void BehitVenom2();  // no splash: the view becomes blurred for a moment
    void BehitSpitter(float time);
    void BehitScientist(float time);
    void BehitWorm(float time);
    void BehitToad();
    void BehitParasite(float time);
    void BehitGecko(float time);
    void BehitRipper(const ZombieBase* ripper);
    void BehitHazmatInferno(const engine::Component* thrown);  // `thrown`: what he threw; null for a blow

    // ---- How far the battle has come
    void SetProgressVisible(bool value);  // shows or hides the bar of kills
    // A boss's bar has this many layers. Each shows a part of his health, and the bar empties once for each.
    int GetHPBossMul() const;
    void ShowBossHp(bool active);  // shows or hides the bars of all bosses
    // Makes the boss's bar if he has none. `isStart` draws the bar even if he has lost no health.
    void UpdateBossHeathBar(ZombieBase& zombie, bool isStart);
    Ref<BossHP> FindBossHP(const ZombieBase& zombie) const;  // null if the boss has no bar
    engine::Vec3 RaidBossMulPosition() const;                // where the bar of the daily raid's boss is
    // Puts a mark on the part `collider` of the enemy `uuid`. Only battles of the type MissionType::AR, an
    // older mode that the game doesn't use now, have such marks.
    void AddTargetCrosshair(int uuid, const Ref<FastCollider>& collider);
    void RemoveBossHp(const ZombieBase& zombie);  // called when the boss dies
    // How full the top layer of the boss's bar was before the last hit, and how full it is now. 1 without a
    // bar.
    float GetOldBossRatio(const ZombieBase& zombie) const;
    float GetCurBossRatio(const ZombieBase& zombie) const;
    Ref<MyProgressBar> bossHP() const;  // the bar of the first boss; null without a boss
    // The bar of three parts is for the boss Surgeon: his whole health and that of each arm. With
    // false, the usual bars of bosses show instead.
    void ShowTripleBarProgress(bool isActive);
    // In the functions below, `isStart` updates the bar even if `currentHp` is still `oldHp`.
    void UpdateTripleBar(TripleBarType barType, double currentHp, double totalHp, double oldHp, bool isStart);
    const Ref<MyProgressBar>& GetBar(TripleBarType barType) const;
    // A beacon is a thing that the player has to defend until it is charged. UpdateBeaconProgress shows the
    // charge. No mission has a beacon yet.
    void ShowBeaconBar(bool isShow);
    void UpdateBeaconHpBar(double currentHp, double totalHp, double oldHp, bool isStart);
    void UpdateBeaconProgress(float current, float total, float old, bool isStart);
    void UpdateBeaconArmorBar(const class Protector* protector);
    // In a hijack (MissionType::FarmMode) the player earns cash by shooting at an armoured car. `percentHP`
    // is the share of the car's health that is left, from 0 to 1.
    void UpdateCashFarmMode(double percentHP);
    // The bar that shows how far a scan has come. No battle has a scan. HighlightScanningProgressBar lets
    // the bar of a finished scan blink. Updates then need `forceUpdate`, until ResetScanningProgressBar.
    void UpdateScanningProgress(float value, bool forceUpdate);
    void HighlightScanningProgressBar();
    void ResetScanningProgressBar();

    Ref<BeaconHpBar> beaconHpBar;

    // ---- Changing guns, and the howl. With some skins the player has a button that makes his gun howl for a
    // while: its hits then do more damage.
    static constexpr float HowlTimeCoolDown = 40, HowlTimeDuration = 10;  // seconds
    void GunUp(PlayerController& player);  // called when the player has taken up a gun and can shoot
    void BtnChangeGunOnClick();
    void BtnHowlOnClick();
    void ActiveHowlState();   // the howl is charged: its button can be pressed
    void StopGunAnimation();  // ends the player's fire
    // Put out the flames around the fire button, slowly or at once. Nothing lights them yet.
    void BeginDisableFireEffect();
    void DisableFireEffect();

    bool blockHowl = false;  // templates can switch the howl off with this; none does

    // ---- Looking around, and where the controls lie
    void SetCBD();            // places the controls as the player has arranged them (CustomButtonsData)
    void SwitchBtnOnClick();  // turns the player to the other side
    void BtnPlayerSettingOnClick();  // opens the older settings of the controls; no button calls this
    // For a boss's entrance; nobody dies, in spite of the name. With `on` the controls vanish, and the player
    // turns to `target` if there is one. `hidePlayer` also moves the camera back by some metres.
    void ToggleDead(bool on, bool hidePlayer = false, const ObjectRef& target = {});

    // ---- The end
    void SetLastHit();  // called when the battle is won; nothing reads what this function notes
    // Always true, in spite of the name: nothing sets eLastHit::End. Nothing calls this.
    bool IsRunLastHit() const { return lastHit != eLastHit::End; }

    Ref<MainUIEndMissionAnimation> endMissionAnim;

private:
    // What all hits along one line have in common. "Shots" above explains the fields.
    struct Shot {
        PlayerController& player;
        GunType gunType;
        Vec3 from, to;
        float trailSize;  // 0 for a shot without a trail
        int order;
        bool freezeBySkin = false, powerFirstBullet = false, fromGun = true;
        IDealDamage* dameDealer = nullptr;
        std::vector<ObjectRef>* alreadyHit = nullptr;  // with null, the shot can hit an enemy several times
    };

    // ---- The frame
    void OnSceneStart() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnShowUI(bool isShow);  // true when the pause screen opens, false when it closes
    void ReadKeys();
    bool TakesPress(const engine::Component& button) const;  // whether a key can press this button now
    bool CanPause() const;
    static std::vector<Ref<PlayerController>> ActingPlayers();  // without holograms that are paused
    void DrawQueuedTrails();

    Ref<engine::CanvasGroup> shown;  // everything but the banner at the end
    Ref<engine::Button> pauseBtn;
    Ref<BackHWMine> backHWMine;  // lets the back key press the pause button
    Ref<FireBtnEvent> fireButton;
    Ref<BattleSpeedUI> battleSpeed;
    std::vector<ObjectRef> hideObjsWhenCaptureUI;
    bool isFireKeyDown = false;

    // ---- Trigger
    void ReleaseTrigger(PlayerController& player);  // in any case, unlike OnFireBtnPressEvent
    bool _changeGunDone = true;  // false from the press of the button until the next gun is in the hands

    // ---- Shots
    // Draws nothing on the screen: chooses at random how far the shot goes aside within the gun's spread.
    engine::Vec2 DrawSpread(const GunController& gun, GunType gunType);
    bool AimForBot(Shot& shot) const;  // turns a bot's shot to its target; false if the bot shall miss
    void DroneFireDoneShotgun(PlayerController& player, Vec3 from, Vec3 to, IDealDamage* dameDealer);
    // Finds what the shot hits. `castRadius` is how thick the shot is for the physics, and `partRadius` for
    // the parts of enemies, both in metres. The shot ends after `limit` hits.
    static std::vector<BulletHit> Trace(const Shot& shot, float castRadius, float partRadius, int limit,
                                        bool isArmorPiercing);
    void DrawMiss(const Shot& shot, int order);  // draws the trail of a shot that has hit nothing
    // Returns whether the enemy is dead after the hit.
    bool HitPart(const Shot& shot, ZombiePartDetectOnHit& part, const BulletHit& hit);
    // Hits a part that is a thrown stone or a prop. False if the part belongs to a body.
    bool HitLifelessPart(const Shot& shot, ZombiePartDetectOnHit& part, Vec3 point);
    // Hits `first` with lightning, which then leaps to the enemies near it.
    void StrikeChain(const Shot& shot, ZombiePartDetectOnHit& first);
    void HitOther(const Shot& shot, const BulletHit& hit);  // hits gear, a prop or the ground
    void ShowPartHit(const Shot& shot, ZombiePartDetectOnHit& part, const BulletHit& hit);  // blood or sparks
    static void ShowProtectedHit(engine::SceneObject* enemy, Vec3 point);  // sparks in place of blood
    // The beam of BrokenThor. EndBeam is for a beam that has met nothing. ResolveBeam is for one that has met
    // `hits`, and calls StrikeByBeam if an enemy is among them.
    void EndBeam(GunController& gun, Vec3 from, Vec3 way, float length);
    void ResolveBeam(const Shot& shot, const std::vector<BulletHit>& hits);
    void StrikeByBeam(const Shot& shot, ZombiePartDetectOnHit& part, Vec3 firstPoint);
    engine::Routine<> PlayHitEffectDelay(Ref<PlayerController> player, Vec3 point,
                                         Ref<ZombiePartDetectOnHit> part, bool isUsingHowl, Vec3 dirNormal,
                                         Vec3 dir);
    // In the frames `countFrameCheckShot` and `countFrameCheckSkill`, these two do what is said there.
    void UpdateCheckZombieDeadAtOneShot();
    void UpdateCheckZombieDeadAtOneSkill();
    engine::Routine<> CheckZombieDeadAtOneShot();  // reports the headshots of one shot to the daily quests

    // A shot spreads at least as far as this, so that a quick second shot is no more accurate than the first.
    // `tweenerMin` brings the value back to 0 within a tenth of a second.
    float minRandRadius = 0;
    engine::Tween tweenerMin;
    float lasttimedealdamage = 0;           // the game time of the last shot
    float lastfirerate = 0;                 // always 0: see FireDoneEvent
    double dam = 0;                         // the damage of all shots; nothing reads it
    std::vector<ObjectRef> listZBOBHitted;  // the enemies that the current shot has hit
    std::map<ObjectRef, int> listPlayEff;   // how many hit effects the current shot has shown on each enemy
    bool hitImmune = false;  // the last hit by a gun did no damage, because the part is protected

    // ---- Trails
    std::vector<HitPointInfo> listPointTrail;
    float curSizeTrail = 0;            // the thickness of the queued trails
    float lengthEff = 1;               // metres by which a trail ends before the hit
    std::int64_t frameDrawBullet = 0;  // the first frame in which the queued trails may be drawn
    std::int64_t curFrameCount = 0;    // the frame of the last trail; nothing reads this
    int bulletindex = 0;               // the number of bullets in this frame, and so the `order` of the next
    bool isMinigun = false;            // the last trail came from a gun with several barrels

    // ---- Crosshair
    engine::Routine<> SetVisibleTargetPanel(float delay, bool visible, Ref<GunController> gun, float time);
    void ShowMarkers(const GunController& gun, bool hasKilled);  // flashes the marks for a hit and a kill
    void ShowPopup(ePopup popup);                                // shows a badge beside the crosshair

    // Marks that flash at the crosshair: for a hit, for a kill, and for a hit on a protected part.
    // `TargetAutoAim` is no such mark, but the crosshair of guns that aim by themselves.
    Ref<AutoAimPanel> hitZombiePanel, killZombiePanel, hitShieldPanel, TargetAutoAim;
    ObjectRef targetADSPanel;  // the crosshair while the player aims down the sights of some guns
    ObjectRef reloadPanel;     // the ring that fills during a reload
    Ref<SegmentRing> reloadImg;
    Ref<engine::Label> brokenThorOverheat;
    engine::Tween reloadTweener;
    std::map<int, Ref<AutoTargetCrosshair>> zombieListWithTargetCrosshair;  // the key is the enemy's uuid

    // ---- The player's state
    void UpdateUserInterface();
    void UpdateLowHealthWarning();
    void UpdateAmmunition();
    // Shows a splash `height` pixels above the middle of the screen. With 0 `seconds` the template of the
    // splash decides how long it stays.
    void ShowOnScreen(const std::string& effect, float height, float seconds = 0);
    void ShowOnScreen(const Ref<engine::SceneObject>& splash, float height, float seconds = 0);

    ObjectRef playerBars, shieldRow;
    Ref<engine::Image> NewHPBar, NewShieldBar, gunPicIngame, clipRing;
    Ref<engine::Label> healthNumber, shieldNumber, bulletNum, clipSize;
    std::vector<Ref<engine::Box>> ListSymbol;  // a mark on the shield's bar for every 100 points
    // The low-health warning: the red edges of the screen, the text, and further things that blink.
    Ref<LowHPLevelDetect> LowHPPanel;
    Ref<MyTweenColor> tweenLowHPTip;
    std::vector<Ref<MyTweenColor>> tweenColorList;
    bool forceShowDangerWarning = false;
    // Signs of cards that act on the gun: a larger clip, more damage, more and stronger critical hits.
    // `HealthEffect` is no such sign: it shows that the player has been healed.
    engine::Colour ColorDoubleClipSize;
    Ref<engine::CanvasParticles> DoubleClipSizeEffect, HealthEffect;
    ObjectRef DoubleDamageEffect, DoubleCritChangeEffect, AddCritDamageEffect;
    std::string effectBehitVenom, effectBehitToad;  // the templates of two splashes

    // ---- How far the battle has come
    void UpdateMissionProgress();
    void UpdateCountdowns();  // for battles that last for a fixed time
    Ref<BossHP> AddNewBossHP(ZombieBase& zombie);
    void StackBossBars();  // places the bars one below the other
    void ShowScanning(int textId, float value);
    void SetScanningDone(bool isDone);

    // `missionProgress` holds the bar of kills, `boss` all bars of bosses, `ProgressGroupObj` the bar of
    // three parts, and `cashPos_FarmMode` the cash counter of a hijack. `bossDefeated` is the text that shows
    // after the last boss's fall.
    ObjectRef missionProgress, boss, bossDefeated, ProgressGroupObj, cashPos_FarmMode;
    Ref<engine::Image> killBar, Thumb, ScanningProgress;  // `Thumb`: the mark at the end of the kill bar
    Ref<engine::Label> waveText, enemiesLeft, txt_CashValue_FarmMode, ScanningText;
    Ref<engine::Label> txt_CountDown;
    float valueCurrentZombieDestroyed = 0;  // the kills that the bar shows; they follow the real number
    int shownWave = 0;
    // After new kills, `Thumb` flashes for `totalFrameToFlash` more frames. One flash takes
    // `deltaFrameToFlash`.
    int totalFrameToFlash = 0, deltaFrameToFlash = 10;
    engine::Colour redColor{1, 0, 0, 1}, whiteColor{1, 1, 1, 1};
    // The hidden bars of which each boss gets a copy: in most battles, in the daily raid, and in the hijack.
    Ref<BossHP> oldBarGroup, bossHP_RaidBoss_QZ2, bossHP_FarmMode;
    std::vector<Ref<BossHP>> bossHps;  // the bars that are shown, the topmost first
    Ref<MyProgressBar> MainProgress, SubProgress1, SubProgress2;
    bool isShowTripleBar = false, canUpdateScanningProgressBar = true;
    Ref<engine::CanvasParticles> uiParticle_FarmModeCash;
    Ref<engine::SoundSource> farmModeCashSoundEffect;
    double totalMoney = 0;  // the cash that the hijack's counter shows now, on its way to the real amount
    engine::Tween tweenText_Cash;

    // ---- Changing guns, and the howl
    void StartHowlCooldown();
    void UpdateHowlBar();                  // begins the cooldown after each howl
    void UpdateCooldownHowlSkill();        // counts the time until the gun can howl again
    void UpdateCooldownHowlActiveSkill();  // counts the time for which the gun still howls
    void StopHowlSkill();

    ObjectRef howlGroup;
    Ref<engine::Button> HowlButton, btnChangeGun;
    Ref<engine::Image> HowlProgressBar;
    // The glow of the howl button, and the flames around the fire button.
    Ref<engine::CanvasParticles> HowlEffect, powFireEffect;
    Ref<engine::Label> txt_HowlTime;
    bool hasHowlDamage = false;  // the gun in the player's hands can howl
    // The steps of the howl, in their order. After the howl they begin again.
    bool _howlCooldownStart = false;        // UpdateHowlBar has begun the next cooldown
    bool _howlStartCooldown = false;        // the cooldown is counting
    bool _activeHowlState = false;          // the cooldown is over, and the button can be pressed
    bool _howlStart = false;                // the button has been pressed
    bool _howlActiveStartCooldown = false;  // the gun howls, and the time that is left is counting
    // Seconds: of the cooldown so far, of the whole cooldown, and of the howl so far.
    float _howlCooldown = 0, _affectedCooldown = 0, _howlActiveCurrentTime = 0;
    engine::Tween howlFillShrink, howlGlowShrink, fireEffectFade;

    // ---- Looking around
    void OnDrag(const engine::Touch& touch);
    bool HasTwoSides() const;  // whether the player can turn to another side here
    void TurnPlayerTo(const ObjectRef& target);
    void FaceTarget();  // keeps the player looking at `targetToLook`

    // The boxes that SetCBD places. `BtnChangeGun` is the box of the button `btnChangeGun`.
    Ref<engine::Box> FireArea, BtnFire, BtnReload, BtnChangeGun, BtnAimDownSights;
    Ref<engine::TouchArea> AimArea;  // a finger that moves here turns the view
    Ref<engine::Button> btnSwitch;
    // On the map RailRoad, the switch button turns the player to the next of these yaws, in degrees.
    std::array<int, 4> config360Angle{0, 106, 180, 235};
    std::optional<Vec3> playerCamPos;  // the camera's usual place, while ToggleDead keeps it further back
    ObjectRef targetToLook;            // what the player keeps looking at while the controls are hidden
    engine::Tween moveZCamTween, tweenerLookAtTarget;

    eLastHit lastHit = eLastHit::None;
};

}  // namespace Orvale
