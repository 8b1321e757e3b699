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

// None unless all of them are points of this map.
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

// ---- A life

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
    counterIdle = kFarAway;
    spline->SetParent(Object().Parent());
    spline->SetLocalScale(Vec3::One());
    CheckJumpOrAttack();
    return true;
}

void ZombieJumperNew::Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    StopMoving();
    RagdollStandUpHelper::Of(*this).SetEnabled(false);
    if (const auto& manager = JumperManager::instance()) manager->RemoveJumperPos(*this);
    spline->SetParent(&Object());
    ZombieNormalNew::Dead(part, skill, strength, skillType);
}

void ZombieJumperNew::OnDestroy() {
    if (spline) spline->Destroy();  // while it lives, that lies beside it
    ZombieNormalNew::OnDestroy();
}

void ZombieJumperNew::StopMoving() {
    JumperJumpRef->SetEnabled(false);
    JumperRotateToTargetRef->SetEnabled(false);
}

// ---- Leaps

void ZombieJumperNew::CheckJumpOrAttack() {
    if (MyStateRef == MyState::Fall) return;
    if (MyStateRef == MyState::Idle) {
        if (life.CurIndexJumpPosition < std::ssize(ListIndexJump) - 1) {
            MyStateRef = MyState::Jump;
            DesJump = TakePoint(ListIndexJump[static_cast<std::size_t>(++life.CurIndexJumpPosition)]);
        } else if (std::exchange(life.attacking, false)) {
            MyStateRef = MyState::JumpBack;
            const auto& manager = JumperManager::instance();
            DesJump = TakePoint(manager ? manager->GetRandomJumperPos(ListIndexAttack) : 1);
        } else {
            MyStateRef = MyState::Attack;
            SetDesJumpAttack();
        }
    }
    SetBool(MyStateRef == MyState::Attack ? DAnimParam::Attack : DAnimParam::Jump, true);
}

// On a map without points it comes back to where it appeared.
Vec3 ZombieJumperNew::TakePoint(int number) {
    const auto& manager = JumperManager::instance();
    return manager && !manager->jumperPos.empty() ? manager->GetJumperPosWithIndex(*this, number)->Position()
                                                  : zombieStartPos;
}

Vec3 ZombieJumperNew::GetDesJumpAttack() {
    const Vec3 target = GetTargetPosition(), point = target - GetHorizontalDir(target) * GetAttackRange();
    return engine::Navigation::Nearest(point, 3, {NewAgent->Type(), NewAgent->Areas()}).value_or(point);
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
    constexpr EffectID kLanding{1115}, kHeavyLanding{1116};
    SetFloat(DAnimParam::JumpSpeed, 1);
    EnableShadow(true);
    Sound(ZOMBIE_TYPE() == ZombieModel::JumperElite ? kHeavyLanding : kLanding,
          engine::Random::Range(-0.1f, 0.3f));
    MyStateRef = MyState::Idle;
}

void ZombieJumperNew::AttackDone() {
    GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::DrillHit);
    ZombieNormalNew::AttackDone();
}

// ---- Being knocked down

void ZombieJumperNew::CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) {
    beHitPart.clear();
    if (!life.attacking || life.cacheCurHPTriggerBehit - CurTotalHP() <
                               GunSystem::instance()->LastPowerMissionNeeded * PercentTriggerBehit)
        return;
    SetBool(DAnimParam::IsBehit, true);
    ResetHPTriggerBehit();
}

void ZombieJumperNew::Fall() {
    constexpr float kDownward = 6;  // metres a second
    if (std::exchange(MyStateRef, MyState::Fall) == MyState::Fall) return;
    animator->SetEnabled(false);
    StopMoving();
    life.frameStartCheckFall = engine::Time::Frame() + 10;
    SetRagdollEnable(true);
    for (const auto& body : BipRigidbodies) body->SetVelocity(-Vec3::Up() * kDownward);
}

void ZombieJumperNew::OnFrame() {
    ZombieNormalNew::OnFrame();
    if (!IsActing() || MyStateRef != MyState::Fall) return;
    UpdateBoxCollierCenter();
    if (engine::Time::Frame() >= life.frameStartCheckFall &&
        BipRigidbodies[1]->Velocity().SquaredLength() < 0.1f)
        FallDone();
}

void ZombieJumperNew::FallDone() {
    if (isDead()) return;
    RestoreBoxCollierCenter();
    EnableShadow(true);
    MyStateRef = MyState::Idle;
    RagdollStandUpHelper::Of(*this).Play(*this);
}

// ---- The elite

bool ZombieJumperEliteNew::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index,
                                       float zombieRotate) {
    SetImmune(false);
    return ZombieJumperNew::StartAction(zombieID, appType, pos, index, zombieRotate);
}

void ZombieJumperEliteNew::SetImmune(bool val) {
    guard->SetActive(immune = val);
    for (const PartRef& detector : listParts) {
        detector->RestorePart();
        if (immune) detector->part = ZombiePart::NonHit;
    }
}

void ZombieJumperEliteNew::BeHit(PartHit hit) {
    immune ? ShowBlock(hit.pointHit) : ZombieJumperNew::BeHit(std::move(hit));
}

void ZombieJumperEliteNew::BeHitSkill(SkillHit hit) {
    immune ? ShowBlock(hit.pointHit) : ZombieJumperNew::BeHitSkill(std::move(hit));
}

void ZombieJumperEliteNew::ShowBlock(Vec3 point) {
    ParticleEffects::instance()->HitProtectedZombie(nullptr, point, 0.15f);
    GuiManager::instance()->ShowDamage(1, DamageType::Block, point, false, false, this);
}

void ZombieJumperEliteNew::Jump(float timeAnimFly) {
    ZombieJumperNew::Jump(timeAnimFly);
    SetImmune(false);
}

void ZombieJumperEliteNew::JumpEnd() {
    ZombieJumperNew::JumpEnd();
    SetImmune(!GetBool(DAnimParam::Attack));
}

void ZombieJumperEliteNew::Fall() {
    ZombieJumperNew::Fall();
    const double harm = totalHP * FallDoneDamage;
    BeHitWithoutAnim(GameHub::instance()->player, harm, 0);
    ResetHPTriggerBehit();
    GuiManager::instance()->ShowDamage(harm, DamageType::CritHeadshot, HeadPosition(), false, false, this);
}

}  // namespace Orvale
