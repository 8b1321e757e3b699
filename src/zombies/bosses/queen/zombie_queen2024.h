#pragma once

#include "config/tables/enemies/config_boss_action.h"
#include "core/state_machine.h"
#include "engine/core/tween.h"
#include "engine/render/environment.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/bosses/phases/boss_actions.h"
#include "zombies/bosses/queen/queen_fall.h"
#include "zombies/classic/zombie_classic.h"
#include "zombies/kinds/thrown_ring.h"

namespace engine {
class SoundClip;
}

namespace Orvale {

class ZombieQueenMovePoint;

// The boss "Blood Queen". She flies from one attack point to the next and plays the actions of her list
// there: she dives at the player and scratches him, drains him, throws a ball of blood, hides in fog, calls
// helpers or a replica of herself. The player stops a dive or a drain by breaking all open weak points. If he
// stops a dive, she falls to the ground.
//
// The replica is a second object of this class. Its `master` is the boss, whose `replica` is this object. It
// has health of its own, and its death doesn't end the battle.
//
// Two state machines run at the same time: `sm` says whether she rests, flies, attacks or is hit, and
// `actions` says which of her actions runs. OnFrame runs `actions` at double speed. So for the handlers of
// her actions a second is only half a second long, and the speeds in them are doubled.
class ZombieQueen2024 final : public ZombieClassic {
    DESCRIBED(ZombieClassic)
public:
    using Phase = StateMachine::Phase;
    static constexpr BossEnd kEnd{.blast = 0, .removal = 8, .result = 5};

    // BeginLoop and EndLoop are no actions. They only divide her list; see BossActionSet.
    DESCRIBED_NESTED_ENUM(ActionState, int, None, Appear, Idle, Move, Scratch, Shield, HideBegin, HideLoop,
                          HideEnd, BloodSucking, BloodBlind, Replica, Dead, BeginLoop, EndLoop, Stun,
                          SpawnZombies)
    enum class WeakpointShowType { Head, Wings, Both };  // which parts are open during a dive

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Queen2024; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    ZombieState GetCurrentState() const override { return ZombieState{std::max(sm.cur_state(), 0)}; }
    void CacheStateManager() override {}
    // Hits on single parts don't make her flinch.
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    // The replica counts as an ordinary enemy.
    bool IsBoss() override { return !master && ZombieClassic::IsBoss(); }
    bool IsBossType() const override { return !master; }
    bool CCImmune() override { return true; }
    // Nothing hurts the boss during her entrance, nor the replica before it fights.
    bool isImmune() override { return master ? !isReady : sm.IsCurrentState(ZombieState::Appear); }
    using ZombieBase::CheckHeadShot;
    bool CheckHeadShot(BulletLine& line) override;  // looks for open weak points before it looks for the head
    std::vector<engine::Ref<FastCollider>> GetWeakPointColliers() override;
    // Whether she drains the player, which she does with a beam from each hand.
    bool AttackBothHand() const { return IsDoing(ActionState::BloodSucking); }
    void DestroyAllStones() override { bloodBall.HideAll(); }

    // ---- Called by events in her clips
    void AttackDone() override;
    void AnimEvent_Appear();
    void AnimEvent_ActiveFxBs(int on);  // switches her draining beams on if `on` is above 0, else off
    void AnimEvent_ShowReplica();

private:
    // ---- A life (zombie_queen2024.cpp)
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { bloodBall.DestroyAll(); }
    void OnFrame() override;
    void OnLateFrame() override;
    void ResetLife() override;
    void PrepareStates() override;
    void ShowModel() override {}
    void Enter(AppearanceType) override;
    void EndEffects();  // ends her beams, the red eyes and her fog
    void PauseHum();    // the sound of her beams
    void ResumeHum();
    void Trigger(ZombieState state);
    void Begin(ActionState action);
    void EndAction();
    void RestAfterAction();  // EndAction, and then back to Idle
    void OnDie();
    bool IsDoing(ActionState action) const { return actions.IsCurrentState(action); }
    bool Plays(engine::NameHash state) const;  // whether her animator is in this state
    void SetIsCharging(bool value);            // see `isCharging`
    void PlayOnce(ActionState action);         // starts the clip of this action
    // Config() and SkillWeakpointHp() belong to the latest action that has begun.
    const BossActionRecord& Config() const { return ConfigOf(lastAction); }
    const BossActionRecord& ConfigOf(ActionState action) const;  // the action's row in ConfigBossAction
    double SkillWeakpointHp() const { return WeakpointHpOf(lastAction); }
    double WeakpointHpOf(ActionState action) const;
    std::optional<double> ReplicaHp() override;

    void StateAppear(StateMachine&, Phase phase);
    void StateIdle(StateMachine&, Phase phase);
    void StateMove(StateMachine&, Phase phase);
    void StateAttack(StateMachine&, Phase phase);
    void StateBeHit(StateMachine&, Phase phase);
    void StateDead(StateMachine&, Phase phase);
    void DecideNextAction();
    engine::Vec3 NextAttackPoint();
    void EndFlight();
    bool TurnToTarget();  // false if she faces the target already

