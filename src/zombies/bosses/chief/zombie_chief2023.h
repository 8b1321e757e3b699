#pragma once

#include "zombies/bosses/phases/zombie_boss_base.h"

namespace Orvale {

// The boss called Riot Chief. His list of actions (ZombieBossBase) contains these kinds:
//   - HeadWeakPoint, BellyWeakPoint, KneeWeakPoint: he comes nearer, and shows the weak points of this name.
//   - MeleeAttack...: he strikes with his baton. For this he must be near the player.
//   - ...DropBaton: after such a blow he throws the baton away, walks to it and picks it up.
//   - ...Advanced: lightning charges the baton before the blow. If he is too far away, he first comes nearer
//     behind his shield (ShieldUp).
//   - RangedAttack: lightning strikes the player from any distance.
// If the player breaks all open parts, the boss's armour breaks, too, and he is stunned.
class ZombieChief2023 final : public ZombieBossBase {
    DESCRIBED(ZombieBossBase)
public:
    static constexpr BossEnd kEnd{.blast = 0, .removal = 5, .result = 4.5f};
    static constexpr float kReach = 9;  // metres from which his baton reaches the player

    // BeginLoop and EndPhase are no actions. They divide his list: see BossActionSet.
    DESCRIBED_NESTED_ENUM(ActionState, int, None, Idle, Move, Appear, RoarAppear, BeginLoop, HeadWeakPoint,
                          BellyWeakPoint, KneeWeakPoint, MeleeAttackLeft, MeleeAttackRight, RangedAttack,
                          PickUpBaton, EndPhase, Stun, ShieldUp, MeleeAttackLeftAdvanced,
                          MeleeAttackRightAdvanced, Dead, MoveToBaton, AppearWithShield,
                          MeleeAttackLeftDropBaton, MeleeAttackRightDropBaton, SpawnZombies)

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Chief2023; }
    float GetRadius() const override { return kReach; }  // how far electric arcs on his body jump
    bool isImmune() override;
    ActionState LastAttack() const { return ActionState{fight.lastAttack.value}; }
    Vec3 GetExtimatePositionByTime(float time) override;

    // ---- Called by his clips
    void BackToIdle() override;
    void DropBaton();                   // throws the baton away, and then lets him fetch it
    void PickBaton();                   // puts the baton back into his hand
    void StorageEnergy();               // lets lightning from a cloud charge the baton
    void SetElectricBaton(int sparks);  // how many sparks a second fly from the baton

private:
    struct Blow {
        ActionState action;
        float lands;   // the part of the clip after which the blow lands
        float length;  // seconds that the clip lasts
        // Lightning charges the baton before an advanced blow.
        bool dropsBaton = false, isAdvanced = false;
    };
    static const Blow kAttacks[];
    static const Blow* BlowOf(Action action);
    static bool IsBlow(Action action) { return BlowOf(action); }
    static bool IsWeakPointWalk(Action action);
    static bool IsShielded(Action action);  // whether he holds his shield during the action

    // ---- What ZombieBossBase asks of each boss
    Action ActionNamed(const std::string& name) const override {
        return engine::ParseEnum<ActionState>(name);
    }
    BossEnd End() const override { return kEnd; }
    bool IsMustDo(Action action) const override;
    // His first phase only ends when he picks up his baton.
    bool MayChangePhase() const override { return fight.mainPhase > 0 || Is(ActionState::PickUpBaton); }
    void InitStateMachine() override;
    void BeginFight() override;
    void OnDisable() override;
    void OnDestroy() override;
    void Signal(Action action) override;
    void OnStateChange() override;
    void OnBlow(bool isWhole) override;
    void OnBreakWeakPoint() override;
    void OnArmourBroken() override { DoStun(); }
    void OnDeadHandler() override;

    void StateIdle(StateMachine& machine, Phase phase) override;
    void StateAppear(StateMachine&, Phase phase);
    void StateMove(StateMachine&, Phase phase);
    void StateWeakPointWalk(StateMachine&, Phase phase);
    void StateShieldUp(StateMachine&, Phase phase);
    void StateAttack(const Blow& blow, StateMachine& machine, Phase phase);
    void StateStun(StateMachine&, Phase phase);
    void StateMoveToBaton(StateMachine&, Phase phase);
    void StatePickUpBaton(StateMachine&, Phase phase);

    // ---- Walking
    float DistanceToPlayer();
    bool NeedMoveToPlayer() { return DistanceToPlayer() > kReach; }
    // If a walk with weak points was just broken, the next one shows them only when the way is long enough.
    bool CanShowWeakPoint() {
        return DistanceToPlayer() > _weakPointDistance + kReach || !ownFight._weakPointBreakBefore;
    }
    // Walks until he is `reach` metres from the target, and then calls `arrival`.
    void MoveToTarget(Vec3 target, float reach, std::function<void()> arrival);
    void StopMove() { ownFight._moveAnimTween.Kill(); }
    // Skips the actions of his list up to the next one that is wanted. Gives kIdle if the list has none.
    Action NextActionOf(bool (*isWanted)(Action));
    void DecideNextStateIfNotReachPlayer();
    void DecideNextStateAfterReachPlayer();

    ChargingWindow::Course CourseOf(const Blow& blow);
    void DoStun();
    engine::Routine<> ChargeBaton(int flashes, Vec3 cloud);
    void SetCharge(float share);  // how brightly the baton glows and sparks, from 0 to 1
    void Discharge();
    void CancelLighting();  // stops the charging and discharges the baton
    void FaceOver(Vec3 point, std::function<void()> then = {});  // turns him to the point

    // These values come from his template.
    float _walkSpeed = 0;          // metres a second
    float _walkToBatonSpeed = 1;   // multiplies `_walkSpeed`, on all his ways and not only to the baton
    float _weakPointDistance = 0;  // metres of way; see CanShowWeakPoint
    float _batonDropDistance = 0;  // metres that he throws the baton
    float batonHop = 5;            // metres that the baton rises in its flight
    ObjectRef _shieldOnHand, _shieldOnBack, _baton;
    ObjectRef _batonLightRoot;  // the tip of the baton, where lightning strikes
    engine::TemplateRef thrownBaton;
    engine::Ref<engine::Solids> batonMesh;
    std::vector<int> _batonLightQueue;  // for each flash: how many bolts strike his baton
    float _batonLightDelay = 0;         // seconds between two flashes

    ObjectRef _batonClone;  // the baton that flies and lies on the ground; absent until he first throws it

    // What belongs to one fight. The next fight begins with fresh values.
    struct OwnFight {
        Action _lastStunAction = kNone;    // the action that the present stun has interrupted
        bool _shieldIsActive = false;      // whether he carries his shield: from its first use on
        bool _isTriggerDropBaton = false;  // whether he has begun a blow that throws the baton away
        bool _isStunning = false;
        bool _weakPointBreakBefore = false;  // whether the last stun interrupted a walk with weak points
        engine::Tween _moveAnimTween;        // the boss's walk
        engine::RoutineHandle lightning;     // the running ChargeBaton
    };
    OwnFight ownFight;
};

}  // namespace Orvale
