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

// Plays for a player, with the buttons that he has: it picks an enemy, glides onto it and fires, and between
// battles it steps from screen to screen. The main one is DSystem::autoPlay(); allies have their own.
// docs/bot.md tells how to let it play.
class PlayerAutoPlay {
public:
    using Zombie = engine::Ref<ZombieBase>;
    using Part = engine::Ref<ZombiePartDetectOnHit>;
    using Vec3 = engine::Vec3;

    explicit PlayerAutoPlay(const AutoPlayProfile& profile = {});
    PlayerAutoPlay(PlayerController& ally, engine::SceneObject& spine);
    ~PlayerAutoPlay();
    static PlayerAutoPlay& Of(const PlayerController& player);  // the one that can play for him

    // Of the main one. In a live build they stay off.
    bool isAutoPlayBattle() const { return playsBattles; }
    bool isAutoProcessMission() const { return stepsScreens; }
    static bool IsInCharge();  // it steps through the screens, by itself or for the balance harness
    void SetAutoPlayBattle(bool on);
    void SetAutoProcessMission(bool on);
    bool use_swicht_dir = false;  // the view turns to the player's `destinationRot`, until it is there

    void SetProfile(const AutoPlayProfile& next) { profile = next; }
    bool PlaysByHand() const { return profile.TurnSpeed > 0; }
    void Init();   // with the player of a battle
    void Reset();  // at the end of its load

    // ---- Between battles (player_auto_play_screens.cpp): one action, half a second after something changed
    void CheckNewAction();
    void Update();

    // ---- In battle (player_auto_play_battle.cpp), once a frame
    void UpdateAutoInBattle();
    void AutoShotWhenRage(const Zombie& target, const engine::Ref<engine::SceneObject>& thrown = {});

    const Zombie& CurrentTarget() const { return currentTarget; }
    Part CurrentPartToAim;
    engine::Ref<engine::Collider> CurrentColliderToAim;  // of gear, in place of a part
    engine::Ref<engine::SceneObject> stone;              // that an enemy has thrown: it shoots at that first
    std::optional<Vec3> AimPoint() const;                // the middle of that part or collider

    // ---- Lines of fire (player_auto_play_targets.cpp)
    // What belongs to `target` itself is not in the way.
    bool CanShoot(Vec3 to, Vec3 from, Vec3 offsetUp, engine::SceneObject* target = nullptr) const;
    bool CanShootZombiePart(const Part& part, Vec3 offsetUp) const;
    bool IsBehindBoss(const Part& part) const;
    Part OpenPartOf(ZombieBase& boss) const;
    static Vec3 GetOffsetUp(const ZombieBase& zombie);
    bool CanAddPointThatZombieUsedToAppear(Vec3 point) const;

private:
    PlayerController& playerController() const;
    GunController& gunController() const;
    Vec3 Eye() const;
    float AngleTo(Vec3 point) const;
    static Vec3 CentreOf(const Part& part);
    static Vec3 CentreOf(const engine::SceneObject& thrown);

    void UpdateAutoProcessMission();
    void StepLoadOrBattle();
    void StepMissionCard();
    void StepMap();

    void SetCurrentTarget(const Zombie& zombie);
    void CheckFindTarget();
    void FindTargetZombie();
    bool IsWorthAShot(ZombieBase& zombie, int others);
    float ScoreOf(ZombieBase& zombie, double mostHealth) const;
    void FindTargetZombieRaidBoss();
    void FindBestZombieInGroup(const std::vector<Zombie>& group);
    bool LandsTooSoon(const OBThrowByZombie& thrown) const;
    void FindStone();
    void ResetStatus();
    void RecheckShotHead(const Zombie& zombie);
    void Remember(const ZombieBase& zombie);
    Part GetPartToShoot(ZombieBase& zombie, float distance, engine::Ref<engine::Collider>& collider) const;
    Part PartBesideGear(ZombieBase& zombie, bool isBodyFirst, engine::Ref<engine::Collider>& collider) const;
    Part AnyOtherPart(ZombieBase& zombie, bool isBodyFirst) const;

    bool isAccuracyGun() const;
    float WaitAfterKill() const;
    void CheckForRage();
    void CheckForGrenade();
    void CheckForGrenadeRaidBoss();
    void CheckRemoveIfTargetDie();
    void ReleaseAfterShot(float restUntil);
    void CheckReload();
    void RotateTowardsTarget();
    void AimAtStone();
    void AimAtZombie();
    void Sweep();
    void TurnTo(Vec3 point);
    Vec3 TurnByHand(Vec3 way);  // gives where it means to look
    void TweenRotate(Vec3 direction, float targetAmplitude);
    float FiringCone(float distance, float near) const;
    void RotateTowardsTargetForBot();
    Vec3 GetShotTargetOffset() const;
    void Fire(Vec3 destination);
    void StopFire();
    void PressFire(bool isPressed);

    AutoPlayProfile profile;
    bool playsBattles = false, stepsScreens = false;
    engine::Ref<PlayerController> ally;
    engine::Ref<engine::SceneObject> spine;

    bool needchecknewaction = false, hasStartedMission = false;
    float timenewaction = 0;

    Zombie currentTarget, lastTarget, checkedTarget;
    bool shothead = true, will_shot_weak_point = false;
    float currentTargetTimer = 2;  // for so long a new target is hard to displace
    std::vector<Zombie> ZombiesPriorityToShoot;
    std::vector<Vec3> PointsOriginZombieUsedToAppear;
    std::vector<Vec3> PointsZombieUsedToAppear;  // those that the idle view has still to pass

    bool isShot = false, isLastReloadedDuringRage = false;
    float lerpTime = 0, lerpDuration = 0, amplitude = 0;
    Vec3 lastWay;  // to its target, when it plays by hand
    float noticesAt = 0;
    std::optional<float> errorSeed;  // of its aim, another one in each battle
    float angle = 0;                 // between the view and where it should be
    float start_shot_in_angle = 4;
    float time_ready_rotate = 0, time_stop_shot = 0, lastRageTime = 0, lastGrenadeTime = 0;
    float checkgrenadetime = 0;
};

}  // namespace Orvale
