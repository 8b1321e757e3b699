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

// Also where a battle is left in the middle of a blow.
void ZombieBossBase::OnDisable() {
    ZombieClassic::OnDisable();
    DSystem::Events().RemoveEventHandler<&ZombieBossBase::OnZbBehit>(this);
    EndCharge();
    push.End();
    if (const ObjectRef used = std::exchange(_explorer, nullptr)) DSystem::explorerPool().GiveBack(*used);
    _navAgent = nullptr;
    _isMoving = false;
}

void ZombieBossBase::ResetLife() {
    BossFrame::SetVisible(*this, true);
    for (const ObjectRef& effect : effects) effect->SetActive(false);
    animator->BeginAnew();
    animator->SetSpeed(_animSpeed = 1);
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
    protector = std::make_shared<Protector>(*this, armor, static_cast<float>(armor / speedRegenArmor), true);
    protector->OnStateChangeHandler().Add([this](StateMachine& armour) {
        if (!armour.IsCurrentState(Protector::STATE_BROKEN)) return;
        fight.isArmourBreakDue = fight.charges == 1 && fight.window.IsRunning();
        if (!fight.isArmourBreakDue) OnArmourBroken();
    });
    ActiveShadow(false);
    Gameplay::instance()->forceStop_Spawn = false;
    BeginFight();
    BossFrame::Watch(*this);
}

void ZombieBossBase::EndEntrance() {
    fight.isEntering = false;
    BossFrame::BeginFight();
}

void ZombieBossBase::OnFrame() {
    if (!StepTowardsAction()) return;
    ZombieClassic::OnFrame();
    if (isDespawned || isDeadAlready || !IsInAction()) return;
    if (DSystem::instance()->IsGameEnd()) return EndCharge();
    _sm->Update(engine::Time::Delta());
}

// Shots look for him where his clip carries him.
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
    fight.lastAttack = kNone;
    SetStunned(false);
    EndCharge();
    EndMove();
    OnDeadHandler();
}

void ZombieBossBase::MyDoDead() {
    DeactiveWeakpoint();
    if (const auto blast = Get<SC_EF_LoadEF_01>()) blast->SetEnabled(!AutoDetectCountry::IsKR());
    BossFrame::Fall(*this, End());
}

void ZombieBossBase::HideBody(float delay) {
    engine::Timer::After(
        delay, [this] { BossFrame::SetVisible(*this, false); }, this);
}

// ---- His numbers

// Whoever asks for an action's numbers for the first time also sets the pause that follows his blows: his
// rhythm lives by it.
const BossActionRecord* ZombieBossBase::GetActionConfig(Action action) {
    constexpr float kIdleTimeDefault = 0.5f;  // seconds
    const auto [known, isNew] = fight.records.try_emplace(action.value);
    if (!isNew) return known->second;
    known->second = BossFrame::NumbersOf(*this, action.value);
    fight.idleTime = known->second ? known->second->IdleTime : kIdleTimeDefault;
    return known->second;
}

double ZombieBossBase::GetDmgByAction(Action action) {
    const BossActionRecord* const record = GetActionConfig(action);
    return record ? record->DmgToPlayer : damage;
}

engine::TemplateRef ZombieBossBase::ThrownIn(Action action, const std::vector<engine::TemplateRef>& kinds) {
    const BossActionRecord* const record = GetActionConfig(action);
    return kinds[std::min(static_cast<std::size_t>(record ? record->StoneIndex : 0), kinds.size() - 1)];
}

const MyLevelPartsStruct* ZombieBossBase::currentLevelStruct() const {
    const auto level = static_cast<std::size_t>(fight.subBossId);
    return myLevelPartsStructs.empty()
               ? nullptr
               : &myLevelPartsStructs[std::min(level, myLevelPartsStructs.size() - 1)];
}

std::string ZombieBossBase::PrefEncounterString() const {
    return engine::Format("pref_{0}_{1}", engine::ToText(ZOMBIE_TYPE()), fight.subBossId);
}
bool ZombieBossBase::Is1stTimeEncounter() const {
    return engine::SettingsStore::GetInt(PrefEncounterString()) == 0;
}

