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

// The parts that lie open while a boss does something, and how much fire each of them takes: in seconds of
// the gun that is suggested for the mission.
struct ActionStateWeakpoints {
    DESCRIBED_RECORD()
    std::string actionState;
    std::vector<ZombiePart> ZombieParts;
    float Hp = 0, Iconsize = 1;
};

// What differs between the levels of a boss.
struct MyLevelPartsStruct {
    DESCRIBED_RECORD()
    std::vector<ActionStateWeakpoints> actionStateWeakpoints;
    engine::Colour poisonColor;
};

// What the bosses share whose blows can be broken: Rocky, the Sailor and the Chief. Each has a list of
// actions for every phase of the fight, and plays it one by one:
//
//     Idle, an action, Idle, the next one
//
// In most blows he slows down, and parts of him lie open. Who breaks them all stuns him; who doesn't is hit.
// His clips say when a blow lands, when an action ends, and what is seen and heard of it.
//
// A kind names its actions in an enumeration of its own, registers a state for each, and begins with its
// entrance.
class ZombieBossBase : public HoldsStill<ZombieClassic>, public IProtectable {
    DESCRIBED(ZombieClassic)
public:
    using Phase = StateMachine::Phase;
    using Action = StateMachine::Key;
    static constexpr Action kNone = 0, kIdle = 1;  // in every kind

    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    ZombieState GetCurrentState() const override;
    ZombieStateManager* GetStateManager() const override { return nullptr; }
    void CacheStateManager() override {}
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    bool canBeChangeTexture() const override { return false; }

    // ---- Hits
    bool CanPushBack() override { return false; }
    using ZombieClassic::PushBackV2;
    void PushBackV2(float) override {}
    void BulletHitZombie(const PartHit& hit) override;
    void CheckBloodyBulletHole(const PlayerRef& player, ZombiePartDetectOnHit* part, Vec3 hitPoint) override;
    void BehitOrtherPart(double damage, ZombiePart, DamageType) override { SubTotalHP(damage); }
    using ZombieBase::CheckHeadShot;
    bool CheckHeadShot(BulletLine& line) override;                           // first of all what lies open
    std::vector<engine::Ref<FastCollider>> GetWeakPointColliers() override;  // with what he has thrown

    // ---- Called by his clips
    void AttackDone() override { StartRoutine(LandBlow(true)); }
    void MiniAttackDone() { StartRoutine(LandBlow(false)); }
    virtual void BackToIdle();
    void PlaySoundFormAnimation(const std::string& name);
    void DoCameraFx(float seconds);
    void ShowEffect(const std::string& name);  // one of `effects`; it begins anew
    void HideEffect(const std::string& name);

    // ---- What he does
    const BossActionSet& List() const { return *fight.list; }  // in this fight
    bool Does(const std::string& action) const { return Is(ActionNamed(action)); }

    // ---- Of the scene
    virtual ObjectRef AppearPos() const { return AppearPos("RockyAppear"); }
    bool Is1stTimeEncounter() const;  // with this boss of this level
    std::string PrefEncounterString() const;

protected:
    // ---- What a kind supplies
    virtual Action ActionNamed(const std::string& name) const = 0;
    virtual void InitStateMachine() = 0;
    virtual void BeginFight() = 0;          // his entrance
    virtual void OnBlow(bool isWhole) = 0;  // it has reached the player
    virtual void OnBreakWeakPoint() = 0;    // all that were open
    virtual void OnArmourBroken() { OnBreakWeakPoint(); }
    virtual void OnDeadHandler() = 0;
    virtual BossEnd End() const { return {.blast = 1.5f, .removal = 5, .result = 4}; }
    virtual bool IsMustDo(Action) const { return false; }  // he does it again when a stun has cut it short
    virtual bool MayChangePhase() const { return true; }
    virtual bool IsReadyForAction() const { return Plays("Idle"); }
    virtual BossActionWalk::Unlooped UnloopedSections() const { return BossActionWalk::Unlooped::GoesBack; }
    virtual float ScaleWeakpoint() const { return 1; }
    virtual void OnChargeOpens() {}
    virtual void OnChargePassed() {}
    virtual void ShowChargeSpeed(float speed);
    virtual void OnSpeed();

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
    void MyDoDead();
    void HideBody(float delay);
    ObjectRef EffectNamed(std::string_view name) const;

