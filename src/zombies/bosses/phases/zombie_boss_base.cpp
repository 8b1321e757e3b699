#include "zombies/bosses/phases/zombie_boss_base.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "core/is_one_of.h"
#include "effects/scenery/sc_ef_load_ef_01.h"
#include "engine/animation/animator.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/render/figure.h"
#include "engine/scene/scene.h"
#include "engine/scene/spawn_pool.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/events/zombie_events.h"
#include "game/helpers/utils.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "zombies/body/bloody_bullet_hole.h"
#include "zombies/body/weak_points.h"
#include "zombies/body/zombie_sound_palette.h"
#include "zombies/bosses/boss_string.h"
#include "zombies/gear/protector.h"
#include "zombies/ob_throw_by_zombie.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ActionStateWeakpoints, actionState, ZombieParts, Hp, Iconsize)
DESCRIBE(MyLevelPartsStruct, actionStateWeakpoints, poisonColor)
DESCRIBE(ZombieBossBase, actionDatas, myLevelPartsStructs, _baseUIWeakpoint, _soundPrefab, effects, charging,
         _chargingSkillDurAlpha, _chargingSkillDurMax, MiniAttackDone, BackToIdle, PlaySoundFormAnimation,
         DoCameraFx, ShowEffect, HideEffect)

// ---- A life

void ZombieBossBase::OnCreate() {
    ZombieClassic::OnCreate();
    animator = Get<engine::Animator>();
    OnZombieDie.Add(this, &ZombieBossBase::OnDie);
    if (!SoundCtrl && _soundPrefab) SoundCtrl = _soundPrefab->Clone(&Object())->Get<ZombieSoundPalette>();
}

void ZombieBossBase::OnEnable() {
    ZombieClassic::OnEnable();
    DSystem::Events().AddEventHandler<&ZombieBossBase::OnZbBehit>(this);
}

// The player can leave a battle in the middle of a blow or a walk, so both are ended here.
void ZombieBossBase::OnDisable() {
    ZombieClassic::OnDisable();
    DSystem::Events().RemoveEventHandler<&ZombieBossBase::OnZbBehit>(this);
    EndCharge();
    push.End();
    const ObjectRef explorer = std::exchange(_explorer, nullptr);
    if (explorer) DSystem::explorerPool().GiveBack(*explorer);
    _navAgent = nullptr;
    _isMoving = false;
}

void ZombieBossBase::ResetLife() {
    BossFrame::SetVisible(*this, true);
    for (const ObjectRef& effect : effects) effect->SetActive(false);
    animator->BeginAnew();
    _animSpeed = 1;
    animator->SetSpeed(_animSpeed);
    DeactiveWeakpoint();
}

void ZombieBossBase::PrepareStates() {
    BossFrame::Join(*this);
    _sm = std::make_unique<StateMachine>(this);
    _sm->RegisterState(kIdle, this, &ZombieBossBase::StateIdle);
    _sm->RegisterState(ActionNamed("SpawnZombies"), this, &ZombieBossBase::StateSpawnZombies);
    InitStateMachine();
    _sm->OnStateChanged.Add([this](StateMachine&) { OnStateChange(); });
}