// ---- His list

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

void ZombieBossBase::OnStateChange() {
    if (Is(kIdle) || Is(kNone)) return;
    if (const BossActionRecord* const record = GetActionConfig(Current())) fight.idleTime = record->IdleTime;
}

void ZombieBossBase::StateIdle(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        fight.countDelayAction = fight.idleTime;
        ActiveShadow(true);
    } else if (phase == Phase::Update) {
        if (std::exchange(fight.isArmourBreakDue, false)) return OnArmourBroken();
        fight.countDelayAction -= machine.deltaTime();
        if (fight.countDelayAction <= 0 && IsReadyForAction()) Trigger(GetNextAction());
    }
}

void ZombieBossBase::StateSpawnZombies(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) Gameplay::instance()->Summon(fight.walk.LastSummons());
}

ZombieBossBase::Action ZombieBossBase::GetNextAction() {
    if (const Action canceled = std::exchange(fight.canceled, kNone); IsMustDo(canceled)) return canceled;
    if (const Action postponed = std::exchange(fight.postponed, kNone); postponed != kNone) return postponed;
    return Is(kIdle) ? NextOfList() : kIdle;
}

ZombieBossBase::Action ZombieBossBase::NextOfList() {
    if (std::exchange(fight.isPhaseDue, false)) fight.walk.Enter(fight.mainPhase);
    return ActionNamed(fight.walk.Next().action);
}

void ZombieBossBase::OnZbBehit(const ZombieBehitEvent&) {
    const bool isRaid = DSystem::instance()->missiontype() == MissionType::RaidBoss_QZ2;
    if (IsActing() && !isDeadAlready && (!isRaid || RaidBossManager_QZ2::instance()->CanCheckNextPhaseBoss()))
        CheckPhaseHp();
}

// One phase for each hit. It begins with his next action, and never cuts short his first opening.
void ZombieBossBase::CheckPhaseHp() {
    if (IsMustDo(fight.canceled) || fight.walk.IsInFirstOpening() || !MayChangePhase() ||
        fight.walk.PhaseAt(BossFrame::HealthShare(*this)) <= fight.mainPhase)
        return;
    ++fight.mainPhase;
    fight.isPhaseDue = true;
    Gameplay::instance()->forceStop_Spawn = true;
}

// ---- Blows that can be broken

void ZombieBossBase::CreateWeakpoint(Action action) {
    fight.opened = action;
    SetStunned(false);
    float& growth = ChargeGrowth(action);
    growth = std::min(growth + _chargingSkillDurAlpha, _chargingSkillDurMax);
    DeactiveWeakpoint();
    const MyLevelPartsStruct* const level = currentLevelStruct();
    if (!level) return;
    for (const ActionStateWeakpoints& weak : level->actionStateWeakpoints)
        if (ActionNamed(weak.actionState) == action)
            return OpenWeakPoints(weak.Hp * DSystem::instance()->GetBossWeapointHpRate(), weak.ZombieParts,
                                  weak.Iconsize);
}

void ZombieBossBase::OpenWeakPoints(double health, std::vector<ZombiePart> parts, float markerSize) {
    weakpoint = std::make_shared<WeakPointsV2>(*this, _baseUIWeakpoint, markerSize);
    weakpoint->AllWeakpointBreakHandler.Add([this] { OnBreakWeakPoint(); });
    weakpoint->SetWeakPoints(health, fight.openParts = std::move(parts));
}

void ZombieBossBase::DeactiveWeakpoint() {
    if (weakpoint) weakpoint->Deactive(false);
}

bool ZombieBossBase::IsOpenPart(ZombiePart part) const {
    return weakpoint && weakpoint->IsActive() && IsOneOf(part, fight.openParts);
}

void ZombieBossBase::SetStunned(bool value) {
    if (std::exchange(fight.isStunned, value) == value) return;
    for (const auto& figure : Object().GetAllBelow<engine::Figure>())
        value ? figure->Begin("Stunned") : figure->End("Stunned");
}

// One step below 0 at first: the action's first window brings it to 0.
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

