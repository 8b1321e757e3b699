#pragma once

#include "zombies/bosses/phases/zombie_boss_base.h"
#include "zombies/kinds/thrown_ring.h"

namespace engine {
class Collider;
}

namespace Orvale {

// The Iron Sailor. He leaps into the fight, to the player and back, and from one jump point to the next. He
// strikes with his fists or his anchor, and throws barrels. The list in his template says in which order (see
// ZombieBossBase). If he doesn't face the player, or the point where he wants to go, he turns on the spot
// first.
//
// His armour takes all damage until it breaks. Then shots hurt him until it has grown again.
class ZombieSailor2022 final : public ZombieBossBase {
    DESCRIBED(ZombieBossBase)
public:
    static constexpr BossEnd kEnd{.blast = 2.5f, .removal = 5, .result = 5};  // seconds after his death
    static constexpr const char* BARREL_EXPLODE_STR = "Effects/EF_BoxExplosion_0001";

    // BeginLoop and EndPhase are no actions, but divide his list into parts (see BossActionSet). Swing,
    // Arming and the three jumps don't hurt the player.
    DESCRIBED_NESTED_ENUM(ActionState, int, None, Idle, Appear, RoarAppear, AttackRangedFront,
                          AttackRangedLeft, AttackRangedRight, AttackRangedTopdown, RoarUtil, JumpToPlayer,
                          AttackMeleeTopdown, AttackMeleeLeft, AttackMeleeRight, JumpBack, BeHit, Stun, Dead,
                          JumpPoint, TurnLeft, TurnRight, AttackMeleeFront, AtackRangedThrowBarrel,
                          AttackMeleeFrontAdvanced, Swing, Arming, BeginLoop, EndPhase, AttackMeleeFrontLeft,
                          AttackMeleeFrontRight, AppearWithAnchor, SpawnZombies)
    // To which side DoCamDir swings the player's view.
    DESCRIBED_NESTED_ENUM(CamDir, int, Left, Right, Front, Center, LeftDown, RightDown)

    // `hold` is how many seconds the player has to break a blow. Most rows of ConfigBossAction replace it.
    ZombieSailor2022() {
        charging = {.delay = 0.01f, .slowSpeed = 0.1f, .slowDown = 0.1f, .hold = 5, .speedUp = 0.5f};
    }

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Sailor2022; }
    float GetRadius() const override { return 3.5f; }
    bool isImmune() override {
        return Is(ActionState::Appear) || Is(ActionState::AppearWithAnchor) || Is(ActionState::RoarUtil);
    }
    ActionState LastAttack() const { return ActionState{fight.lastAttack.value}; }
    void DoDead() override { BossFrame::SetVisible(*this, false); }  // the boss disappears in his explosion
    void DestroyAllStones() override { barrels.HideAll(); }
    void SetSlowMotion(float speed) override;
    void ResumeSlowMotion() override;
    ObjectRef AppearPos() const override { return ZombieBossBase::AppearPos("SailorAppear"); }

    // ---- Called by his clips
    void OnBackToIdle() { BackToIdle(); }
    void StartSwing();                           // swings on his anchor to the next jump point
    void ActiveArchon() { ActiveAnchor(true); }  // "Archon" is his anchor
    void ThrowPrepareStone();                    // takes up a barrel
    void ThrowDone() override;
    void DoCamDir(CamDir side);
    void DoBigShakeCam();
    // Shakes the view, because something strikes the ground: his left hand (0), his right hand (1) or the
    // anchor (2). The effect appears at this hand; for the anchor, at his feet.
    void DoShakeCam(int hand);
    void DoStompFx() { PlayOnGround("Stomp", Position() + Vec3::Up() * kAboveGround); }
    void DoLandingFx() { PlayOnGround("Landing", Position() + Vec3::Up() * kAboveGround); }
    // The next two functions bring the player's view closer. No clip calls them today.
    void UpdateCameraAnim(int direction);  // call this in each frame; 1 goes closer, and -1 goes back
    void CheckActiveFov(int phase);  // 0 brings the view closer for some seconds; other values do nothing

private:
    static constexpr float kAboveGround = 0.25f;  // metres, so that the ground doesn't hide an effect

    struct Blow {
        ActionState action;
        std::vector<ZombiePart> parts;  // the boss's weak points before the blow; if empty, nothing stops it
        bool hasTrail = false;          // whether the anchor draws a trail
        // Whether the blow lands as soon as the charging window is over. Otherwise his clip says when.
        bool landsByItself = false;
        float delay = 0;  // seconds until the window opens, in addition to `charging.delay`
    };
    static const std::vector<Blow>& Blows();
    static const Blow* BlowOf(Action action);  // null for an action that is no blow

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

    // Returns true if he has to turn to `point` first. `action` then begins again after the turn.
    bool CheckAndTriggerTurnIfNeed(Vec3 point, Action action);
    bool TurnsToJumpPoint(Action action);  // returns true if he has to turn to the next jump point first
    void Leap(Vec3 target, float height, const engine::Curve& curve, float seconds, float delay,
              std::function<void()> landed);
    Vec3 NextJumpPoint();
    Vec3 FrontPointOfPlayer();  // on the ground, on the line from the player to him
    // Lets the anchor appear or dissolve. It only appears if he has drawn it in this fight.
    void ActiveAnchor(bool isActive, float seconds = 0.4f);
    void PlayOnGround(const std::string& effect, Vec3 place);

    // ---- From his template. Lengths are in metres, times in seconds.
    // His entrance: how high he leaps, and how far behind his place he begins.
    float _apearJumpHeight = 3, _apearBackDistance = 3;
    // JumpToPlayer: how far in front of the player he lands, how high he leaps, and how long he waits first.
    float _jumpPointFrontOfPlayerDistance = 2, _jumpToPlayerHeight = 3, _jumpToPlayerDelay = 3;
    float _jumpToPlayerDur = 0.7f;  // how long the leap to the player takes, and the leap back
    float _jumpBackDelay = 0.3f;    // how long he waits before the leap back
    // How long after the beginning of its clip a turn ends, and begins.
    float _rotateTime = 0.5f, _delayRotate = 0.15f;
    // For UpdateCameraAnim: its speed, and the closest view.
    float camAnimSpeed = 3, camTargetPosZ = 0.1f, camTargetFov = 70;
    int _baseStoneHp = 0;                      // the health of a barrel that has no row in the table
    engine::Curve _jumpCurve, _jumpBackCurve;  // the boss's height in a leap, as part of the greatest height
    ObjectRef _rFist, _lFist, _anchorRoot;
    engine::Ref<engine::Collider> anchorBody;        // lets shots hit the anchor outside of his own collider
    std::vector<engine::TemplateRef> _baseBigStone;  // the barrels; the table says which of them he uses
    ThrownRing barrels;

    // What changes during a fight, in addition to `fight` of the base class.
    struct OwnFight {
        Vec3 _appearPosition;   // the place of his entrance, to which JumpBack leads
        Vec3 _targetLookPoint;  // where he wants to look or go
        Vec3 _targetTurn;       // the direction of the turn that he makes
        std::vector<ObjectRef> _jumpPoints;
        std::size_t _jumpIndex = 0;    // the index of the jump point that he has used last
        bool _getJumpPoint = false;    // whether the next jump point is chosen, but he still turns to it
        bool _anchorIsActive = false;  // whether he has drawn his anchor
        float _timer = 0;              // seconds since his turn began
        float camFovShiftValue = 0;    // from 0 for the usual view to 1 for the closest one
        engine::Tween _jumpTween, _anchorFades;
    };
    OwnFight ownFight;
};

}  // namespace Orvale