void ZombieBossBase::Enter(AppearanceType) {
    const BossActionSet& set =
        BossActionWalk::Choose(actionDatas, BossStringValue(ZOMBIE_TYPE(), BossStr::ActionId));
    fight = {};
    fight.list = &set;
    fight.walk = BossActionWalk(set, UnloopedSections());
    fight.subBossId = BossStringValue(ZOMBIE_TYPE(), BossStr::SubBossId);
    OnSpeedChanged.Add([this] { OnSpeed(); });
    SetMoveSpeed(originalSpeed);
    const auto secondsToRegrow = static_cast<float>(armor / speedRegenArmor);
    protector = std::make_shared<Protector>(*this, armor, secondsToRegrow, /*autoRegen=*/true);
    protector->OnStateChangeHandler().Add([this](StateMachine& armour) {
        if (!armour.IsCurrentState(Protector::STATE_BROKEN)) return;
        // Nothing may stop the first blow, so that even the strongest player is hit once. StateIdle catches
        // up on the stun after this blow.
        const bool isFirstBlow = fight.charges == 1 && fight.window.IsRunning();
        fight.isArmourBreakDue = isFirstBlow;
        if (!isFirstBlow) OnArmourBroken();
    });
    ActiveShadow(false);  // StateIdle shows the shadow after his entrance
    // Other enemies may come with him. The last fight may have forbidden this; see CheckPhaseHp.
    Gameplay::instance()->forceStop_Spawn = false;
    BeginFight();
    BossFrame::Watch(*this);
}

void ZombieBossBase::EndEntrance() {
    fight.isEntering = false;
    BossFrame::BeginFight();
}

void ZombieBossBase::OnFrame() {
    const bool isPrepared = StepTowardsAction();
    if (!isPrepared) return;
    ZombieClassic::OnFrame();
    if (isDespawned || isDeadAlready || !IsInAction()) return;
    if (DSystem::instance()->IsGameEnd()) return EndCharge();
    _sm->Update(engine::Time::Delta());
}

// His clips move the figure away from the object's own position. So the box that shots hit has to follow the
// figure.
void ZombieBossBase::OnLateFrame() {
    ZombieClassic::OnLateFrame();
    if (!IsActing()) return;
    const Vec3 middle = Object().ToLocal(GetCachePart(ZombiePart::BodyBelow)->Position());
    colliderZb->SetCentre({middle.x, colliderZb->Centre().y, middle.z});
}

ZombieState ZombieBossBase::GetCurrentState() const {
    if (isDeadAlready) return ZombieState::Dead;
    if (fight.isEntering) return ZombieState::Appear;
    return Is(kIdle) ? ZombieState::Idle : ZombieState::Attack;
}

void ZombieBossBase::OnSpeed() {
    _animSpeed = moveSpeed / originalSpeed;
    ShowChargeSpeed(fight.window.Speed());
}

void ZombieBossBase::ShowChargeSpeed(float speed) { animator->SetSpeed(speed * _animSpeed); }

void ZombieBossBase::OnDie() {
    fight.lastAttack = kNone;  // so a blow that hasn't landed yet does nothing
    SetStunned(false);
    EndCharge();
    EndMove();
    OnDeadHandler();
}

// Shows his death. OnDeadHandler of the derived classes calls this.
void ZombieBossBase::MyDoDead() {
    DeactiveWeakpoint();
    // Players in South Korea see no gore, so the effects of his death are switched off there.
    if (const auto blast = Get<SC_EF_LoadEF_01>()) blast->SetEnabled(!AutoDetectCountry::IsKR());
    BossFrame::Fall(*this, End());
}

void ZombieBossBase::HideBody(float delay) {
    engine::Timer::After(
        delay, [this] { BossFrame::SetVisible(*this, false); }, this);
}

// ---- Values of his actions

// The pause after an action depends on a side effect: the first call for an action also sets `idleTime`, even
// if he is doing something else. The bosses are balanced with this rhythm, so keep it.
const BossActionRecord* ZombieBossBase::GetActionConfig(Action action) {
    constexpr float kIdleTimeDefault = 0.5f;  // seconds
    const auto [entry, isNew] = fight.records.try_emplace(action.value);
    if (!isNew) return entry->second;
    entry->second = BossFrame::NumbersOf(*this, action.value);
    fight.idleTime = entry->second ? entry->second->IdleTime : kIdleTimeDefault;
    return entry->second;
}

double ZombieBossBase::GetDmgByAction(Action action) {
    const BossActionRecord* const record = GetActionConfig(action);
    return record ? record->DmgToPlayer : damage;
}