    // ---- What he does
    virtual void Signal(Action action);  // tells his animator
    void Trigger(Action action);         // and changes his state; nothing rouses the dead
    virtual Action GetNextAction();
    virtual void OnStateChange();
    virtual void StateIdle(StateMachine& machine, Phase phase);
    void StateSpawnZombies(StateMachine& machine, Phase phase);
    void EndEntrance();
    Action NextOfList();
    bool ListHas(std::string_view action) const;
    void CheckPhaseHp();
    bool Is(Action action) const { return _sm && _sm->IsCurrentState(action); }
    Action Current() const { return _sm->cur_state(); }
    bool Plays(engine::NameHash state) const;
    const BossActionRecord* GetActionConfig(Action action);
    double GetDmgByAction(Action action);
    bool HurtTarget(double damage);  // false when there is nothing to take

    // ---- Blows that can be broken
    void CreateWeakpoint(Action action);  // those that his template has for it
    void OpenWeakPoints(double health, std::vector<ZombiePart> parts, float markerSize);
    void DeactiveWeakpoint();
    bool IsOpenPart(ZombiePart part) const;  // also one that is broken
    void SetStunned(bool value);             // he glows
    void ChargingSkill(const StateMachine& machine, Phase phase, const ChargingWindow::Course& course);
    // The usual course, which grows longer each time that nobody breaks the blow.
    void ChargingSkill(const StateMachine& machine, Phase phase, float delay);
    float& ChargeGrowth(Action action);
    void EndCharge();
    bool CutCharge();      // by a stun: true when the window was open, and the blow is broken
    void ShortenCharge();  // next time, for one who has broken all

    // ---- On the navigation mesh, after an unseen agent
    void InitNavigation();
    void SetupMove(Vec3 target, float speed);
    void BeginMove();
    void EndMove();
    void UpdateMovePos();

    struct DollyCam {  // degrees, metres and seconds
        float beginFov, beginTime, beginHold, forwardMoveDistance, forwardMoveTime, upMoveDistance,
            upMoveTime;
    };
    void DoDollyCamFx(const DollyCam& dolly, const std::function<void()>& onStart,
                      std::function<void()> onCompelete);
    ObjectRef AppearPos(std::string_view name) const;
    void Say(const std::string& sound, float delay = 0);
    engine::TemplateRef ThrownIn(Action action, const std::vector<engine::TemplateRef>& kinds);

    // What a fight leaves behind. Each start begins a new one.
    struct Fight {
        const BossActionSet* list = nullptr;
        BossActionWalk walk;
        int subBossId = 0, mainPhase = 0;
        bool isPhaseDue = false, isEntering = true, isStunned = false;
        int charges = 0;                // so many blows that can be broken has he begun
        bool isArmourBreakDue = false;  // it stuns him when the first of them is over
        float idleTime = 0.5f, countDelayAction = 0;
        Action canceled = kNone,
               postponed = kNone;   // cut short by a stun, and put off: both come before his list
        Action lastAttack = kNone;  // whose damage the next blow deals
        Action opened = kNone;      // that opened the weak points
        std::vector<ZombiePart> openParts;
        std::map<int, const BossActionRecord*> records;
        std::map<int, float> chargeGrowth;  // seconds that an action's window has grown by
        ChargingWindow window;
    };
    Fight fight;
    std::unique_ptr<StateMachine> _sm;
    engine::Ref<engine::Animator> animator;

    // From his template
    std::vector<BossActionSet> actionDatas;
    std::vector<MyLevelPartsStruct> myLevelPartsStructs;
    ChargingWindow::Course charging;
    float _chargingSkillDurAlpha = 0.5f, _chargingSkillDurMax = 3;  // how the window of an action grows

    CameraPush push;
    float _animSpeed = 1;

    // Of a move
    ObjectRef _explorer;
    engine::Ref<engine::NavigationAgent> _navAgent;
    bool _isMoving = false;
    std::function<void()> _moveEndAct;  // once, on arrival

private:
    void OnZbBehit(const ZombieBehitEvent& hit);
    void OnDie();
    engine::Routine<> LandBlow(bool isWhole);
    const MyLevelPartsStruct* currentLevelStruct() const;

    engine::TemplateRef _baseUIWeakpoint, _soundPrefab;
    std::vector<ObjectRef> effects;
};

}  // namespace Orvale
