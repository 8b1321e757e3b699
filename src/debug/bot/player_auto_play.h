#pragma once

#include <optional>
#include <vector>

#include "debug/bot/auto_play_profile.h"
#include "engine/scene/component.h"

namespace engine {
class Collider;
}

namespace Orvale {

class GunController;
class OBThrowByZombie;
class PlayerController;
class ZombieBase;
class ZombiePartDetectOnHit;

// The bot, which plays the game with the same buttons as a player. In a battle it chooses an enemy, turns to
// him and fires. Between battles it goes from screen to screen. DSystem::autoPlay() plays for the player, and
// each ally (the player's double, the squad of a raid) has a bot of his own. docs/bot.md tells how to use it.
class PlayerAutoPlay {
public:
    using Zombie = engine::Ref<ZombieBase>;
    using Part = engine::Ref<ZombiePartDetectOnHit>;
    using Vec3 = engine::Vec3;

    explicit PlayerAutoPlay(const AutoPlayProfile& profile = {});
    PlayerAutoPlay(PlayerController& ally, engine::SceneObject& spine);  // the bot of an ally
    ~PlayerAutoPlay();
    static PlayerAutoPlay& Of(const PlayerController& player);  // the bot of this player or ally

    // Switches of the player's bot: the first lets it fight, and the second lets it go from screen to screen.
    // In a live build they stay off. Allies always fight.
    bool isAutoPlayBattle() const { return playsBattles; }
    bool isAutoProcessMission() const { return stepsScreens; }
    // Whether the bot goes through the screens, either by itself or for the balance harness.
    static bool IsInCharge();
    void SetAutoPlayBattle(bool on);
    void SetAutoProcessMission(bool on);
    // If this is true, the player's view turns to PlayerController::destinationRot although the bot plays.
    // Nothing sets this flag.
    bool use_swicht_dir = false;

    void SetProfile(const AutoPlayProfile& next) { profile = next; }
    bool PlaysByHand() const { return profile.TurnSpeed > 0; }
    void Init();   // called when the player of a battle is created
    void Reset();  // forgets all targets. Called when the battle has been loaded

    // ---- Between battles (player_auto_play_screens.cpp)
    void CheckNewAction();  // makes the bot act half a second from now, because a screen has changed
    void Update();          // once a frame

    // ---- In battle (player_auto_play_battle.cpp), once a frame
    void UpdateAutoInBattle();
    // In a rage, enemies are slow for some seconds, and the game turns the player's view by itself. The bot
    // then only fires, at `thrown` (a stone) if there is one, else at the target's head.
    void AutoShotWhenRage(const Zombie& target, const engine::Ref<engine::SceneObject>& thrown = {});

    const Zombie& CurrentTarget() const { return currentTarget; }
    // The bot aims either at a part of the target, or at his gear, such as a knife in his hand.
    Part CurrentPartToAim;
    engine::Ref<engine::Collider> CurrentColliderToAim;
    std::optional<Vec3> AimPoint() const;    // the middle of this part or gear
    engine::Ref<engine::SceneObject> stone;  // an object that an enemy has thrown. The bot shoots at it first

    // ---- Lines of fire (player_auto_play_targets.cpp)
    // Whether nothing stands between the points. Colliders of `target` itself don't count.
    bool CanShoot(Vec3 to, Vec3 from, Vec3 offsetUp, engine::SceneObject* target = nullptr) const;
    bool CanShootZombiePart(const Part& part, Vec3 offsetUp) const;
    bool IsBehindBoss(const Part& part) const;                 // whether a boss stands in the line of fire
    Part OpenPartOf(ZombieBase& boss) const;                   // the weak point to aim at
    static Vec3 GetOffsetUp(const ZombieBase& zombie);         // see BotKnowledge::offsetUp
    bool CanAddPointThatZombieUsedToAppear(Vec3 point) const;  // whether Sweep may look there

private:
    PlayerController& playerController() const;  // the player or ally whom this bot moves
    GunController& gunController() const;
    Vec3 Eye() const;                 // the place of the player, or of the ally's gun
    float AngleTo(Vec3 point) const;  // degrees between the view and the way to the point
    static Vec3 CentreOf(const Part& part);
    static Vec3 CentreOf(const engine::SceneObject& thrown);

    void UpdateAutoProcessMission();
    void StepLoadOrBattle();
    void StepMissionCard();
    void StepMap();