engine::TemplateRef ZombieBossBase::ThrownIn(Action action, const std::vector<engine::TemplateRef>& kinds) {
    const BossActionRecord* const record = GetActionConfig(action);
    const auto index = static_cast<std::size_t>(record ? record->StoneIndex : 0);
    return kinds[std::min(index, kinds.size() - 1)];
}

// A level above the last entry uses the last entry.
const MyLevelPartsStruct* ZombieBossBase::currentLevelStruct() const {
    if (myLevelPartsStructs.empty()) return nullptr;
    const auto level = static_cast<std::size_t>(fight.subBossId);
    return &myLevelPartsStructs[std::min(level, myLevelPartsStructs.size() - 1)];
}

std::string ZombieBossBase::PrefEncounterString() const {
    return engine::Format("pref_{0}_{1}", engine::ToText(ZOMBIE_TYPE()), fight.subBossId);
}
bool ZombieBossBase::Is1stTimeEncounter() const {
    return engine::SettingsStore::GetInt(PrefEncounterString()) == 0;
}

// ---- His list of actions

void ZombieBossBase::Signal(Action action) { animator->SetInt("State", action.value); }

void ZombieBossBase::Trigger(Action action) {
    if (isDeadAlready) return;
    Signal(action);
    _sm->SwitchState(action);
}

bool ZombieBossBase::ListHas(std::string_view action) const {
    return IsOneOf(action, fight.list->ActionPhases);
}

bool ZombieBossBase::Plays(engine::NameHash state) const { return animator->State().name == state; }

void ZombieBossBase::BackToIdle() {
    if (_sm && !Is(kIdle)) Trigger(kIdle);
}

// GetActionConfig sets the pause after an action only at its first call, so each later start needs this.
void ZombieBossBase::OnStateChange() {
    if (Is(kIdle) || Is(kNone)) return;
    if (const BossActionRecord* const record = GetActionConfig(Current())) fight.idleTime = record->IdleTime;
}

void ZombieBossBase::StateIdle(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        fight.countDelayAction = fight.idleTime;
        ActiveShadow(true);
    } else if (phase == Phase::Update) {
        const bool isStunDue = std::exchange(fight.isArmourBreakDue, false);
        if (isStunDue) return OnArmourBroken();
        fight.countDelayAction -= machine.deltaTime();
        if (fight.countDelayAction <= 0 && IsReadyForAction()) Trigger(GetNextAction());
    }
}

void ZombieBossBase::StateSpawnZombies(StateMachine&, Phase phase) {
    // Each action SpawnZombies in his list has a group of helpers of its own.
    if (phase == Phase::Enter) Gameplay::instance()->Summon(fight.walk.LastSummons());
}

// Between two actions of his list he always returns to kIdle.
ZombieBossBase::Action ZombieBossBase::GetNextAction() {
    const Action canceled = std::exchange(fight.canceled, kNone);
    if (IsMustDo(canceled)) return canceled;
    const Action postponed = std::exchange(fight.postponed, kNone);
    if (postponed != kNone) return postponed;
    return Is(kIdle) ? NextOfList() : kIdle;
}

ZombieBossBase::Action ZombieBossBase::NextOfList() {
    const bool isPhaseDue = std::exchange(fight.isPhaseDue, false);
    if (isPhaseDue) fight.walk.Enter(fight.mainPhase);
    return ActionNamed(fight.walk.Next().action);
}

// Called when any enemy is hit. In a raid his phases depend on the time that is left, and he stays in his
// first phase until the player has reached the raid's first milestone.
void ZombieBossBase::OnZbBehit(const ZombieBehitEvent&) {
    if (!IsActing() || isDeadAlready) return;
    const bool isRaid = DSystem::instance()->missiontype() == MissionType::RaidBoss_QZ2;
    if (!isRaid || RaidBossManager_QZ2::instance()->CanCheckNextPhaseBoss()) CheckPhaseHp();
}

