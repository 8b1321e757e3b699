#include <algorithm>

#include "core/random_generator.h"
#include "effects/effect_pool_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/render/particle_system.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "player/player_controller.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/ripper/zombie_ripper_boss.h"
#include "zombies/zombie_sb_ap_eff_control.h"
#include "zombies/zombie_tally.h"

// The six eyes of the Ripper boss, and the volleys that they fire:
//
//     charging, waiting until it is due and the one before has fired, firing, done
//
// A clip tells when the beam may show. Enough damage while it waits puts an eye out for the rest of the volley.
namespace Orvale {

using engine::Vec3;

// ---- One eye

ZombieRipperBoss::EyeControl::EyeControl(ZombieRipperBoss& zombie, RipperLaser& laser, const ObjectRef& eye,
                                         HitType hitType)
    : hitType(hitType),
      Laser(laser),
      gameObject(eye),
      collider(eye->Parent()->Get<FastCollider>()),
      Part(eye->Parent()->Get<ZombiePartDetectOnHit>()),
      zombie(zombie),
      deathFx(zombie.deathEyeFxPrefab->Clone(&zombie.Object())),
      chargeFx(zombie.chargedEyeFxPrefab->Clone(eye.Get())->Get<engine::ParticleSystem>()) {}

void ZombieRipperBoss::EyeControl::Init(double health) {
    hp = maxHp = health;
    beHitHp = zombie.LaserBehitHp();
    prev = next = nullptr;
    Setup(0, 0, true);
    firingTimer = 0;
    Laser.IsEyeHit = false;
    StopCharging();
    HideDeathFx();
    collider->Object().SetActive(true);
    collider->Object().SetLocalScale(Vec3::One());
}

void ZombieRipperBoss::EyeControl::Setup(float firingDelay, float chargingTimer, bool triggerAnim) {
    FiringDelay = firingDelay;
    this->chargingTimer = chargingTimer;
    this->triggerAnim = triggerAnim;
    firingTimer = 1;
    hasDoneAction = isFiringAnimReady = false;
}

void ZombieRipperBoss::EyeControl::Update(float step) {
    if (chargingTimer > 0 && (chargingTimer -= step) <= 0) Charge();
    if (FiringDelay > 0) {
        const bool waitsForPrev = triggerAnim && prev && prev->IsUsable() && !prev->hasDoneAction;
        if (FiringDelay - step > 0.1f || !waitsForPrev) FiringDelay -= step;
        if (FiringDelay <= 0) Fire();
    }
    if (FiringDelay > 0 || firingTimer <= 0) return;
    firingTimer -= step;
    if (firingTimer <= 0 && !hasDoneAction) firingTimer += step;
    if (firingTimer > 0) return zombie.CheckZombieLaserHit(Laser, 0, GetLaserAimPos());
    firingTimer = 0;
    StopFiring();
}

void ZombieRipperBoss::EyeControl::Charge() {
    chargeFx->Play();
    audioChannel = zombie.PlaySound(zombie.chargingSound, 1, true, 0.2f, 0.5f, 0, true);
    Weakness().SetWeakPoints(zombie.LaserBehitHp(), {Part->part});
}

void ZombieRipperBoss::EyeControl::Fire() {
    const bool isFirst = zombie.eyeBlendType++ == -1;
    const bool isEven = zombie.eyeBlendType % 2 == 0;
    engine::Animator& animator = *zombie.animator;
    animator.SetFloat(isEven ? "EyeBlend" : "EyeBlend2", (static_cast<float>(hitType) - 3) / 5);
    animator.SetInt("AttackBlendType", isEven ? 1 : 2);
    if (!isFirst) animator.SetTrigger("AttackTreeTrigger");
    animator.SetInt("Eye", static_cast<int>(triggerAnim ? hitType : HitType::All));
    Laser.Show({.hitAction =
                    [this] {
                        if (Laser.IsEyeHit) return;
                        DSystem::instance()->player->BeHit(zombie.damage, ZombieModel::RipperBoss, &zombie);
                        Weakness().Deactive(false);
                    },
                .finishAction = [this] { hasDoneAction = true; },
                .readyCheck = [this] { return isFiringAnimReady || Laser.IsEyeHit; }});
}

void ZombieRipperBoss::EyeControl::StopCharging() {
    if (audioChannel != -1) StopChannel(audioChannel, 0.1f);
    chargeFx->Stop();
    Weakness().Deactive(false);
}

void ZombieRipperBoss::EyeControl::StopFiring() {
    Laser.Hide();
    beHitHp = zombie.LaserBehitHp();
    Weakness().Deactive(false);
}

bool ZombieRipperBoss::EyeControl::BeHit(double dmg, bool behittable, double& dealt, ObjectRef& hpObj) {
    EffectPoolManager& bars = *EffectPoolManager::instance();
    const bool wasWaiting = FiringDelay > 0;
    if (wasWaiting && behittable) beHitHp -= dmg;
    dealt = std::min(dmg, hp);
    hp -= dealt;
    hpObj = nullptr;
    bars.HideHPBarZB(*gameObject, false);
    if (IsDead()) {
        deathFx->SetActive(true);
        zombie.PlaySound(zombie.eyeDeadSound);
        Laser.RemoveDisabledFx();
        StopCharging();
        beHitHp = 0;
    } else {
        hpObj = gameObject;
        bars.ShowHPBarZB(*gameObject, static_cast<float>(hp / maxHp), ShowHPType::Total);
    }
    if (Laser.IsEyeHit || beHitHp > 0) return false;

    Laser.PlayDisableFx();
    Laser.IsEyeHit = true;
    StopCharging();
    StopFiring();
    Setup(0, 0, true);
    firingTimer = 0;
    hasDoneAction = true;
    Unlink();
    return wasWaiting;
}

void ZombieRipperBoss::EyeControl::Unlink() {
    if (prev) prev->next = next;
    if (next) next->prev = prev;
    prev = next = nullptr;
}

void ZombieRipperBoss::EyeControl::LateUpdate() {
    deathFx->SetPlace(gameObject->Position(), gameObject->Turn());
    if (!IsDead()) return;
    Laser.Hide();
    Weakness().ForceBreak(Part->part);
    if (!collider->Object().IsActiveSelf()) return;
    zombie.zombieSbApEffControl->DeActiveEffect(Skill_Type::FireEnvir);
    collider->Object().SetLocalScale({});
    collider->Object().SetActive(false);
}

// ---- Volleys

int ZombieRipperBoss::GetAliveEyes() const {
    return static_cast<int>(std::ranges::count_if(eyes, [](const EyeControl& eye) { return !eye.IsDead(); }));
}

void ZombieRipperBoss::SetIsCharging(bool value) { animator->SetBool("IsCharging", isCharging = value); }

void ZombieRipperBoss::SilenceEyes() {
    for (EyeControl& eye : eyes) {
        eye.StopCharging();
        eye.Laser.Hide();
    }
}

// One after the other; in every third volley all together.
void ZombieRipperBoss::SetupForAttack() {
    RemoveDisabledFxs();
    if (attackType == AttackType::Crit) return;
    SetIsInAttack(true);
    SetIsCharging(true);
    ResetEyeBlendType();
    animator->ResetTrigger("AttackTreeTrigger");
    animator->SetInt("Eye", 0);

    const bool isTogether = ++normalAttackCount % 3 == 0;
    const float charging = LaserChargeTime - 2 * static_cast<float>(std::ssize(eyes) - GetAliveEyes());
    float fire = charging + AnimEndChargeTime, charge = AnimEndChargeTime;
    std::vector<EyeControl*> order;
    for (EyeControl& eye : eyes) order.push_back(&eye);
    Extensions::Shuffle(order, engine::Random::Shared());
    EyeControl* last = nullptr;
    for (EyeControl* const eye : order) {
        eye->prev = eye->next = nullptr;
        if (!eye->IsUsable()) continue;
        if (last) last->next = eye;
        eye->prev = std::exchange(last, eye);
        eye->Setup(fire, charge, !isTogether);
        if (isTogether) continue;
        fire += FireInterval;
        charge += ChargeInterval;
    }
}

void ZombieRipperBoss::UpdateLasers(float step) {
    if (attackType != AttackType::Normal || !IsInAttack() || isDead()) return;
    bool isActive = false, isNearFire = false;
    for (EyeControl& eye : eyes) {
        if (eye.IsUsable()) eye.Update(step);
        if (!eye.IsUsable()) continue;
        isActive |= eye.IsActive();
        isNearFire |= eye.FiringDelay <= AnimEndChargeTime;
    }
    if (!isActive) {
        SetIsInAttack(false);
        SetIsCharging(false);
        animator->SetBool("PrepareDone", false);
        for (EyeControl& eye : eyes) eye.Laser.IsEyeHit = eye.IsDead();
    } else if (isNearFire && isCharging) {
        SetIsCharging(false);
        animator->SetBool("PrepareDone", true);
    }
}

void ZombieRipperBoss::SetEyeReady(HitType type) {
    EyeOf(type).isFiringAnimReady = true;
    EyeOf(type).StopCharging();
    PlaySound(attackSound);
}

void ZombieRipperBoss::SetAllReady() {
    using enum HitType;
    for (const HitType type :
         {LeftEyeAttack, RightEyeAttack, LeftUpAttack, LeftDownAttack, RightUpAttack, RightDownAttack})
        SetEyeReady(type);
}

// ---- Hits

void ZombieRipperBoss::OnBeHit(ZombiePart part, Vec3 hitPos, double damage) {
    const HitType type = GetHitType(part, hitPos, ZombieState::Attack);
    CDebug::Log(engine::Format(" OnBeHit false part {0}", engine::ToText(part)));
    if (type < HitType::RightEyeAttack || EyeOf(type).IsDead()) return;
    const bool isVolley = IsInAttack() && attackType != AttackType::Crit;
    double dealt = 0;
    ObjectRef bar;
    const bool interrupted = EyeOf(type).BeHit(1.5 * damage, isVolley, dealt, bar);
    if (!interrupted) _weakpoints.at(EyeOf(type).Part->part)->UpdateHPOnly(part, dealt);
    ShowOnlyBarOf(curHpEyeObj, bar);
    if (dealt > 0) SetCurTotalHP(CurTotalHP() - dealt);

    const bool isForced = !IsInAttack() && idleBehitTimer <= 0;
    const bool mayFlinch = !isInCritAtk && (!IsInAttack() || (isVolley && isCharging));
    if (mayFlinch && (isForced || (interrupted && !isBehit))) Flinch(type);

    ZombieTally::UltraRocket(DSystem::instance()->player, *this);
}

void ZombieRipperBoss::Flinch(HitType type) {
    idleBehitTimer = 5;
    isBehit = true;
    animator->SetFloat("HitType", static_cast<float>(type) * 0.125f);
    Trigger(ZombieState::BeHit);
}

}  // namespace Orvale
