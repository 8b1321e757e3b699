#pragma once

#include "zombies/bosses/phases/zombie_boss_base.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

// One-Eyed Rocky, a giant of stone with one great eye. He throws boulders and volleys of small stones,
// strikes with his fists, runs at the player and steps back from him, opens his eye, and sends a wave along
// the ground. The list in his template says in which order (see ZombieBossBase).
//
// His armour takes all damage, except that of hits on open weak points. While he is stunned, the armour stops
// nothing.
class ZombieRocky2022 final : public ZombieBossBase {
    DESCRIBED(ZombieBossBase)
public:
    // These times are counted from the moment when the clip of his death calls BeginDead.
    static constexpr BossEnd kEnd{.blast = 0, .removal = 5, .result = 2.5f};
    // How many metres he is away from the player after each of his moves: after the run of ShoulderCharge,
    // after the step back that follows it, and after Knockback.
    static constexpr float BaseShoulderChargeDistance = 3.7f, BaseMeleeAttackDistance = 5,
                           BaseKnockbackDistance = 15;
    // How fast he makes these three moves, in metres a second.
    static constexpr float BaseShoulderChargeMoveSpeed = 3, BaseBackToMeleePosSpeed = 6,
                           BaseKnockbackRangeMoveSpeed = 3;
    static constexpr float EyeOpenLoopDur = 4;  // seconds that his eye stays open in the action EyeOpen
    // The health of stones whose throw has no row in ConfigBossAction. Like the health in that table, it is
    // the number of seconds that a gun of the suggested strength needs to break the stone.
    static constexpr double BigStoneHp = 0.02, SmallStoneHp = 0.01;

    // Some actions are only shown in passing: RoarAppear and Showoff1 are roars, and in MiniStun he only
    // reels. BeginLoop and EndPhase are no actions, but divide his list into parts (see BossActionSet).
    DESCRIBED_NESTED_ENUM(ActionState, int, None, Idle, Appear, RoarAppear, BeginLoop, ThrowStone,
                          ThrowMultiStoneRight, EndPhase, MiniStun, Showoff1, ShoulderCharge, MeleeRightHand,
                          MeleeLeftHand, MeleeTwoHands, Knockback, EyeOpen, Ultimate, Dead,
                          ThrowMultiStoneLeft, SpawnZombies, ThrowStonesSplit, ThrowStonesInShapeLeft,
                          ThrowStonesInShapeRight)
    // The shape in which a volley of small stones flies. The column StoneIndex has these numbers.
    enum class Shape { None, Rectangle, Circle, Star };

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Rocky2022; }
    float GetRadius() const override { return 3.5f; }

    // ---- Hits
    bool isImmune() override;
    bool IsImmuneSpot(const ZombiePartDetectOnHit&, Vec3) override { return isImmune(); }
    bool IsHitShield() override { return isHitShield; }
    double OnProtect(double damage, ZombiePart part, const SpecialBullet& bullet) override;
    DamageType GetCustomDmgType(DamageType input) override;
    DamageType GetCustomDmgType(DamageType input, ZombiePart part) override;
    void SetSlowMotion(float speed) override;
    void ResumeSlowMotion() override;

    // His clips call the functions from here to `private:`. Their names are written in the clips.

    // ---- The end of an action, and what he throws
    // Ends the action. Calls in the first second of an attack are ignored, and so are those that come while
    // he is on his way to another place.
    void BackToIdle() override;
    // Puts a boulder into his hand. `index` chooses its material. A boulder of index 0 can't be broken.
    void ThrowPrepareStone(int index) { PrepareStone(StoneKind::Boulder, index); }
    void ThrowPrepareMultiStone();  // fills his hand with small stones
    void ThrowDone() override { DoThrowStone(StoneKind::Boulder, /*splits=*/false); }
    // Throws a boulder that bursts into small stones when the player shoots it down.
    void ThrowSplitDone() { DoThrowStone(StoneKind::Boulder, /*splits=*/true); }
    void ThrowMultiDone() { DoThrowStone(StoneKind::Small, /*splits=*/false); }
    // Does the same as ThrowMultiDone: DoThrowStone finds out by itself whether the stones fly in a shape.
    void ThrowInShapeDone() { DoThrowStone(StoneKind::Small, /*splits=*/false); }
    void CancelThrowStones();  // destroys the stones in his hand
    void DestroyAllStones() override;

    // ---- His entrance and his end
    void AppearBegin();  // starts the movement of the player's view
    void AppearSlam1() { Slam("smash_hand6"); }
    void AppearSlam2() { Slam("smash_hand5"); }
    void AppearLanding();
    void AppearUION();  // shows the player's controls again
    void AppearDone() { Trigger(GetNextAction()); }
    void BeginDead();  // the boss's body explodes

    // ---- His blows
    void TwoHandOpenEyeBegin();  // shows the effect of the eye that opens
    void TwoHandOpenEye();       // opens his eye for the rest of the fight
    void ShoulderChargeBeginMove();
    void ShoulderChargeEndMoveMove();  // the boss has struck, and begins to step back
    void ShoulderChargeBackEndMove();  // the boss has stepped back
    void KnockbackBeginMove() { BeginMove(); }
    void EyeOpenBegin();         // the boss's weak points open for EyeOpenLoopDur seconds
    void UltimateDone();         // sends the wave along the ground
    void Showoff1Done();         // the roar Showoff1 is over
    void BeginShoulderCharge();  // shakes the player's view for the blow at the end of the run
    void BeginUtilmate();        // shakes the player's view for the ultimate
    void BeginPickUp(int type);  // effects as he takes up a boulder (0) or small stones (1)

    // ---- Effects on him. `arm` is 0 for the right arm and 1 for the left arm.
    void BeginRoar() { ShowEffect("Roar"); }
    void DoStompFx() {
        ShowEffect("Stomp");
        Say("smash_hand6");
    }
    void DoAttackUltimateFX() { ShowEffect("Punch"); }
    void BeginFireOnArm(int arm) { ShowEffect(arm == 1 ? "FireL" : "FireR"); }
    void BeginSpakleOnArm(int arm);  // also lets the broken ground of his entrance sink away
    void StopSpakleOnArm(int arm) { HideEffect(arm == 1 ? "SparkleL" : "SparkleR"); }