// Moves him on by at most one phase for each hit, even if his health is already low enough for a later one.
// The new phase begins with his next action.
void ZombieBossBase::CheckPhaseHp() {
    const bool mustStayInPhase =
        IsMustDo(fight.canceled) || fight.walk.IsInFirstOpening() || !MayChangePhase();
    if (mustStayInPhase) return;
    const int phaseOfHealth = fight.walk.PhaseAt(BossFrame::HealthShare(*this));
    if (phaseOfHealth <= fight.mainPhase) return;
    ++fight.mainPhase;
    fight.isPhaseDue = true;
    Gameplay::instance()->forceStop_Spawn = true;  // no further escort comes in this fight
}

// ---- Blows that can be stopped

void ZombieBossBase::CreateWeakpoint(Action action) {
    fight.opened = action;
    SetStunned(false);
    float& growth = ChargeGrowth(action);
    growth = std::min(growth + _chargingSkillDurAlpha, _chargingSkillDurMax);
    DeactiveWeakpoint();
    const MyLevelPartsStruct* const level = currentLevelStruct();
    if (!level) return;
    for (const ActionStateWeakpoints& weak : level->actionStateWeakpoints)
        if (ActionNamed(weak.actionState) == action) {
            // `Hp` is in seconds. The rate is the damage that a recommended gun does in a second, or in a
            // raid the player's own gun.
            const double health = weak.Hp * DSystem::instance()->GetBossWeapointHpRate();
            return OpenWeakPoints(health, weak.ZombieParts, weak.Iconsize);
        }
}

void ZombieBossBase::OpenWeakPoints(double health, std::vector<ZombiePart> parts, float markerSize) {
    weakpoint = std::make_shared<WeakPointsV2>(*this, _baseUIWeakpoint, markerSize);
    weakpoint->AllWeakpointBreakHandler.Add([this] { OnBreakWeakPoint(); });
    fight.openParts = std::move(parts);
    weakpoint->SetWeakPoints(health, fight.openParts);
}

void ZombieBossBase::DeactiveWeakpoint() {
    if (weakpoint) weakpoint->Deactive(/*playBreak=*/false);
}

bool ZombieBossBase::IsOpenPart(ZombiePart part) const {
    return weakpoint && weakpoint->IsActive() && IsOneOf(part, fight.openParts);
}

void ZombieBossBase::SetStunned(bool value) {
    const bool wasStunned = std::exchange(fight.isStunned, value);
    if (wasStunned == value) return;
    for (const auto& figure : Object().GetAllBelow<engine::Figure>()) {
        if (value)
            figure->Begin("Stunned");
        else
            figure->End("Stunned");
    }
}

// How many seconds longer than usual the parts stay open in this action. CreateWeakpoint adds a step each
// time that the action begins, to help players who fail to break the parts. The value starts one step below
// 0, so the first time is as long as usual.
float& ZombieBossBase::ChargeGrowth(Action action) {
    return fight.chargeGrowth.try_emplace(action.value, -_chargingSkillDurAlpha).first->second;
}

void ZombieBossBase::ChargingSkill(const StateMachine& machine, Phase phase,
                                   const ChargingWindow::Course& course) {
    if (phase == Phase::Enter) {
        ++fight.charges;
        return fight.window.Begin(course);
    }
    if (phase == Phase::Exit) return EndCharge();
    if (!fight.window.IsRunning()) return;
    const ChargingWindow::Moment moment = fight.window.Update(machine.deltaTime());
    ShowChargeSpeed(fight.window.Speed());
    if (moment == ChargingWindow::Moment::Opens) OnChargeOpens();
    if (moment != ChargingWindow::Moment::Passes) return;
    DeactiveWeakpoint();
    OnChargePassed();
}

