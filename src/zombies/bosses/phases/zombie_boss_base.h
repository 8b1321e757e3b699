#pragma once

#include <map>
#include <memory>
#include <optional>

#include "config/tables/enemies/config_boss_action.h"
#include "core/state_machine.h"
#include "engine/animation/parameter.h"
#include "engine/scene/template.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/bosses/phases/boss_actions.h"
#include "zombies/bosses/phases/camera_push.h"
#include "zombies/bosses/phases/charging_window.h"
#include "zombies/classic/zombie_classic.h"
#include "zombies/gear/i_protectable.h"

namespace Orvale {

struct ZombieBehitEvent;

// The weak points of one action: the parts that are open during it.
struct ActionStateWeakpoints {
    DESCRIBED_RECORD()
    std::string actionState;  // the action's name
    std::vector<ZombiePart> ZombieParts;
    float Hp = 0;        // how many seconds a gun as strong as the mission recommends needs to break a part
    float Iconsize = 1;  // size of the markers on the screen
};

// The weak points of a boss at one of his levels.
struct MyLevelPartsStruct {
    DESCRIBED_RECORD()
    std::vector<ActionStateWeakpoints> actionStateWeakpoints;
    engine::Colour poisonColor;  // templates set this colour, but nothing reads it
};

// The common base of three bosses whose blows the player can stop: One-Eyed Rocky (ZombieRocky2022), the Iron
// Sailor (ZombieSailor2022) and the Riot Chief (ZombieChief2023). The boss's template lists his actions for
// each phase of the fight. He plays them in this order, and stands idle after each of them.
//
// Before most blows he slows down, and some of his parts are open. If the player breaks all of these parts in
// time, the boss is stunned and doesn't strike. Otherwise the blow lands. The events in his clips call this
// class when a blow lands, when an action ends, and when an effect or a sound is due.
//
// A derived class names its actions in an enumeration of its own and registers a state for each of them.
// docs/bosses.md shows how to add such a boss.
//
// HoldsStill: while he is frozen, the things that he has thrown stand still, too.
class ZombieBossBase : public HoldsStill<ZombieClassic>, public IProtectable {
    DESCRIBED(ZombieClassic)
public:
    using Phase = StateMachine::Phase;
    using Action = StateMachine::Key;
    // Each derived class gives these two values the same meaning in its enumeration of actions.
    static constexpr Action kNone = 0, kIdle = 1;

    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    ZombieState GetCurrentState() const override;
    ZombieStateManager* GetStateManager() const override { return nullptr; }
    void CacheStateManager() override {}
    // Hits on single parts don't make him flinch.
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    bool canBeChangeTexture() const override { return false; }  // skills can't change his look

    // ---- Hits
    bool CanPushBack() override { return false; }
    using ZombieClassic::PushBackV2;
    void PushBackV2(float) override {}
    void BulletHitZombie(const PartHit& hit) override;
    // Leaves a bloody hole where a bullet has hit him.
    void CheckBloodyBulletHole(const PlayerRef& player, ZombiePartDetectOnHit* part, Vec3 hitPoint) override;
    // For parts that are neither head, body, limb nor gear. Hits on them take health, too.
    void BehitOrtherPart(double damage, ZombiePart, DamageType) override { SubTotalHP(damage); }
    using ZombieBase::CheckHeadShot;
    bool CheckHeadShot(BulletLine& line) override;  // looks for open weak points before it looks for the head
    // The parts that guns should aim at, and the things that he has thrown and that can be shot down.
    std::vector<engine::Ref<FastCollider>> GetWeakPointColliers() override;

    // ---- Called by events in his clips
    // A blow lands: a full one (AttackDone) or a light one (MiniAttackDone).
    void AttackDone() override { StartRoutine(LandBlow(/*isWhole=*/true)); }
    void MiniAttackDone() { StartRoutine(LandBlow(/*isWhole=*/false)); }
    virtual void BackToIdle();  // the boss's action is over
    void PlaySoundFormAnimation(const std::string& name);
    void DoCameraFx(float seconds);  // brings the player's view closer within this time, and then back again
    void ShowEffect(const std::string& name);  // starts one of `effects`, also if it is running already
    void HideEffect(const std::string& name);

    // ---- His actions
    const BossActionSet& List() const { return *fight.list; }  // the boss's actions in this fight
    // Whether he is doing this action now.
    bool Does(const std::string& action) const { return Is(ActionNamed(action)); }