void ZombieBossBase::ChargingSkill(const StateMachine& machine, Phase phase, float delay) {
    ChargingWindow::Course course = charging;
    course.delay = std::max(delay, 0.01f);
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
    const bool isBroken = fight.window.IsOpen();
    fight.isArmourBreakDue = false;
    if (isBroken) {
        fight.lastAttack = kNone;
        fight.canceled = Current();
    }
    EndCharge();
    DeactiveWeakpoint();
    return isBroken;
}

void ZombieBossBase::ShortenCharge() {
    float& growth = ChargeGrowth(fight.opened);
    growth = std::max(growth - 2 * _chargingSkillDurAlpha, -_chargingSkillDurAlpha);
}

// A blow that his clip strikes while he is slow lands afterwards.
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
    const auto play = [this, sound] { PlaySound(sound, 1, false, 0, 1, 0, false, 0); };
    delay > 0 ? void(engine::Timer::After(delay, play, this)) : play();
}
void ZombieBossBase::PlaySoundFormAnimation(const std::string& name) { Say(name); }

ZombieBossBase::ObjectRef ZombieBossBase::EffectNamed(std::string_view name) const {
    const auto found =
        std::ranges::find(effects, name, [](const ObjectRef& effect) { return effect->Name(); });
    if (found == effects.end())
        throw engine::Error(engine::Format("{0} has no effect \"{1}\"", Name(), name));
    return *found;
}

void ZombieBossBase::ShowEffect(const std::string& name) {
    HideEffect(name);
    EffectNamed(name)->SetActive(true);
}
void ZombieBossBase::HideEffect(const std::string& name) { EffectNamed(name)->SetActive(false); }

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

// The first object below the place of that name that is meant for the mission's boss point, or the place
// itself.
ZombieBossBase::ObjectRef ZombieBossBase::AppearPos(std::string_view name) const {
    const ObjectRef place = engine::FindObject(name);
    const std::string id = engine::Format("id_{0}", BossStringValue(ZOMBIE_TYPE(), BossStr::PositionId));
    for (const ObjectRef& below : VAzaveziru::Utils::GetChildrenRecursive(place.Get()))
        if (below->Name().find(id) != std::string::npos) return below;
    return place;
}

// ---- Moving

void ZombieBossBase::InitNavigation() {
    Gameplay::instance()->LoadNavMesh(kGiantAgent);
    const Vec3 ground = engine::Navigation::Nearest(Position(), 1, {kGiantAgent}).value_or(Position());
    _explorer = DSystem::explorerPool().Spawn(DSystem::instance()->explorerPrefab, ground, Turn());
    _navAgent = _explorer->Get<engine::NavigationAgent>();
    _navAgent->SetType(kGiantAgent);
    _navAgent->SetAvoidance(engine::Avoidance::None);  // nobody is in his way
    _navAgent->SetEnabled(true);
    _navAgent->SetStopped(true);
}

void ZombieBossBase::SetupMove(Vec3 target, float speed) {
    if (!_explorer) InitNavigation();
    _navAgent->SetSpeed(speed);
    _navAgent->SetAcceleration(10);
    _navAgent->SetAngularSpeed(180);
    _navAgent->SetStopped(true);
    _navAgent->SetDestination(target);
}

void ZombieBossBase::BeginMove() {
    _isMoving = true;
    _navAgent->SetStopped(false);
}

void ZombieBossBase::EndMove() {
    if (!std::exchange(_isMoving, false)) return;
    _navAgent->SetStopped(true);
}

// He has arrived, too, where his path ends, or when there is none.
void ZombieBossBase::UpdateMovePos() {
    constexpr float kNear = 0.1f;  // metres
    if (!_isMoving) return;
    SetPosition(_explorer->Position());
    const bool isThere = Distance(_explorer->Position(), _navAgent->Destination()) < kNear;
    const bool isAtEnd =
        !_navAgent->IsPathPending() && (!_navAgent->HasPath() || _navAgent->RemainingDistance() < kNear);
    if (!isThere && !isAtEnd) return;
    EndMove();
    if (const auto arrival = std::exchange(_moveEndAct, nullptr)) arrival();
}

}  // namespace Orvale