// This overload is for blows whose weak points CreateWeakpoint has opened. The other one takes any course.
void ZombieBossBase::ChargingSkill(const StateMachine& machine, Phase phase, float delay) {
    ChargingWindow::Course course = charging;
    course.delay = std::max(delay, 0.01f);  // with a delay of 0, OnChargeOpens would never be called
    course.hold += ChargeGrowth(fight.opened);
    ChargingSkill(machine, phase, course);
}

void ZombieBossBase::EndCharge() {
    if (!fight.window.IsRunning()) return;
    fight.window.End();
    ShowChargeSpeed(1);
    DeactiveWeakpoint();
}

bool ZombieBossBase::CutCharge() {
    const bool isStopped = fight.window.IsOpen();
    fight.isArmourBreakDue = false;
    if (isStopped) {
        fight.lastAttack = kNone;
        fight.canceled = Current();
    }
    EndCharge();
    DeactiveWeakpoint();
    return isStopped;
}

// The player has broken all parts. The next CreateWeakpoint adds one of the two steps again, so next time the
// parts are open for one step less than this time, but never less than usual.
void ZombieBossBase::ShortenCharge() {
    float& growth = ChargeGrowth(fight.opened);
    growth = std::max(growth - 2 * _chargingSkillDurAlpha, -_chargingSkillDurAlpha);
}

// His clip says when the blow lands. If he is still slowed down then, the blow waits until that is over.
engine::Routine<> ZombieBossBase::LandBlow(bool isWhole) {
    co_await engine::Until([this] { return !fight.window.IsOpen(); });
    if (!isDeadAlready && fight.lastAttack != kNone) OnBlow(isWhole);
}

bool ZombieBossBase::HurtTarget(double damage) {
    if (damage <= 0 || !targetPlayer()) return false;
    targetPlayer()->BeHit(damage, ZOMBIE_TYPE(), this);
    return true;
}

// ---- Hits

void ZombieBossBase::BulletHitZombie(const PartHit& hit) {
    ZombieClassic::BulletHitZombie(hit);
    CheckBloodyBulletHole(hit.player, hit.zombiePartDetectOnHit, hit.pointHit);
}

void ZombieBossBase::CheckBloodyBulletHole(const PlayerRef& player, ZombiePartDetectOnHit* part,
                                           Vec3 hitPoint) {
    if (const auto holes = Get<BloodyBulletHole>()) holes->Create(player, part, hitPoint);
}

bool ZombieBossBase::CheckHeadShot(BulletLine& line) { return BossFrame::CheckOpenPart(*this, line); }

std::vector<engine::Ref<FastCollider>> ZombieBossBase::GetWeakPointColliers() {
    std::vector<engine::Ref<FastCollider>> colliders = OBThrowByZombie::InFlightOf(*this);
    const auto parts = ZombieClassic::GetWeakPointColliers();
    colliders.insert(colliders.end(), parts.begin(), parts.end());
    return colliders;
}

// ---- What is seen and heard

void ZombieBossBase::Say(const std::string& sound, float delay) {
    const auto play = [this, sound] {
        PlaySound(sound, /*pitch=*/1, /*loop=*/false, /*fadeDuration=*/0, /*volume=*/1, /*priority=*/0,
                  /*forcePlay=*/false, /*delay=*/0);
    };
    if (delay > 0)
        engine::Timer::After(delay, play, this);
    else
        play();
}
void ZombieBossBase::PlaySoundFormAnimation(const std::string& name) { Say(name); }

ZombieBossBase::ObjectRef ZombieBossBase::EffectNamed(std::string_view name) const {
    const auto found =
        std::ranges::find(effects, name, [](const ObjectRef& effect) { return effect->Name(); });
    if (found == effects.end())
        throw engine::Error(engine::Format("{0} has no effect \"{1}\"", Name(), name));
    return *found;
}

// Hiding the effect first makes it begin anew if it is already running.
void ZombieBossBase::ShowEffect(const std::string& name) {
    HideEffect(name);
    EffectNamed(name)->SetActive(true);
}
void ZombieBossBase::HideEffect(const std::string& name) { EffectNamed(name)->SetActive(false); }