    // ---- His first appearance
    virtual ObjectRef AppearPos() const { return AppearPos("RockyAppear"); }  // the place of his entrance
    // Whether the player has not yet seen this boss at this level. Only ZombieRocky2022 uses this, for a
    // short film, and then saves 1 under the key PrefEncounterString.
    bool Is1stTimeEncounter() const;
    std::string PrefEncounterString() const;

protected:
    // ---- What a kind supplies: the functions that each derived class writes
    virtual Action ActionNamed(const std::string& name) const = 0;
    virtual void InitStateMachine() = 0;  // registers the states of his actions
    virtual void BeginFight() = 0;        // starts his entrance, unlike BossFrame::BeginFight, which ends it
    virtual void OnBlow(bool isWhole) = 0;  // a blow reaches the player; `isWhole` is false for a light blow
    virtual void OnBreakWeakPoint() = 0;    // the player has broken all open parts
    virtual void OnArmourBroken() { OnBreakWeakPoint(); }  // usually has the same effect
    virtual void OnDeadHandler() = 0;                      // the boss has died; must call MyDoDead
    // What happens after his death, and after how many seconds.
    virtual BossEnd End() const { return {.blast = 1.5f, .removal = 5, .result = 4}; }
    // Whether he repeats this action if a stun has cut it short.
    virtual bool IsMustDo(Action) const { return false; }
    virtual bool MayChangePhase() const { return true; }  // whether low health may begin the next phase now
    virtual bool IsReadyForAction() const { return Plays("Idle"); }
    // What follows a phase of his list that has no loop.
    virtual BossActionWalk::Unlooped UnloopedSections() const { return BossActionWalk::Unlooped::GoesBack; }
    virtual float ScaleWeakpoint() const { return 1; }  // only ZombieSailor2022 uses this factor
    virtual void OnChargeOpens() {}                     // the boss's blow can be stopped from now on
    virtual void OnChargePassed() {}                    // the boss's blow can no longer be stopped
    // Plays his clips at `speed`, which is 1 or, while he slows down before a blow, less.
    virtual void ShowChargeSpeed(float speed);
    virtual void OnSpeed();  // the boss's move speed has changed, for example because ice slows him

    // ---- A life
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void ResetLife() override;
    void PrepareStates() override;
    void ShowModel() override {}
    void Enter(AppearanceType) override;
    void MyDoDead();             // what happens at his death, beside his clip
    void HideBody(float delay);  // `delay` in seconds
    ObjectRef EffectNamed(std::string_view name) const;

    // ---- His actions
    virtual void Signal(Action action);  // tells only his animator
    void Trigger(Action action);         // tells his animator and changes his state, unless he is dead
    virtual Action GetNextAction();
    virtual void OnStateChange();
    virtual void StateIdle(StateMachine& machine, Phase phase);
    void StateSpawnZombies(StateMachine& machine, Phase phase);
    void EndEntrance();  // the boss's entrance is over, and the player gets his controls back
    Action NextOfList();
    bool ListHas(std::string_view action) const;  // whether the list of this fight contains the action
    void CheckPhaseHp();                          // if his health is low enough, his next phase becomes due
    bool Is(Action action) const { return _sm && _sm->IsCurrentState(action); }
    Action Current() const { return _sm->cur_state(); }
    bool Plays(engine::NameHash state) const;  // whether his animator is in this state
    // The action's row in the table ConfigBossAction, or null. The first call for an action also changes
    // `fight.idleTime`.
    const BossActionRecord* GetActionConfig(Action action);
    double GetDmgByAction(Action action);  // the usual `damage` if the table has no row for the action
    bool HurtTarget(double damage);        // false if there is no damage or nobody to hurt

    // ---- Blows that can be stopped
    void CreateWeakpoint(Action action);  // opens the parts that his template names for this action
    void OpenWeakPoints(double health, std::vector<ZombiePart> parts, float markerSize);
    void DeactiveWeakpoint();
    bool IsOpenPart(ZombiePart part) const;  // stays true for a broken part while others are still whole
    void SetStunned(bool value);             // shows or hides the glow of a stunned boss
    // ChargingSkill controls the time in which a blow can be stopped. The handler of the blow's state calls
    // this function in every phase. `course` says how long he waits, slows down and speeds up again.
    void ChargingSkill(const StateMachine& machine, Phase phase, const ChargingWindow::Course& course);
    // This overload uses the course `charging` from his template, made longer by ChargeGrowth. He slows down
    // after `delay` seconds.
    void ChargingSkill(const StateMachine& machine, Phase phase, float delay);
    float& ChargeGrowth(Action action);  // how many seconds longer than usual the player can stop this action
    void EndCharge();                    // lets the clip go on at full speed, and closes the weak points
    // Must be called when he is stunned. If the player could still stop the present blow, this cancels the
    // blow and returns true.
    bool CutCharge();
    void ShortenCharge();  // the player has broken all parts, so he gets less time when they open next