    void SetCurrentTarget(const Zombie& zombie);
    void CheckFindTarget();
    void FindTargetZombie();
    bool IsWorthAShot(ZombieBase& zombie, int others);  // `others`: living enemies, without deer
    float ScoreOf(ZombieBase& zombie, double mostHealth) const;
    void FindTargetZombieRaidBoss();  // a first choice in squad raids (CheckFindTarget)
    void FindBestZombieInGroup(const std::vector<Zombie>& group);
    bool LandsTooSoon(const OBThrowByZombie& thrown) const;
    void FindStone();
    void ResetStatus();                          // for a new target
    void RecheckShotHead(const Zombie& zombie);  // may choose the body
    void Remember(const ZombieBase& zombie);     // keeps the enemy's place for Sweep
    // Both return the part to aim at. If the bot aims at a weapon in the enemy's hand instead, they return
    // null and set `collider`.
    Part GetPartToShoot(ZombieBase& zombie, float distance, engine::Ref<engine::Collider>& collider) const;
    Part PartBesideGear(ZombieBase& zombie, bool isBodyFirst, engine::Ref<engine::Collider>& collider) const;
    Part AnyOtherPart(ZombieBase& zombie, bool isBodyFirst) const;

    bool isAccuracyGun() const;  // the bot fires these guns only when the aim is exact
    float WaitAfterKill() const;
    void CheckForRage();             // notes when the player is in danger
    void CheckForGrenade();          // has no effect, as players have no grenades any more
    void CheckForGrenadeRaidBoss();  // uses up a grenade of a squad raid, but throws none
    void CheckRemoveIfTargetDie();
    void ReleaseAfterShot(float restUntil);
    void CheckReload();
    void RotateTowardsTarget();  // turns the main player, and fires
    void AimAtStone();
    void AimAtZombie();
    void Sweep();               // looks around while no enemy is in sight
    void TurnTo(Vec3 point);    // turns the player's view towards the point, and sets `angle`
    Vec3 TurnByHand(Vec3 way);  // returns the direction in which the person wants to look
    void TweenRotate(Vec3 direction, float targetAmplitude);  // `targetAmplitude`: how much the view shakes
    // Returns how many degrees the view may be off when the bot fires: less for targets beyond `near` metres.
    float FiringCone(float distance, float near) const;
    void RotateTowardsTargetForBot();  // turns an ally, and fires
    Vec3 GetShotTargetOffset() const;
    void Fire(Vec3 destination);
    void StopFire();
    void PressFire(bool isPressed);

    AutoPlayProfile profile;
    bool playsBattles = false, stepsScreens = false;
    engine::Ref<PlayerController> ally;      // null for the player's own bot
    engine::Ref<engine::SceneObject> spine;  // an object at the ally's gun. The bot turns it to where he aims

    // ---- Between battles
    // `needchecknewaction`: after a call of CheckNewAction, the bot goes through the screens even in a fight.
    // `hasStartedMission`: the first of the two steps on the mission card is done (StepMissionCard).
    bool needchecknewaction = false, hasStartedMission = false;
    float timenewaction = 0;  // when the bot acts next

    // ---- Targets
    Zombie currentTarget, lastTarget;  // `lastTarget`: the target of the frame before
    Zombie checkedTarget;              // the enemy for whom RecheckShotHead chose the body
    // Whether the bot aims at the head, and whether it aims at weak points.
    bool shothead = true, will_shot_weak_point = false;
    float currentTargetTimer = 2;                      // seconds in which a new target gets extra points
    std::vector<Zombie> ZombiesPriorityToShoot;        // enemies who have thrown something
    std::vector<Vec3> PointsOriginZombieUsedToAppear;  // where enemies have been
    std::vector<Vec3> PointsZombieUsedToAppear;        // the points of these at which Sweep looks next

    // ---- The gun and the view. Times are game time in seconds, and angles are in degrees.
    bool isShot = false;                    // whether the bot has fired since the last release of the button
    bool isLastReloadedDuringRage = false;  // the bot reloads once at the end of each rage
    // The view's glide to a target: its time so far, its whole time, and how much the view shakes.
    float lerpTime = 0, lerpDuration = 0, amplitude = 0;
    Vec3 lastWay;                    // by hand: the direction of the target in the last frame
    float noticesAt = 0;             // by hand: when the person notices that his target has moved
    std::optional<float> errorSeed;  // by hand: makes the errors of the aim differ in each battle
    float angle = 0;                 // between the view and the target
    float start_shot_in_angle = 4;   // the bot fires at near targets if `angle` is at most this
    float time_ready_rotate = 0;     // the view rests until this time
    float time_stop_shot = 0;        // when the fire button is released, even without a shot
    float lastRageTime = 0;          // when the player was last in danger, and so needed a rage
    // For the two functions about grenades: when the last one was used up, and when the next check is due.
    float lastGrenadeTime = 0, checkgrenadetime = 0;
};

}  // namespace Orvale