// The field of view gets 5 degrees smaller, and the camera goes 0.2 metres forwards. Both begin to go back at
// the same moment, 0.75 seconds after the field of view has reached its smallest size.
void ZombieBossBase::DoCameraFx(float seconds) {
    constexpr auto kBack = engine::Ease::InOutSine;
    push.Begin({.by = 5, .seconds = seconds, .hold = 0.75f, .backEase = kBack},
               {.by = 0.2f, .seconds = seconds + 0.75f, .backEase = kBack});
}

void ZombieBossBase::DoDollyCamFx(const DollyCam& dolly, const std::function<void()>& onStart,
                                  std::function<void()> onCompelete) {
    if (onStart) onStart();
    push.Begin({.by = dolly.beginFov, .seconds = dolly.beginTime, .hold = dolly.beginHold},
               {.by = dolly.forwardMoveDistance, .seconds = dolly.forwardMoveTime, .hold = 1},
               {.by = dolly.upMoveDistance, .seconds = dolly.upMoveTime}, std::move(onCompelete));
}

// A scene can have several places for an entrance. The mission gives the number of one of them, and that
// place has "id_" and this number in its name. Without such a place below `name`, the object `name` itself is
// used.
ZombieBossBase::ObjectRef ZombieBossBase::AppearPos(std::string_view name) const {
    const ObjectRef place = engine::FindObject(name);
    const std::string id = engine::Format("id_{0}", BossStringValue(ZOMBIE_TYPE(), BossStr::PositionId));
    for (const ObjectRef& below : VAzaveziru::Utils::GetChildrenRecursive(place.Get()))
        if (below->Name().find(id) != std::string::npos) return below;
    return place;
}

// ---- Walking

void ZombieBossBase::InitNavigation() {
    Gameplay::instance()->LoadNavMesh(kGiantAgent);
    constexpr float kSearchRadius = 1;  // metres
    const Vec3 ground =
        engine::Navigation::Nearest(Position(), kSearchRadius, {kGiantAgent}).value_or(Position());
    _explorer = DSystem::explorerPool().Spawn(DSystem::instance()->explorerPrefab, ground, Turn());
    _navAgent = _explorer->Get<engine::NavigationAgent>();
    _navAgent->SetType(kGiantAgent);
    _navAgent->SetAvoidance(engine::Avoidance::None);  // the boss makes way for nobody
    _navAgent->SetEnabled(true);
    _navAgent->SetStopped(true);
}

void ZombieBossBase::SetupMove(Vec3 target, float speed) {
    if (!_explorer) InitNavigation();
    _navAgent->SetSpeed(speed);
    _navAgent->SetAcceleration(10);   // metres a second, each second
    _navAgent->SetAngularSpeed(180);  // degrees a second
    _navAgent->SetStopped(true);
    _navAgent->SetDestination(target);
}

void ZombieBossBase::BeginMove() {
    _isMoving = true;
    _navAgent->SetStopped(false);
}

void ZombieBossBase::EndMove() {
    const bool wasMoving = std::exchange(_isMoving, false);
    if (!wasMoving) return;
    _navAgent->SetStopped(true);
}

// Follows the agent. The walk also ends where the path ends before the target, or if there is no path.
void ZombieBossBase::UpdateMovePos() {
    constexpr float kNear = 0.1f;  // metres
    if (!_isMoving) return;
    SetPosition(_explorer->Position());
    const bool isThere = Distance(_explorer->Position(), _navAgent->Destination()) < kNear;
    const bool isAtEnd =
        !_navAgent->IsPathPending() && (!_navAgent->HasPath() || _navAgent->RemainingDistance() < kNear);
    if (!isThere && !isAtEnd) return;
    EndMove();
    const auto onArrival = std::exchange(_moveEndAct, nullptr);
    if (onArrival) onArrival();
}

}  // namespace Orvale