    // ---- Walking. An invisible agent walks on the navigation mesh, and the boss follows it.
    void InitNavigation();
    void SetupMove(Vec3 target, float speed);  // only finds the way; BeginMove lets him walk
    void BeginMove();
    void EndMove();
    void UpdateMovePos();  // moves him on, in each frame

    struct DollyCam {  // the angle in degrees, distances in metres, times in seconds
        float beginFov, beginTime, beginHold, forwardMoveDistance, forwardMoveTime, upMoveDistance,
            upMoveTime;
    };
    // Brings the player's view closer, with a smaller field of view and a step forwards and upwards.
    void DoDollyCamFx(const DollyCam& dolly, const std::function<void()>& onStart,
                      std::function<void()> onCompelete);
    ObjectRef AppearPos(std::string_view name) const;     // the place of this name for his entrance
    void Say(const std::string& sound, float delay = 0);  // plays one of his sounds after `delay` seconds
    // Chooses what he throws in this action: the action's row has the number of one of `kinds`.
    engine::TemplateRef ThrownIn(Action action, const std::vector<engine::TemplateRef>& kinds);

    // The state of one fight. Each start of the boss replaces it with a new one.
    struct Fight {
        const BossActionSet* list = nullptr;
        BossActionWalk walk;      // the boss's place in `list`
        int subBossId = 0;        // the boss's level
        int mainPhase = 0;        // the phase of the fight that his health has reached, from 0
        bool isPhaseDue = false;  // `mainPhase` begins with his next action
        bool isEntering = true, isStunned = false;
        int charges = 0;  // counts his blows that the player can stop
        // His armour broke during his first blow. The stun waits until this blow is over.
        bool isArmourBreakDue = false;
        float idleTime = 0.5f;       // seconds that he rests after an action
        float countDelayAction = 0;  // seconds that are left of this rest
        // These two actions come before the next one of his list. kNone means that there is none.
        Action canceled = kNone;    // a stun has cut this action short; he repeats it only if IsMustDo
        Action postponed = kNone;   // a derived class has put this action off
        Action lastAttack = kNone;  // the attack whose blow lands next; with kNone the blow does nothing
        Action opened = kNone;      // the action for which CreateWeakpoint was last called
        std::vector<ZombiePart> openParts;
        std::map<int, const BossActionRecord*> records;  // what GetActionConfig has found, by action
        std::map<int, float> chargeGrowth;               // by action; see the function ChargeGrowth
        ChargingWindow window;                           // the time in which the present blow can be stopped
    };
    Fight fight;
    std::unique_ptr<StateMachine> _sm;
    engine::Ref<engine::Animator> animator;

    // ---- From his template
    std::vector<BossActionSet> actionDatas;
    std::vector<MyLevelPartsStruct> myLevelPartsStructs;  // by level; higher levels use the last entry
    ChargingWindow::Course charging;
    // Seconds: the step by which ChargeGrowth grows each time, and its highest value.
    float _chargingSkillDurAlpha = 0.5f, _chargingSkillDurMax = 3;

    CameraPush push;
    float _animSpeed = 1;  // the boss's move speed as a share of his normal one

    // ---- Walking
    ObjectRef _explorer;  // the object of the invisible agent; null before his first walk
    engine::Ref<engine::NavigationAgent> _navAgent;
    bool _isMoving = false;             // between BeginMove and EndMove
    std::function<void()> _moveEndAct;  // called once when he arrives

private:
    void OnZbBehit(const ZombieBehitEvent& hit);
    void OnDie();
    engine::Routine<> LandBlow(bool isWhole);
    const MyLevelPartsStruct* currentLevelStruct() const;

    engine::TemplateRef _baseUIWeakpoint;  // the marker of a weak point on the screen
    engine::TemplateRef _soundPrefab;      // the boss's sounds
    std::vector<ObjectRef> effects;        // the effects that his clips show by name
};

}  // namespace Orvale