private:
    enum class StoneKind { Boulder, Small };

    // A blow that the player can break. In its charging window he slows down and has open weak points.
    struct Blow {
        ActionState action;
        float delay;                   // seconds until the window opens, in addition to `charging.delay`
        bool isThrow = false;          // whether he throws stones
        bool isRight = false;          // whether the stones are in his right hand
        bool returnsControls = false;  // whether the opening window shows the player's controls again
    };
    static const Blow kBlows[];

    // ---- What a phase boss supplies
    Action ActionNamed(const std::string& name) const override {
        return engine::ParseEnum<ActionState>(name);
    }
    BossEnd End() const override;
    bool IsMustDo(Action action) const override;
    BossActionWalk::Unlooped UnloopedSections() const override { return BossActionWalk::Unlooped::Repeats; }
    void InitStateMachine() override;
    void BeginFight() override;
    void OnFrame() override;
    void OnDestroy() override;
    Action GetNextAction() override;
    void Signal(Action action) override;
    void OnBlow(bool isWhole) override;
    void OnBreakWeakPoint() override;
    void OnArmourBroken() override { DoStun(); }
    void OnDeadHandler() override;
    void OnChargeOpens() override;
    void ShowChargeSpeed(float speed) override;

    void StateAppear(StateMachine&, Phase phase);
    void StateBlow(const Blow& blow, StateMachine& machine, Phase phase);
    void BeginThrow(const Blow& blow);
    float BeginTwoHands();  // returns by how many seconds the window opens later
    void StateShoulderCharge(StateMachine&, Phase phase);
    void StateKnockback(StateMachine&, Phase phase);
    void StateEyeOpen(StateMachine& machine, Phase phase);
    void StateShowoff1(StateMachine&, Phase phase);
    void StateMiniStun(StateMachine&, Phase phase);
    // Prepares a move to a place that is `distance` metres away from the player. With `awaited`, his clip
    // waits for his arrival.
    void GoTo(float distance, float speed, bool awaited);
    void CountDown(float seconds);  // lets the waiting clip go on when `_timer` has run out
    void DoStun();
    void Slam(const std::string& sound);                   // in his entrance, a fist strikes the ground
    void PlayerCamFollowBoss(Vec3 target, float seconds);  // turns the player to `target`

    // ---- Stones (zombie_rocky2022_stones.cpp)
    void SetupStone();  // prepares all stones for a fight
    ThrownRing& StonesOf(StoneKind kind) { return kind == StoneKind::Small ? smallStones : bigStones; }
    double GetStoneHp(StoneKind kind);
    void PrepareStone(StoneKind kind, int index);
    void DoThrowStone(StoneKind kind, bool splits);
    std::vector<Vec3> PointsOfShape(Vec3 from, Vec3 around, int count) const;
    void Split(OBThrowByZombie& boulder, int pieces);
    void PrepareBurst(OBThrowByZombie& stone, StoneKind kind);
    void OnBurst(engine::SceneObject& rubble, Vec3 place, StoneKind kind);

    // From his template
    std::vector<engine::TemplateRef> _baseBigStone, _baseSmallStone;  // the table says which of them he uses
    std::vector<engine::Ref<engine::Material>> _BigStoneMats;         // by the index in ThrowPrepareStone
    ObjectRef _rHand, _lHand, _bracerGo;  // the boss wears the bracer only from the second meeting on
    engine::TemplateRef _stoneSmallDestroyFx, stoneExploFx;  // the burst of a small stone, and of a boulder
    engine::TemplateRef _ultimateFxBase;                     // the wave along the ground
    engine::TemplateRef _stoneUpEffect;                      // the stones that his fists throw up
    ThrownRing bigStones, smallStones;

    // What changes during a fight, in addition to `fight` of the base class.
    struct OwnFight {
        float _timer = 0;             // seconds that his clip still waits before it goes on, or 0
        float _minDurationCount = 0;  // seconds during which BackToIdle is still ignored
        bool _finishAction = true;    // is false while he is on his way to another place
        bool _manualImmune = false;   // whether nothing hurts him, whatever his state is
        bool _firstTime = false;      // whether the player has never met him at this level
        bool _openEye = false;        // whether the blow with two hands has opened his eye for good
        bool _showoff1Done = false;   // whether he has shown off in this fight
        bool _throwRight = true;      // whether the next stones go into his right hand
        // Whether his first boulder and his first small stones are still to come. Only these get a marker on
        // the screen, and the boulder only if it can split.
        bool fisrtBigStone = true, fisrtSmalltone = true;
        int _numSmallStone = 0;     // how many stones the next volley has, or a boulder that splits
        float _randomRangeDes = 0;  // small stones miss their target by up to so many metres
        Shape shape = Shape::None;  // the shape of the next volley
    };
    OwnFight ownFight;
    bool isHitShield = false;  // whether his armour has taken the last hit
};

}  // namespace Orvale
