#include <algorithm>

#include "core/random_generator.h"
#include "effects/effect_pool_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/render/particle_system.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/helpers/c_debug.h"
#include "player/player_controller.h"
#include "terms/skill_type.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/ripper/many_eyed_ripper.h"
#include "zombies/zombie_sb_ap_eff_control.h"
#include "zombies/zombie_tally.h"

// The eyes of the Ripper bosses, and the volleys that they fire:
//
//     charging, waiting until it is due and the one before has fired, firing, done
//
// A clip tells when the beam may show, and until then its star glows. Enough damage meanwhile puts an eye out
// for the rest of the volley.
namespace Orvale {

using engine::Vec3;

// ---- One eye

ManyEyedRipper::EyeControl::EyeControl(ManyEyedRipper& zombie, RipperLaser& laser, const ObjectRef& eye,
                                       HitType hitType)
    : hitType(hitType),
      Laser(laser),
      gameObject(eye),
      collider(eye->Parent()->Get<FastCollider>()),
      Part(eye->Parent()->Get<ZombiePartDetectOnHit>()),
      zombie(zombie),
      deathFx(zombie.deathEyeFxPrefab->Clone(&zombie.Object())),
      chargeFx(zombie.chargedEyeFxPrefab->Clone(eye.Get())->Get<engine::ParticleSystem>()) {}

void ManyEyedRipper::EyeControl::Init(double health) {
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

void ManyEyedRipper::EyeControl::Hide() {
    hp = 0;
    Laser.IsEyeHit = true;
    HideDeathFx();
    collider->Object().SetLocalScale({});
    collider->Object().SetActive(false);
}

void ManyEyedRipper::EyeControl::Setup(float firingDelay, float chargingTimer, bool triggerAnim) {
    FiringDelay = firingDelay;
    this->chargingTimer = chargingTimer;
    this->triggerAnim = triggerAnim;
    firingTimer = 1;
    hasDoneAction = isFiringAnimReady = false;
}

void ManyEyedRipper::EyeControl::Update(float step) {
    if (chargingTimer > 0 && (chargingTimer -= step) <= 0) Charge();
    if (FiringDelay > 0) {
        const bool waitsForPrev = triggerAnim && prev && prev->IsUsable() && !prev->hasDoneAction;
        if (FiringDelay - step > 0.1f || !waitsForPrev) FiringDelay -= step;
        if (FiringDelay <= 0) Fire();
    }
    if (FiringDelay > 0 || firingTimer <= 0) return;
    if (hasDoneAction || firingTimer > step) firingTimer -= step;  // it fires until the action is done
    if (firingTimer > 0) return zombie.CheckZombieLaserHit(Laser, 0, GetLaserAimPos());
    firingTimer = 0;
    StopFiring();
}

void ManyEyedRipper::EyeControl::Charge() {
    chargeFx->Play();
    audioChannel = zombie.PlaySound(zombie.chargingSound, 1, true, 0.2f, 0.5f, 0, true);
    Weakness().SetWeakPoints(zombie.LaserBehitHp(), {Part->part});
    if (const double taken = zombie.LaserBehitHp() - beHitHp; taken > 0)
        Weakness().UpdateHPOnly(Part->part, taken);
}

void ManyEyedRipper::EyeControl::Fire() {
    const bool isFirst = zombie.eyeBlendType++ == -1;
    const bool isEven = zombie.eyeBlendType % 2 == 0;
    engine::Animator& animator = *zombie.animator;
    animator.SetFloat(isEven ? "EyeBlend" : "EyeBlend2", zombie.BlendOf(*this));
    animator.SetInt("AttackBlendType", isEven ? 1 : 2);
    if (!isFirst) animator.SetTrigger("AttackTreeTrigger");
    animator.SetInt("Eye", static_cast<int>(triggerAnim ? hitType : HitType::All));
    Laser.Show({.hitAction =
                    [this] {
                        if (Laser.IsEyeHit) return;
                        const auto together =
                            triggerAnim ? 1 : std::ranges::count_if(zombie.eyes, &EyeControl::IsUsable);
                        GameHub::instance()->player->BeHit(zombie.DamageOfEach(together),
                                                           zombie.ZOMBIE_TYPE(), &zombie);
                        Weakness().Deactive(false);
                    },
                .finishAction = [this] { hasDoneAction = true; },
                .readyCheck = [this] { return isFiringAnimReady; }});
}

void ManyEyedRipper::EyeControl::StopCharging() {
    if (audioChannel != -1) StopChannel(audioChannel, 0.1f);
    chargeFx->Stop();
    Weakness().Deactive(false);
}

void ManyEyedRipper::EyeControl::StopFiring() {
    Laser.Cut();
    beHitHp = zombie.LaserBehitHp();
    Weakness().Deactive(false);
}

bool ManyEyedRipper::EyeControl::BeHit(double dmg, bool behittable, double& dealt, ObjectRef& hpObj) {
    EffectPoolManager& bars = *EffectPoolManager::instance();
    const bool wasWaiting = FiringDelay > 0 || Weakness().IsActive();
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

void ManyEyedRipper::EyeControl::Unlink() {
    if (prev) prev->next = next;
    if (next) next->prev = prev;
    prev = next = nullptr;
}

void ManyEyedRipper::EyeControl::LateUpdate() {
    if (!isThere) return;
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

// What lands together is one blow, and none takes more than kMost.
double ManyEyedRipper::DamageOfEach(std::ptrdiff_t together) const {
    constexpr double kMost = 40;  // of the player's 100 health
    return std::min(damage, kMost / static_cast<double>(together));
}

int ManyEyedRipper::CountEyes() const {
    return static_cast<int>(std::ranges::count(eyes, true, &EyeControl::isThere));
}

int ManyEyedRipper::GetAliveEyes() const {
    return static_cast<int>(std::ranges::count_if(eyes, [](const EyeControl& eye) { return !eye.IsDead(); }));
}

void ManyEyedRipper::SetIsCharging(bool value) { animator->SetBool("IsCharging", isCharging = value); }

ManyEyedRipper::EyeControl* ManyEyedRipper::EyeOf(HitType type) {
    const auto found = std::ranges::find(eyes, type, &EyeControl::hitType);
    return found == eyes.end() || !found->isThere ? nullptr : &*found;
}

void ManyEyedRipper::SilenceEyes() {
    for (EyeControl& eye : eyes) {
        eye.StopCharging();
        eye.Laser.Hide();
    }
}

// One after the other; in every third volley all together.
void ManyEyedRipper::PrepareVolley() {
    RemoveDisabledFxs();
    SetIsInAttack(true);
    SetIsCharging(true);
    ResetEyeBlendType();
    animator->ResetTrigger("AttackTreeTrigger");
    animator->SetInt("Eye", 0);

    const bool isTogether = ++normalAttackCount % 3 == 0;
    const float charging = LaserChargeTime - 2 * static_cast<float>(CountEyes() - GetAliveEyes());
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

void ManyEyedRipper::UpdateLasers(float step) {
    if (!IsFiringVolleys() || !IsInAttack() || isDead()) return;
    bool isActive = false, isNearFire = false;
    for (EyeControl& eye : eyes) {
        if (eye.IsUsable()) eye.Update(step);
        if (!eye.IsUsable()) continue;
        isActive |= eye.IsActive();
        isNearFire |= eye.FiringDelay <= AnimEndChargeTime;
    }
    if (!isActive) {
        animator->SetBool("PrepareDone", false);
        EndVolley();
        for (EyeControl& eye : eyes) eye.Laser.IsEyeHit = eye.IsDead();
    } else if (isNearFire && isCharging) {
        SetIsCharging(false);
        animator->SetBool("PrepareDone", true);
    }
}

void ManyEyedRipper::EndVolley() {
    SetIsInAttack(false);
    SetIsCharging(false);
}

void ManyEyedRipper::SetEyeReady(HitType type) {
    EyeControl* const eye = EyeOf(type);
    if (!eye || !IsInAttack() || !eye->IsUsable()) return;  // it was put out while its clip began
    eye->isFiringAnimReady = true;
    eye->StopCharging();
    PlaySound(attackSound);
}

void ManyEyedRipper::SetAllReady() {
    using enum HitType;
    for (const HitType type :
         {LeftEyeAttack, RightEyeAttack, LeftUpAttack, LeftDownAttack, RightUpAttack, RightDownAttack})
        SetEyeReady(type);
}

// ---- Hits

bool ManyEyedRipper::HitEye(EyeControl& eye, double damage, bool behittable, double& dealt) {
    CDebug::Log(engine::Format(" OnBeHit false part {0}", engine::ToText(eye.Part->part)));
    ObjectRef bar;
    const bool interrupted = eye.BeHit(1.5 * damage, behittable, dealt, bar);
    if (!interrupted) _weakpoints.at(eye.Part->part)->UpdateHPOnly(eye.Part->part, dealt);
    ShowOnlyBarOf(curHpEyeObj, bar);
    ZombieTally::UltraRocket(GameHub::instance()->player, *this);
    return interrupted;
}

void ManyEyedRipper::Flinch(float hitType) {
    isBehit = true;
    animator->SetFloat("HitType", hitType);
    Trigger(ZombieState::BeHit);
}

}  // namespace Orvale
