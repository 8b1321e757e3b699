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

// The eyes of the Ripper bosses, and the volleys in which they fire beams. In a volley each eye goes through
// these steps:
// 1. It charges and glows. Enough damage in this time puts the eye out for the rest of the volley.
// 2. It waits until its time has come and the eye before it has fired.
// 3. Its clip begins. The beam shows when the clip says so (SetEyeReady).
// `Laser.IsEyeHit` is true for an eye that has been put out.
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
    beHitHp = zombie.LaserBehitHp();  // the damage that puts the eye out
    prev = next = nullptr;
    Setup(/*firingDelay=*/0, /*chargingTimer=*/0, /*triggerAnim=*/true);
    firingTimer = 0;  // Setup prepares a shot, but there is none yet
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
    firingTimer = 1;  // seconds
    hasDoneAction = isFiringAnimReady = false;
}

void ManyEyedRipper::EyeControl::Update(float step) {
    // Seconds. An eye stops its countdown here until the eye before it has fired.
    constexpr float kLastMoment = 0.1f;
    if (chargingTimer > 0) {
        chargingTimer -= step;
        if (chargingTimer <= 0) Charge();
    }
    if (FiringDelay > 0) {
        const bool waitsForPrev = triggerAnim && prev && prev->IsUsable() && !prev->hasDoneAction;
        if (FiringDelay - step > kLastMoment || !waitsForPrev) FiringDelay -= step;
        if (FiringDelay <= 0) Fire();
    }
    if (FiringDelay > 0 || firingTimer <= 0) return;
    if (hasDoneAction || firingTimer > step) firingTimer -= step;  // a beam lasts until its shot is done
    if (firingTimer > 0) {
        constexpr double kKills = 0;  // the beam kills other enemies who get into it
        return zombie.CheckZombieLaserHit(Laser, kKills, GetLaserAimPos());
    }
    firingTimer = 0;
    StopFiring();
}

void ManyEyedRipper::EyeControl::Charge() {
    chargeFx->Play();
    audioChannel = zombie.PlaySound(zombie.chargingSound, /*pitch=*/1, /*loop=*/true, /*fadeDuration=*/0.2f,
                                    /*volume=*/0.5f, /*priority=*/0, /*forcePlay=*/true);
    Weakness().SetWeakPoints(zombie.LaserBehitHp(), {Part->part});
    const double takenBefore = zombie.LaserBehitHp() - beHitHp;  // damage since its last shot counts, too
    if (takenBefore > 0) Weakness().UpdateHPOnly(Part->part, takenBefore);
}

// Starts the clip of the shot, which "Eye" chooses. The present animators don't read EyeBlend, EyeBlend2 and
// AttackBlendType. They are for animators that blend from the clip of one eye to that of the next.
void ManyEyedRipper::EyeControl::Fire() {
    const bool isFirst = zombie.eyeBlendType == -1;
    ++zombie.eyeBlendType;
    const bool isEven = zombie.eyeBlendType % 2 == 0;
    engine::Animator& animator = *zombie.animator;
    animator.SetFloat(isEven ? "EyeBlend" : "EyeBlend2", zombie.BlendOf(*this));
    animator.SetInt("AttackBlendType", isEven ? 1 : 2);
    if (!isFirst) animator.SetTrigger("AttackTreeTrigger");
    animator.SetInt("Eye", static_cast<int>(triggerAnim ? hitType : HitType::All));
    const auto strikePlayer = [this] {
        if (Laser.IsEyeHit) return;
        const auto together = triggerAnim ? 1 : std::ranges::count_if(zombie.eyes, &EyeControl::IsUsable);
        GameHub::instance()->player->BeHit(zombie.DamageOfEach(together), zombie.ZOMBIE_TYPE(), &zombie);
        Weakness().Deactive(/*playBreak=*/false);
    };
    Laser.Show({.hitAction = strikePlayer,
                .finishAction = [this] { hasDoneAction = true; },
                .readyCheck = [this] { return isFiringAnimReady; }});
}

void ManyEyedRipper::EyeControl::StopCharging() {
    constexpr float kFade = 0.1f;  // seconds
    if (audioChannel != -1) StopChannel(audioChannel, kFade);
    chargeFx->Stop();
    Weakness().Deactive(/*playBreak=*/false);
}

void ManyEyedRipper::EyeControl::StopFiring() {
    Laser.Cut();
    beHitHp = zombie.LaserBehitHp();
    Weakness().Deactive(/*playBreak=*/false);
}

bool ManyEyedRipper::EyeControl::BeHit(double dmg, bool behittable, double& dealt, ObjectRef& hpObj) {
    EffectPoolManager& bars = *EffectPoolManager::instance();
    const bool wasWaiting = FiringDelay > 0 || Weakness().IsActive();
    if (wasWaiting && behittable) beHitHp -= dmg;
    dealt = std::min(dmg, hp);
    hp -= dealt;
    hpObj = nullptr;
    bars.HideHPBarZB(*gameObject, /*force=*/false);
    if (IsDead()) {
        deathFx->SetActive(true);
        zombie.PlaySound(zombie.eyeDeadSound);
        Laser.RemoveDisabledFx();
        StopCharging();
        beHitHp = 0;  // a dead eye counts as put out, too
    } else {
        hpObj = gameObject;
        bars.ShowHPBarZB(*gameObject, static_cast<float>(hp / maxHp), ShowHPType::Total);
    }
    const bool isPutOut = !Laser.IsEyeHit && beHitHp <= 0;
    if (!isPutOut) return false;

    Laser.PlayDisableFx();
    Laser.IsEyeHit = true;
    StopCharging();
    StopFiring();
    Setup(/*firingDelay=*/0, /*chargingTimer=*/0, /*triggerAnim=*/true);
    firingTimer = 0;
    hasDoneAction = true;  // the next eye must not wait for this one
    Unlink();
    return wasWaiting;
}

