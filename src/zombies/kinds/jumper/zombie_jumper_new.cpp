#include "zombies/kinds/jumper/zombie_jumper_new.h"

#include "battle/level/jumper_manager.h"
#include "effects/particle_effects.h"
#include "engine/animation/animator.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/rigid_body.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "guns/gun_system.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "terms/effect_id.h"
#include "ui/host/older_gui_manager.h"
#include "zombies/body/ragdoll_stand_up_helper.h"
#include "zombies/d_anim_param.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ZombieJumperNew, timeIdle, angle, spline, PercentTriggerBehit, AlphaAttackRange)
DESCRIBE(ZombieJumperEliteNew, FallDoneDamage, guard)

namespace {

// The numbers in a list such as "4|2". If this map lacks one of the points, the result is empty.
std::vector<int> JumperPointsIn(std::string_view list) {
    const auto& manager = JumperManager::instance();
    std::vector<int> points;
    for (const std::string& field : engine::Split(list, "|")) {
        const int number = engine::ParseInt(field).value_or(0);
        if (!manager || number < 1 || number > std::ssize(manager->jumperPos)) return {};
        points.push_back(number);
    }
    return points;
}

}  // namespace

// ---- From its start to its death

void ZombieJumperNew::OnCreate() {
    ZombieNormalNew::OnCreate();
    JumperJumpRef = Get<JumperJump>();
    JumperRotateToTargetRef = Get<Orvale::RotateToTarget>();
    StopMoving();
}

void ZombieJumperNew::SetAction(const std::string& strAction) {
    const auto lists = engine::Split(strAction, ";");
    if (lists.size() == 2) {
        ListIndexJump = JumperPointsIn(lists[0]);
        ListIndexAttack = JumperPointsIn(lists[1]);
        if (!ListIndexJump.empty() && !ListIndexAttack.empty()) return;
    }
    engine::log::Warning(engine::Format("--> zombie: \"{0}\" of mission row {1} names no jumper points",
                                        strAction, IDInMission));
    ListIndexJump = ListIndexAttack = {1};
}

bool ZombieJumperNew::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index,
                                  float zombieRotate) {
    ZombieNormalNew::StartAction(zombieID, appType, pos, index, zombieRotate);
    StopMoving();
    life = {};
    MyStateRef = MyState::Idle;
    counterIdle = kFarAway;  // the first decision is made below, and not by the idle state
    // The arc must not move with the jumper, so it lies beside the jumper's object until the jumper dies.
    spline->SetParent(Object().Parent());
    spline->SetLocalScale(Vec3::One());
    CheckJumpOrAttack();
    return true;
}

void ZombieJumperNew::Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    StopMoving();
    RagdollStandUpHelper::Of(*this).SetEnabled(false);  // the jumper may have been getting up
    const auto& manager = JumperManager::instance();
    if (manager) manager->RemoveJumperPos(*this);  // other jumpers may use the jumper point again
    spline->SetParent(&Object());
    ZombieNormalNew::Dead(part, skill, strength, skillType);
}

void ZombieJumperNew::OnDestroy() {
    if (spline) spline->Destroy();  // isn't below the jumper's object while the jumper is alive
    ZombieNormalNew::OnDestroy();
}

void ZombieJumperNew::StopMoving() {
    JumperJumpRef->SetEnabled(false);
    JumperRotateToTargetRef->SetEnabled(false);
}

// ---- Leaps

// First the jumper leaps through all points of ListIndexJump. From then on it attacks, and leaps back to a
// point of ListIndexAttack, in turn. In the middle of a leap this only asks the animator for the leap again.
void ZombieJumperNew::CheckJumpOrAttack() {
    if (MyStateRef == MyState::Fall) return;
    if (MyStateRef == MyState::Idle) {
        const bool hasPointsAhead = life.CurIndexJumpPosition < std::ssize(ListIndexJump) - 1;
        if (hasPointsAhead) {
            MyStateRef = MyState::Jump;
            ++life.CurIndexJumpPosition;
            DesJump = TakePoint(ListIndexJump[static_cast<std::size_t>(life.CurIndexJumpPosition)]);
        } else if (life.attacking) {
            life.attacking = false;
            MyStateRef = MyState::JumpBack;
            constexpr int kAnyPoint = 1;  // TakePoint ignores the number on a map without points
            const auto& manager = JumperManager::instance();
            DesJump = TakePoint(manager ? manager->GetRandomJumperPos(ListIndexAttack) : kAnyPoint);
        } else {
            MyStateRef = MyState::Attack;
            SetDesJumpAttack();
        }
    }
    SetBool(MyStateRef == MyState::Attack ? DAnimParam::Attack : DAnimParam::Jump, true);
}

// Reserves the jumper point with this number and gives its place. On a map without jumper points, the jumper
// goes back to where it appeared.
Vec3 ZombieJumperNew::TakePoint(int number) {
    const auto& manager = JumperManager::instance();
    if (!manager || manager->jumperPos.empty()) return zombieStartPos;
    return manager->GetJumperPosWithIndex(*this, number)->Position();
}

// An attack lands in front of the target, as far away as the jumper can reach.
Vec3 ZombieJumperNew::GetDesJumpAttack() {
    constexpr float kFarthestGround = 3;  // metres from `point`; without any, it lands on `point` itself
    const Vec3 target = GetTargetPosition();
    const Vec3 point = target - GetHorizontalDir(target) * GetAttackRange();
    const engine::NavigationFilter ownGround{NewAgent->Type(), NewAgent->Areas()};
    return engine::Navigation::Nearest(point, kFarthestGround, ownGround).value_or(point);
}

