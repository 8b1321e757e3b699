#pragma once

#include "zombies/bosses/phases/zombie_boss_base.h"
#include "zombies/kinds/thrown_ring.h"

namespace engine {
class Collider;
}

namespace Orvale {

// The second Sailor. He leaps: into the fight, before the player and back, and from one jump point to the
// next, where he swings his anchor or throws a barrel. He turns on the spot before he does anything to one
// whom he doesn't face.
//
// Only when his armour is broken do shots hurt him, until it has grown again.
class ZombieSailor2022 final : public ZombieBossBase {
    DESCRIBED(ZombieBossBase)
public:
    static constexpr BossEnd kEnd{.blast = 2.5f, .removal = 5, .result = 5};
    static constexpr const char* BARREL_EXPLODE_STR = "Effects/EF_BoxExplosion_0001";

    DESCRIBED_NESTED_ENUM(ActionState, int, None, Idle, Appear, RoarAppear, AttackRangedFront,
                          AttackRangedLeft, AttackRangedRight, AttackRangedTopdown, RoarUtil, JumpToPlayer,
                          AttackMeleeTopdown, AttackMeleeLeft, AttackMeleeRight, JumpBack, BeHit, Stun, Dead,
                          JumpPoint, TurnLeft, TurnRight, AttackMeleeFront, AtackRangedThrowBarrel,
                          AttackMeleeFrontAdvanced, Swing, Arming, BeginLoop, EndPhase, AttackMeleeFrontLeft,
                          AttackMeleeFrontRight, AppearWithAnchor, SpawnZombies)
    DESCRIBED_NESTED_ENUM(CamDir, int, Left, Right, Front, Center, LeftDown, RightDown)

    ZombieSailor2022() {
        charging = {.delay = 0.01f, .slowSpeed = 0.1f, .slowDown = 0.1f, .hold = 5, .speedUp = 0.5f};
    }

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Sailor2022; }
    float GetRadius() const override { return 3.5f; }
    bool isImmune() override {
        return Is(ActionState::Appear) || Is(ActionState::AppearWithAnchor) || Is(ActionState::RoarUtil);
    }
    ActionState LastAttack() const { return ActionState{fight.lastAttack.value}; }
    void DoDead() override { BossFrame::SetVisible(*this, false); }
    void DestroyAllStones() override { barrels.HideAll(); }
    void SetSlowMotion(float speed) override;
    void ResumeSlowMotion() override;
    ObjectRef AppearPos() const override { return ZombieBossBase::AppearPos("SailorAppear"); }

    // ---- Called by his clips
    void OnBackToIdle() { BackToIdle(); }
    void StartSwing();
    void ActiveArchon() { ActiveAnchor(true); }
    void ThrowPrepareStone();
    void ThrowDone() override;
    void DoCamDir(CamDir side);
    void DoBigShakeCam();
    void DoShakeCam(int hand);  // 0: his left one strikes the ground, 1: the right one, else he himself
    void DoStompFx() { PlayOnGround("Stomp", Position() + Vec3::Up() * 0.25f); }
    void DoLandingFx() { PlayOnGround("Landing", Position() + Vec3::Up() * 0.25f); }
    void UpdateCameraAnim(int direction);  // a frame's step of the view's shift
    void CheckActiveFov(int phase);

private:
    struct Blow {
        ActionState action;
        std::vector<ZombiePart> parts;  // that lie open before it
        bool hasTrail = false;
        bool landsByItself = false;  // when his charge has passed; the others by their clips
        float delay = 0;
    };
    static const std::vector<Blow>& Blows();
    static const Blow* BlowOf(Action action);

    // ---- What a phase boss supplies
    Action ActionNamed(const std::string& name) const override {
        return engine::ParseEnum<ActionState>(name);
    }
    BossEnd End() const override { return kEnd; }
    bool IsMustDo(Action action) const override;
    bool IsReadyForAction() const override { return true; }
    float ScaleWeakpoint() const override { return 1.6f; }
    void InitStateMachine() override;
    void BeginFight() override;
    void OnDestroy() override { barrels.DestroyAll(); }
    void Signal(Action action) override;
    void OnStateChange() override;
    void OnSpeed() override;
    void OnChargeOpens() override;
    void OnChargePassed() override;
    void OnBlow(bool isWhole) override;
    void OnBreakWeakPoint() override;
    void OnDeadHandler() override;

    void StateIdle(StateMachine& machine, Phase phase) override;
    void StateAppear(StateMachine&, Phase phase);
    void StateAttack(const Blow& blow, StateMachine& machine, Phase phase);
    void StateTurn(StateMachine& machine, Phase phase);
    void StateStun(StateMachine&, Phase phase);
    void StateJumpToPlayer(StateMachine&, Phase phase);
    void StateJumpBack(StateMachine&, Phase phase);
    void StateJumpPoint(StateMachine&, Phase phase);
    void StateSwing(StateMachine&, Phase phase);
    void StateArming(StateMachine&, Phase phase);
    void StateThrowBarrel(StateMachine&, Phase phase);

    bool CheckAndTriggerTurnIfNeed(Vec3 point, Action action);
    bool TurnsToJumpPoint(Action action);
    void Leap(Vec3 target, float height, const engine::Curve& curve, float seconds, float delay,
              std::function<void()> landed);
    Vec3 NextJumpPoint();
    Vec3 FrontPointOfPlayer();
    void ActiveAnchor(bool isActive, float seconds = 0.4f);  // it dissolves and comes back
    void PlayOnGround(const std::string& effect, Vec3 place);

    // From his template
    float _apearJumpHeight = 3, _apearBackDistance = 3;
    float _jumpPointFrontOfPlayerDistance = 2, _jumpToPlayerHeight = 3, _jumpToPlayerDelay = 3,
          _jumpToPlayerDur = 0.7f;
    float _jumpBackDelay = 0.3f;
    float _rotateTime = 0.5f, _delayRotate = 0.15f;
    float camAnimSpeed = 3, camTargetPosZ = 0.1f, camTargetFov = 70;
    int _baseStoneHp = 0;
    engine::Curve _jumpCurve, _jumpBackCurve;
    ObjectRef _rFist, _lFist, _anchorRoot;
    engine::Ref<engine::Collider> anchorBody;  // for shots, as it reaches far beyond his own
    std::vector<engine::TemplateRef> _baseBigStone;
    ThrownRing barrels;

    // Of this fight
    struct OwnFight {
        Vec3 _appearPosition, _targetLookPoint, _targetTurn;
        std::vector<ObjectRef> _jumpPoints;
        std::size_t _jumpIndex = 0;
        bool _getJumpPoint = false;  // it is chosen, and he turns to it
        bool _anchorIsActive = false;
        float _timer = 0, camFovShiftValue = 0;
        engine::Tween _jumpTween, _anchorFades;
    };
    OwnFight ownFight;
};

}  // namespace Orvale