void ManyEyedRipper::EyeControl::Unlink() {
    if (prev) prev->next = next;
    if (next) next->prev = prev;
    prev = next = nullptr;
}

// A dead eye vanishes from his model, and its effect takes its place.
void ManyEyedRipper::EyeControl::LateUpdate() {
    if (!isThere) return;
    deathFx->SetPlace(gameObject->Position(), gameObject->Turn());
    if (!IsDead()) return;
    Laser.Hide();
    Weakness().ForceBreak(Part->part);
    if (!collider->Object().IsActiveSelf()) return;
    zombie.zombieSbApEffControl->DeActiveEffect(Skill_Type::FireEnvir);  // ends the look of a burning enemy
    collider->Object().SetLocalScale({});
    collider->Object().SetActive(false);
}

// ---- Volleys

// The damage of one of several beams that hit the player at the same moment. Together they do at most kMost.
double ManyEyedRipper::DamageOfEach(std::ptrdiff_t together) const {
    constexpr double kMost = 40;  // points of health; the player usually has 100 to 200
    return std::min(damage, kMost / static_cast<double>(together));
}

int ManyEyedRipper::CountEyes() const {
    return static_cast<int>(std::ranges::count(eyes, true, &EyeControl::isThere));
}

int ManyEyedRipper::GetAliveEyes() const {
    return static_cast<int>(std::ranges::count_if(eyes, [](const EyeControl& eye) { return !eye.IsDead(); }));
}

void ManyEyedRipper::SetIsCharging(bool value) {
    isCharging = value;
    animator->SetBool("IsCharging", value);
}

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

// Usually the eyes fire one after the other, in a random order. In every third volley they fire all together.
void ManyEyedRipper::PrepareVolley() {
    RemoveDisabledFxs();
    SetIsInAttack(true);
    SetIsCharging(true);
    ResetEyeBlendType();
    animator->ResetTrigger("AttackTreeTrigger");
    animator->SetInt("Eye", 0);  // no eye fires yet

    ++normalAttackCount;
    const bool isTogether = normalAttackCount % 3 == 0;
    const int deadEyes = CountEyes() - GetAliveEyes();
    const float chargingTime = LaserChargeTime - ChargeInterval * static_cast<float>(deadEyes);
    float fireAt = chargingTime + AnimEndChargeTime, chargeAt = AnimEndChargeTime;
    std::vector<EyeControl*> order;
    for (EyeControl& eye : eyes) order.push_back(&eye);
    Extensions::Shuffle(order, engine::Random::Shared());
    EyeControl* last = nullptr;
    for (EyeControl* const eye : order) {
        eye->prev = eye->next = nullptr;
        if (!eye->IsUsable()) continue;
        if (last) last->next = eye;
        eye->prev = last;
        last = eye;
        eye->Setup(fireAt, chargeAt, /*triggerAnim=*/!isTogether);
        if (isTogether) continue;
        fireAt += FireInterval;
        chargeAt += ChargeInterval;
    }
}

void ManyEyedRipper::UpdateLasers(float step) {
    if (!IsFiringVolleys() || !IsInAttack() || isDead()) return;
    bool isActive = false;    // an eye has still to fire, or fires
    bool isNearFire = false;  // an eye fires very soon
    for (EyeControl& eye : eyes) {
        if (eye.IsUsable()) eye.Update(step);
        if (!eye.IsUsable()) continue;
        isActive |= eye.IsActive();
        isNearFire |= eye.FiringDelay <= AnimEndChargeTime;
    }
    if (!isActive) {
        animator->SetBool("PrepareDone", false);
        EndVolley();
        for (EyeControl& eye : eyes) eye.Laser.IsEyeHit = eye.IsDead();  // eyes that were put out recover
    } else if (isNearFire && isCharging) {
        SetIsCharging(false);
        animator->SetBool("PrepareDone", true);  // ends the clip of charging
    }
}

void ManyEyedRipper::EndVolley() {
    SetIsInAttack(false);
    SetIsCharging(false);
}

void ManyEyedRipper::SetEyeReady(HitType type) {
    EyeControl* const eye = EyeOf(type);
    if (!eye || !IsInAttack() || !eye->IsUsable()) return;  // the eye was put out after its clip had begun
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

// Eyes take one and a half times the damage of a hit.
bool ManyEyedRipper::HitEye(EyeControl& eye, double damage, bool behittable, double& dealt) {
    CDebug::Log(engine::Format(" OnBeHit false part {0}", engine::ToText(eye.Part->part)));
    ObjectRef bar;
    const bool isPutOut = eye.BeHit(1.5 * damage, behittable, dealt, bar);
    if (!isPutOut) _weakpoints.at(eye.Part->part)->UpdateHPOnly(eye.Part->part, dealt);
    ShowOnlyBarOf(curHpEyeObj, bar);
    ZombieTally::UltraRocket(GameHub::instance()->player, *this);  // the card Ultra Rocket may act now
    return isPutOut;
}

// `hitType` is where he is hit, as a number from 0 to 1. It is for animators that blend several clips. The
// present ones play the same clip for every hit.
void ManyEyedRipper::Flinch(float hitType) {
    isBehit = true;
    animator->SetFloat("HitType", hitType);
    Trigger(ZombieState::BeHit);
}

}  // namespace Orvale
