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

// The second queen. She flies from one attack point to the next and does there what her list says: dives at
// the player, drains him, throws a ball of blood, hides in fog, calls a replica of herself. Broken weak
// points end a dive or a drain, and a broken dive brings her down.
//
// `sm` tells whether she rests, flies, acts or falls, and `actions` which of her actions runs. Actions run at
// double pace.
class ZombieQueen2024 final : public ZombieClassic {
    DESCRIBED(ZombieClassic)
public:
    using Phase = StateMachine::Phase;
    static constexpr BossEnd kEnd{.blast = 0, .removal = 8, .result = 5};

    DESCRIBED_NESTED_ENUM(ActionState, int, None, Appear, Idle, Move, Scratch, Shield, HideBegin, HideLoop,
                          HideEnd, BloodSucking, BloodBlind, Replica, Dead, BeginLoop, EndLoop, Stun,
                          SpawnZombies)
    enum class WeakpointShowType { Head, Wings, Both };

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Queen2024; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    ZombieState GetCurrentState() const override { return ZombieState{std::max(sm.cur_state(), 0)}; }
    void CacheStateManager() override {}
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    bool IsBoss() override { return !master && ZombieClassic::IsBoss(); }
    bool IsBossType() const override { return !master; }
    bool CCImmune() override { return true; }
    bool isImmune() override { return master ? !isReady : sm.IsCurrentState(ZombieState::Appear); }
    using ZombieBase::CheckHeadShot;
    bool CheckHeadShot(BulletLine& line) override;  // first of all what lies open
    std::vector<engine::Ref<FastCollider>> GetWeakPointColliers() override;
    bool AttackBothHand() const { return IsDoing(ActionState::BloodSucking); }
    void DestroyAllStones() override { bloodBall.HideAll(); }

    // ---- Called by her clips
    void AttackDone() override;
    void AnimEvent_Appear();
    void AnimEvent_ActiveFxBs(int on);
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
    void EndEffects();
    void PauseHum();
    void ResumeHum();
    void Trigger(ZombieState state);
    void Begin(ActionState action);
    void EndAction();
    void RestAfterAction();
    void OnDie();
    bool IsDoing(ActionState action) const { return actions.IsCurrentState(action); }
    bool Plays(engine::NameHash state) const;
    void SetIsCharging(bool value);
    void PlayOnce(ActionState action);
    const BossActionRecord& Config() const { return ConfigOf(lastAction); }
    const BossActionRecord& ConfigOf(ActionState action) const;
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
    bool TurnsToTarget();

    // ---- What she does (zombie_queen2024_actions.cpp)
    void StateScratch(StateMachine&, Phase phase);
    void StateBloodSucking(StateMachine&, Phase phase);
    void StateBloodBlind(StateMachine&, Phase phase);
    void StateHideBegin(StateMachine&, Phase phase);
    void StateHideEnd(StateMachine&, Phase phase);
    void StateSpawnZombies(StateMachine&, Phase phase);
    void StateReplica(StateMachine&, Phase phase);
    void Dive(float step);
    void Drain();
    void PlaceBeams();
    void ShowBeams(bool isOn);
    void ThrowBall();
    void OpenWeakPoints(const std::vector<ZombiePart>& parts);
    std::vector<ZombiePart> WeakPartsOfDive() const;
    void OnBreakWeakPoint();

    void FadeFog(const engine::Air& to, bool hides);
    void ClearFog();
    void RestoreAir();  // at once
    void RedEye(bool isOn);

    void MakeReplica();
    void ShowReplica();
    void ReleaseReplica();
    ZombieQueen2024* OtherQueen() const;

    // From her template
    using Clip = engine::Ref<engine::SoundClip>;
    std::vector<BossActionSet> actionDatas;
    float ActiveReplicaHPThreshold = 0.5f;  // the share of her health at which she calls her replica
    engine::TemplateRef _baseUIWeakpoint;
    // Red eyes; both ends of the beams with which she drains.
    std::vector<ObjectRef> EyeFxs, bsFxs, bsPlayersFxs;
    ThrownRing bloodBall;
    ObjectRef replicaShowFx;
    engine::Colour FogColor;
    float FOG_START_DISTANCE = -20, FOG_END_DISTANCE = 20, fogTweenTime = 4;
    float MOVE_THROU_POINT_TIME = 1, BLOOKSUCKING_DMG_INTERVAL = 1;
    Clip Entrance, Bloodsucking, Skill;

    engine::Ref<engine::Animator> animator;
    StateMachine sm, actions;
    BossActionWalk walk;
    ActionState nextAction = ActionState::None, lastAction = ActionState::None;
    ActionState waitingAction = ActionState::None;  // until her flight ends
    std::vector<engine::Ref<ZombieQueenMovePoint>> movePoints;
    std::size_t attackPointIndex = 0, lastestAttackIndex = 0;
    WeakpointShowType weakpointShowType = WeakpointShowType::Head;
    engine::Tween tweenMove, tweenFog;
    QueenFall fall;
    float settling = 0, beHitTimer = 0;
    bool isCharging = false, isBehit = false, falls = false, playsOnce = false, doneSetup = false;

    float attackTimer = 0, countMovescratch = 0, bsInterval = 0;
    engine::Vec3 diveWay, diveAside;
    bool doneAttack = false, isDraining = false;

    engine::Air ownAir;
    bool usingFog = false, isAirHers = false;  // also while her fog lifts

    engine::Ref<ZombieQueen2024> replica, master;  // she has one of them at most
    bool hasReplicaStep = false, triggerReplica = false, isReady = false;
};

}  // namespace Orvale
