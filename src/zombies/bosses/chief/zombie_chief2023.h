#pragma once

#include "zombies/bosses/phases/zombie_boss_base.h"

namespace Orvale {

// The second Chief. He walks up with parts of him open, and strikes with his baton when he is near enough;
// some blows throw it away, and he fetches it. He charges it from a cloud for his strongest blows, raises his
// shield on the way to them, and strikes with lightning from afar.
//
// Breaking all that is open breaks his armour, too.
class ZombieChief2023 final : public ZombieBossBase {
    DESCRIBED(ZombieBossBase)
public:
    static constexpr BossEnd kEnd{.blast = 0, .removal = 5, .result = 4.5f};
    static constexpr float kReach = 9;  // metres

    DESCRIBED_NESTED_ENUM(ActionState, int, None, Idle, Move, Appear, RoarAppear, BeginLoop, HeadWeakPoint,
                          BellyWeakPoint, KneeWeakPoint, MeleeAttackLeft, MeleeAttackRight, RangedAttack,
                          PickUpBaton, EndPhase, Stun, ShieldUp, MeleeAttackLeftAdvanced,
                          MeleeAttackRightAdvanced, Dead, MoveToBaton, AppearWithShield,
                          MeleeAttackLeftDropBaton, MeleeAttackRightDropBaton, SpawnZombies)

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Chief2023; }
    float GetRadius() const override { return kReach; }
    bool isImmune() override;
    ActionState LastAttack() const { return ActionState{fight.lastAttack.value}; }
    Vec3 GetExtimatePositionByTime(float time) override;

    // ---- Called by his clips
    void BackToIdle() override;
    void DropBaton();      // he throws it away, and will fetch it
    void PickBaton();      // it is back in his hand
    void StorageEnergy();  // a cloud charges it
    void SetElectricBaton(int sparks);

private:
    // When the blow of a clip lands, and how long the clip is: his slow-down is as long as his blow needs to
    // land at its end.
    struct Blow {
        ActionState action;
        float lands, length;  // a share of the clip, and seconds
        bool dropsBaton = false, isAdvanced = false;
    };
    static const Blow kAttacks[];
    static const Blow* BlowOf(Action action);
    static bool IsBlow(Action action) { return BlowOf(action); }
    static bool IsWeakPointWalk(Action action);
    static bool IsShielded(Action action);

    // ---- What a phase boss supplies
    Action ActionNamed(const std::string& name) const override {
        return engine::ParseEnum<ActionState>(name);
    }
    BossEnd End() const override { return kEnd; }
    bool IsMustDo(Action action) const override;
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
    bool CanShowWeakPoint() {
        return DistanceToPlayer() > _weakPointDistance + kReach || !ownFight._weakPointBreakBefore;
    }
    void MoveToTarget(Vec3 target, float reach, std::function<void()> arrival);
    void StopMove() { ownFight._moveAnimTween.Kill(); }
    Action NextActionOf(bool (*isWanted)(Action));
    void DecideNextStateIfNotReachPlayer();
    void DecideNextStateAfterReachPlayer();

    ChargingWindow::Course CourseOf(const Blow& blow);
    void DoStun();
    engine::Routine<> ChargeBaton(int steps, Vec3 cloud);
    void SetCharge(float share);
    void Discharge();
    void CancelLighting();
    void FaceOver(Vec3 point, std::function<void()> then = {});

    // From his template
    float _walkSpeed = 0, _walkToBatonSpeed = 1, _weakPointDistance = 0, _batonDropDistance = 0, batonHop = 5;
    ObjectRef _shieldOnHand, _shieldOnBack, _baton, _batonLightRoot;
    engine::TemplateRef thrownBaton;
    engine::Ref<engine::Solids> batonMesh;
    std::vector<int> _batonLightQueue;  // how many bolts strike his baton, one flash after another
    float _batonLightDelay = 0;         // seconds between two flashes

    ObjectRef _batonClone;  // the thrown one, made once

    // Of this fight
    struct OwnFight {
        Action _lastStunAction = kNone;
        bool _shieldIsActive = false;  // he has raised it once
        bool _isTriggerDropBaton = false, _isStunning = false, _weakPointBreakBefore = false;
        engine::Tween _moveAnimTween;
        engine::RoutineHandle lightning;
    };
    OwnFight ownFight;
};

}  // namespace Orvale
