#pragma once

#include "zombies/bosses/phases/zombie_boss_base.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

// The second Rocky, a giant of stone with one great eye. He throws boulders and volleys of small stones,
// strikes with his fists, runs at the player and steps back from him, opens his eye, and sends a wave along
// the ground.
//
// His armour takes all that doesn't strike an open part of him, until a stun.
class ZombieRocky2022 final : public ZombieBossBase {
    DESCRIBED(ZombieBossBase)
public:
    static constexpr BossEnd kEnd{.blast = 0, .removal = 5, .result = 2.5f};  // from his clip's BeginDead on
    static constexpr float BaseMeleeAttackDistance = 5, BaseShoulderChargeDistance = 3.7f,
                           BaseKnockbackDistance = 15;
    static constexpr float BaseShoulderChargeMoveSpeed = 3, BaseBackToMeleePosSpeed = 6,
                           BaseKnockbackRangeMoveSpeed = 3;
    static constexpr float EyeOpenLoopDur = 4;
    static constexpr double BigStoneHp = 0.02, SmallStoneHp = 0.01;  // where the table has none

    DESCRIBED_NESTED_ENUM(ActionState, int, None, Idle, Appear, RoarAppear, BeginLoop, ThrowStone,
                          ThrowMultiStoneRight, EndPhase, MiniStun, Showoff1, ShoulderCharge, MeleeRightHand,
                          MeleeLeftHand, MeleeTwoHands, Knockback, EyeOpen, Ultimate, Dead,
                          ThrowMultiStoneLeft, SpawnZombies, ThrowStonesSplit, ThrowStonesInShapeLeft,
                          ThrowStonesInShapeRight)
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

    // ---- Called by his clips: when an action ends, and what he throws
    void BackToIdle() override;  // ignored in its first second, and while he moves
    void ThrowPrepareStone(int index) { PrepareStone(false, index); }
    void ThrowPrepareMultiStone();
    void ThrowDone() override { DoThrowStone(false, false); }
    void ThrowSplitDone() { DoThrowStone(false, true); }
    void ThrowMultiDone() { DoThrowStone(true, false); }
    void ThrowInShapeDone() { DoThrowStone(true, false); }
    void CancelThrowStones();
    void DestroyAllStones() override;

    // ---- His entrance and his end
    void AppearBegin();
    void AppearSlam1() { Slam("smash_hand6"); }
    void AppearSlam2() { Slam("smash_hand5"); }
    void AppearLanding();
    void AppearUION();  // the controls come back
    void AppearDone() { Trigger(GetNextAction()); }
    void BeginDead();

    // ---- His blows
    void TwoHandOpenEyeBegin();
    void TwoHandOpenEye();
    void ShoulderChargeBeginMove();
    void ShoulderChargeEndMoveMove();  // he steps back
    void ShoulderChargeBackEndMove();
    void KnockbackBeginMove() { BeginMove(); }
    void EyeOpenBegin();
    void UltimateDone();
    void Showoff1Done();
    void BeginShoulderCharge();
    void BeginUtilmate();
    void BeginPickUp(int type);  // 0: a boulder

    // ---- What is seen on him. 1 is the left arm.
    void BeginRoar() { ShowEffect("Roar"); }
    void DoStompFx() {
        ShowEffect("Stomp");
        Say("smash_hand6");
    }
    void DoAttackUltimateFX() { ShowEffect("Punch"); }
    void BeginFireOnArm(int arm) { ShowEffect(arm == 1 ? "FireL" : "FireR"); }
    void BeginSpakleOnArm(int arm);
    void StopSpakleOnArm(int arm) { HideEffect(arm == 1 ? "SparkleL" : "SparkleR"); }

private:
    // How a blow begins: the time before its window, the hand for the stones, and whether the controls come
    // back then.
    struct Blow {
        ActionState action;
        float delay;
        bool isThrow = false, isRight = false, returnsControls = false;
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
    float BeginTwoHands();
    void StateShoulderCharge(StateMachine&, Phase phase);
    void StateKnockback(StateMachine&, Phase phase);
    void StateEyeOpen(StateMachine& machine, Phase phase);
    void StateShowoff1(StateMachine&, Phase phase);
    void StateMiniStun(StateMachine&, Phase phase);
    void GoTo(float distance, float speed, bool awaited);
    void CountDown(float seconds);
    void DoStun();
    void Slam(const std::string& sound);
    void PlayerCamFollowBoss(Vec3 target, float seconds);

    // ---- Stones (zombie_rocky2022_stones.cpp)
    void SetupStone();
    double GetStoneHp(bool isSmall);
    void PrepareStone(bool isSmall, int index);
    void DoThrowStone(bool isSmall, bool splits);
    std::vector<Vec3> PointsOfShape(Vec3 from, Vec3 around, int count) const;
    void Split(OBThrowByZombie& boulder, int pieces);
    void PrepareBurst(OBThrowByZombie& stone, bool isSmall);
    void OnBurst(engine::SceneObject& rubble, Vec3 place, bool isSmall);

    // From his template
    std::vector<engine::TemplateRef> _baseBigStone, _baseSmallStone;
    std::vector<engine::Ref<engine::Material>> _BigStoneMats;
    ObjectRef _rHand, _lHand, _bracerGo;
    engine::TemplateRef _stoneSmallDestroyFx, stoneExploFx, _ultimateFxBase, _stoneUpEffect;
    ThrownRing bigStones, smallStones;

    // Of this fight
    struct OwnFight {
        float _timer = 0, _minDurationCount = 0;
        bool _finishAction = true, _manualImmune = false, _firstTime = false;
        bool _openEye = false, _showoff1Done = false;  // once a fight
        bool _throwRight = true, fisrtBigStone = true, fisrtSmalltone = true;
        int _numSmallStone = 0;
        float _randomRangeDes = 0;
        Shape shape = Shape::None;
    };
    OwnFight ownFight;
    bool isHitShield = false;  // by the last hit
};

}  // namespace Orvale