    // ---- Her actions (zombie_queen2024_actions.cpp)
    void StateScratch(StateMachine&, Phase phase);
    void StateBloodSucking(StateMachine&, Phase phase);
    void StateBloodBlind(StateMachine&, Phase phase);
    void StateHideBegin(StateMachine&, Phase phase);
    void StateHideEnd(StateMachine&, Phase phase);
    void StateSpawnZombies(StateMachine&, Phase phase);
    void StateReplica(StateMachine&, Phase phase);
    void Dive(float seconds);
    void Drain();
    void PlaceBeams();
    void ShowBeams(bool isOn);
    void ThrowBall();
    void OpenWeakPoints(const std::vector<ZombiePart>& parts);
    std::vector<ZombiePart> WeakPartsOfDive() const;
    void OnBreakWeakPoint();  // the player has broken all open parts

    void FadeFog(const engine::Air& to, bool hides);
    void ClearFog();    // lets her fog lift slowly
    void RestoreAir();  // removes her fog at once
    void RedEye(bool isOn);

    void MakeReplica();     // makes the replica, which first waits in a hidden place
    void ShowReplica();     // puts the replica, still invisible, where she is herself
    void ReleaseReplica();  // makes the replica visible and lets it fight
    // For the boss her replica, and for the replica the boss. Null if the boss fights alone.
    ZombieQueen2024* OtherQueen() const;

    // ---- From her template
    using Clip = engine::Ref<engine::SoundClip>;
    std::vector<BossActionSet> actionDatas;
    // If her list contains the action Replica, she also calls the replica as soon as only this share of her
    // health is left. With 0 only the list decides.
    float ActiveReplicaHPThreshold = 0.5f;
    engine::TemplateRef _baseUIWeakpoint;  // the marker of a weak point on the screen
    std::vector<ObjectRef> EyeFxs;         // her eyes, which glow red in her fog
    std::vector<ObjectRef> bsFxs;          // the two beams with which she drains the player
    std::vector<ObjectRef> bsPlayersFxs;   // the effects where these beams reach the player
    ThrownRing bloodBall;
    ObjectRef replicaShowFx;  // the effect before the replica appears
    engine::Colour FogColor;
    float FOG_START_DISTANCE = -20, FOG_END_DISTANCE = 20;  // metres; see engine::Air
    float fogTweenTime = 4;                                 // seconds until her fog has come or gone
    float MOVE_THROU_POINT_TIME = 1;                        // seconds of a flight
    float BLOOKSUCKING_DMG_INTERVAL = 1;  // between two drains of health; 1 stands for half a second
    Clip Entrance, Bloodsucking, Skill;   // sounds; Skill is for a dive, a ball of blood and fog

    engine::Ref<engine::Animator> animator;
    StateMachine sm, actions;
    BossActionWalk walk;                            // her place in her list
    ActionState nextAction = ActionState::None;     // the latest action that her list has given
    ActionState lastAction = ActionState::None;     // the latest action that has begun
    ActionState waitingAction = ActionState::None;  // the action that begins when her flight ends, or None
    std::vector<engine::Ref<ZombieQueenMovePoint>> movePoints;
    std::size_t attackPointIndex = 0;    // the point in `movePoints` where NextAttackPoint begins to search
    std::size_t lastestAttackIndex = 0;  // the place in `movePoints` to which she flew last
    WeakpointShowType weakpointShowType = WeakpointShowType::Head;
    engine::Tween tweenMove, tweenFog;
    QueenFall fall;
    // Seconds until the present state may end. After each change the animator needs a moment to react.
    float settling = 0;
    float beHitTimer = 0;     // seconds until the state BeHit may end
    bool isCharging = false;  // whether she dives or drains, which the player can stop
    bool isBehit = false;     // the player has just stopped a dive or a drain
    bool falls = false;       // the player has stopped a dive, so she falls to the ground
    bool playsOnce = false;   // see PlayOnce
    bool doneSetup = false;   // she has turned to the player, and her attack has begun

    // ---- For her actions, whose seconds are half as long
    float attackTimer = 0;       // seconds that are left of the present action; 0 if it ends in another way
    float countMovescratch = 0;  // seconds since the dive began
    float bsInterval = 0;        // seconds until she drains the player again
    engine::Vec3 diveAhead, diveAside;  // directions of a dive: towards the player, and to the side
    bool doneAttack = false;            // the dive has reached the player
    bool isDraining = false;            // her beams are on

    engine::Air sceneAir;    // the air of the scene before she changed it
    bool usingFog = false;   // she hides in her fog
    bool isAirHers = false;  // whether her fog is in the scene, also while it lifts

    engine::Ref<ZombieQueen2024> replica, master;  // at most one of them is set
    bool hasReplicaStep = false;                   // her list contains the action Replica
    bool triggerReplica = false;                   // she has called the replica because of her low health
    bool isReady = false;                          // whether this replica fights already; unused for the boss
};

}  // namespace Orvale