void ZombieJumperNew::CalculateJumpTo() {
    spline->SetPosition(Position());
    spline->LookAt(DesJump);
    JumperJumpRef->Init(angle, Position(), DesJump);
}

void ZombieJumperNew::CalculateAttack() {
    hasAttackPlayer = life.attacking = true;
    CalculateJumpTo();
}

void ZombieJumperNew::Jump(float timeAnimFly) {
    const float timeJump = JumperJumpRef->FlightTime();
    SetFloat(DAnimParam::JumpSpeed, timeAnimFly / timeJump);
    JumperJumpRef->Play([this] { JumpEnd(); }, timeJump, spline);
    EnableShadow(false);
}

void ZombieJumperNew::JumpEnd() {
    constexpr EffectID kLanding{1115}, kHeavyLanding{1116};  // the sounds have no names in EffectID
    const bool isElite = ZOMBIE_TYPE() == ZombieModel::JumperElite;
    SetFloat(DAnimParam::JumpSpeed, 1);
    EnableShadow(true);
    const float addPitch = engine::Random::Range(-0.1f, 0.3f);
    Sound(isElite ? kHeavyLanding : kLanding, addPitch);
    MyStateRef = MyState::Idle;
}

void ZombieJumperNew::AttackDone() {
    GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::DrillHit);
    ZombieNormalNew::AttackDone();
}

// ---- Being knocked down

// The jumper never flinches. During an attack, enough damage knocks it down.
void ZombieJumperNew::CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) {
    beHitPart.clear();
    if (!life.attacking) return;
    const double damageTaken = life.cacheCurHPTriggerBehit - CurTotalHP();
    const double damageNeeded = GunSystem::instance()->LastPowerMissionNeeded * PercentTriggerBehit;
    if (damageTaken < damageNeeded) return;
    SetBool(DAnimParam::IsBehit, true);  // leads to the animator's state in which JumperOnBehit calls Fall
    ResetHPTriggerBehit();
}

void ZombieJumperNew::Fall() {
    constexpr float kDownward = 6;            // metres a second; the jumper drops out of its leap
    constexpr int kFramesToBeginToFall = 10;  // until then the body may be slow without lying on the ground
    if (MyStateRef == MyState::Fall) return;
    MyStateRef = MyState::Fall;
    animator->SetEnabled(false);
    StopMoving();
    life.frameStartCheckFall = engine::Time::Frame() + kFramesToBeginToFall;
    SetRagdollEnable(true);
    for (const auto& body : BipRigidbodies) body->SetVelocity(-Vec3::Up() * kDownward);
}

void ZombieJumperNew::OnFrame() {
    constexpr float kLiesStill = 0.1f;  // the square of a speed in metres a second
    ZombieNormalNew::OnFrame();
    if (!IsActing() || MyStateRef != MyState::Fall) return;
    UpdateBoxCollierCenter();
    if (engine::Time::Frame() < life.frameStartCheckFall) return;
    const auto& mainBody = BipRigidbodies[1];  // see IndexMainRigidbody
    if (mainBody->Velocity().SquaredLength() < kLiesStill) FallDone();
}

void ZombieJumperNew::FallDone() {
    if (isDead()) return;
    RestoreBoxCollierCenter();
    EnableShadow(true);
    MyStateRef = MyState::Idle;
    RagdollStandUpHelper::Of(*this).Play(*this);  // the jumper gets up
}

// ---- The elite jumper

bool ZombieJumperEliteNew::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index,
                                       float zombieRotate) {
    SetImmune(false);
    return ZombieJumperNew::StartAction(zombieID, appType, pos, index, zombieRotate);
}

void ZombieJumperEliteNew::SetImmune(bool val) {
    immune = val;
    guard->SetActive(immune);
    for (const PartRef& detector : listParts) {
        detector->RestorePart();
        if (immune) detector->part = ZombiePart::NonHit;  // a part that takes no damage
    }
}

void ZombieJumperEliteNew::BeHit(PartHit hit) {
    if (immune)
        ShowBlock(hit.pointHit);
    else
        ZombieJumperNew::BeHit(std::move(hit));
}

void ZombieJumperEliteNew::BeHitSkill(SkillHit hit) {
    if (immune)
        ShowBlock(hit.pointHit);
    else
        ZombieJumperNew::BeHitSkill(std::move(hit));
}

void ZombieJumperEliteNew::ShowBlock(Vec3 point) {
    ParticleEffects::instance()->HitProtectedZombie(nullptr, point, /*startSize=*/0.15f);
    GuiManager::instance()->ShowDamage(1, DamageType::Block, point, /*toxic=*/false, /*recover=*/false, this);
}

void ZombieJumperEliteNew::Jump(float timeAnimFly) {
    ZombieJumperNew::Jump(timeAnimFly);
    SetImmune(false);
}

// After an attack the elite jumper can be hurt until it has leapt back.
void ZombieJumperEliteNew::JumpEnd() {
    ZombieJumperNew::JumpEnd();
    const bool isAttacking = GetBool(DAnimParam::Attack);  // whether the leap was one at the target
    SetImmune(!isAttacking);
}

void ZombieJumperEliteNew::Fall() {
    ZombieJumperNew::Fall();
    const double harm = totalHP * FallDoneDamage;
    BeHitWithoutAnim(GameHub::instance()->player, harm, /*skillRagdollForce=*/0);
    ResetHPTriggerBehit();
    GuiManager::instance()->ShowDamage(harm, DamageType::CritHeadshot, HeadPosition(), /*toxic=*/false,
                                       /*recover=*/false, this);
}

}  // namespace Orvale
