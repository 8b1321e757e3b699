#include "guns/bee/bee_gun_bee_bullet.h"

#include <algorithm>
#include <cmath>

#include "battle/gun_hits.h"
#include "core/global_layers_mask.h"
#include "core/list_extensions.h"
#include "core/util/geometry.h"
#include "effects/effect_pool_manager.h"
#include "engine/audio/sound_source.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "guns/fired/near_far_sound.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "ui/screens/hud/beegun_crosshair.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/body/health_loss.h"
#include "zombies/body/weak_points.h"
#include "zombies/body/zombie_utils.h"
#include "zombies/bosses/ripper/many_eyed_ripper.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(BeeGunBeeBullet, mesh, trailFx, humming, audioExplosion, epxlosionClips, shake, aoeOfExplosion,
         delayDespawn, hitTargetDistance, firstPhaseDistance, beeIdleSpeed, beeAccelerationSpeed, radius)

void BeeGunBeeBullet::Init(const FiredShot& fired, const Vec3& aim, const std::vector<ZombieHandle>& hit) {
    FiredItem::Init(fired);
    onsightZombie = hit;
    bulletDes = aim;
    originPos = Position();
    currentTargetPoint = Position() + (Object().Forward() + Object().Up()).Normalized() * firstPhaseDistance;
    targetZb = {};
    targetZbPart = nullptr;
    thrown = nullptr;
    hasTouched = false;
    hasPlace = false;
    beeSpeed = beeIdleSpeed;
    nullTimer = 0;
}

Routine<> BeeGunBeeBullet::Live() {
    constexpr float kFliesAlone = 10;  // seconds
    mesh->SetActive(true);
    trailFx->Play();
    humming->Play();
    ChooseTarget();
    for (float age = 0; !hasTouched; age += Time::Delta()) {
        if (!ChaseThrown()) FollowTarget();
        Move();
        const bool hasTarget = targetZb || thrown;
        const bool isThere = hasTarget && Distance(Position(), bulletDes) < hitTargetDistance;
        const bool hasGivenUp = !hasTarget && age > kFliesAlone;
        if (isThere || hasGivenUp) break;
        co_await NextFrame();
    }
    Explode();
    co_await Seconds(delayDespawn);
}

void BeeGunBeeBullet::OnEnd() {
    humming->Stop();
    if (targetZbPart) ShowTarget(nullptr);  // hides the mark by the crosshair
}

// ---- The bee's target

// Chooses the farthest enemy whom the shot has hit. If he is dead by now, the bee explodes where he was. If
// the shot hit nobody, the bee takes the farthest enemy ahead of the player, else the farthest enemy in any
// direction. Enemies behind walls count only after kPatience; then the bee takes the nearest enemy.
void BeeGunBeeBullet::ChooseTarget() {
    constexpr float kAhead = 30, kAnywhere = 360;  // degrees
    constexpr float kPatience = 5;                 // seconds
    const ZombiePoolManager& enemies = *ZombiePoolManager::Instance();
    if (!onsightZombie.empty() && onsightZombie.front()) return AimAt(onsightZombie.front());
    ZombieHandle found = enemies.GetFarestZombie(Gun().Object(), kAhead);
    if (!found) found = enemies.GetFarestZombie(Object(), kAnywhere);
    if (!found && nullTimer > kPatience) found = enemies.FindZombieNearThisPos(Position());
    AimAt(found);
}

void BeeGunBeeBullet::AimAt(const ZombieHandle& zombie) {
    targetZb = zombie;
    targetZbPart = nullptr;
    beeSpeed = beeIdleSpeed;
    originPos = Position();
    if (!zombie.IsAlive()) return;
    // The bee flies to the head. Some bosses (ManyEyedRipper) only lose health at their eyes and stones, and
    // some enemies have a weak point: then the bee flies there.
    targetZbPart = zombie->headPart;
    if (const auto* ripper = dynamic_cast<const ManyEyedRipper*>(zombie.Get()))
        if (const auto aimed = ripper->GetGunHitInfo(Gun()); aimed && aimed->part) targetZbPart = aimed->part;
    const ZombiePart weak = zombie->weakpoint ? zombie->weakpoint->GetWeakPart() : ZombiePart::None;
    if (weak != ZombiePart::None)
        if (const auto part = zombie->GetPart(weak)) targetZbPart = part;
    ShowTarget(targetZbPart ? targetZbPart->fastCollider : ZombieUtils::GetAimCollider(zombie.Get()));
}

void BeeGunBeeBullet::FollowTarget() {
    const Camera& eye = *launch->player->mainCamera;
    if (targetZb.IsAlive()) {
        beeSpeed *= 1 + std::pow(beeAccelerationSpeed, 3.0f) * Time::Delta();
        bulletDes = targetZbPart ? targetZbPart->Position() : targetZb->Position() + Vec3::Up();
        nullTimer = 0;
        return;
    }
    const bool isOfShot = !onsightZombie.empty() && targetZb == onsightZombie.front();
    if (isOfShot && targetZb) return;  // the target has died, and the bee flies on to where he was
    onsightZombie.clear();
    nullTimer += Time::Delta();
    ChooseTarget();
    if (targetZb || hasPlace) return;
    hasPlace = true;
    constexpr float kUp = 20, kAhead = 100, kAside = 50;  // metres from the player's eye
    // The random vector is multiplied axis by axis, and moves the place by up to `kAside`.
    bulletDes = eye.Position() + eye.Object().Up() * kUp + eye.Object().Forward() * kAhead +
                Random::InsideUnitSphere() * (eye.Object().Right() * kAside);
}

bool BeeGunBeeBullet::ChaseThrown() {
    constexpr float kNotices = 8, kHits = 3;  // metres
    if (!thrown)
        for (const auto& missile : OBThrowByZombie::CurActivated())
            if (missile && Distance(missile->ShowDmgTrans()->Position(), Position()) < kNotices)
                thrown = missile;
    if (!thrown) return false;
    bulletDes = thrown->ShowDmgTrans()->Position();
    beeSpeed *= 1 + std::pow(2 * beeAccelerationSpeed, 3.0f) * Time::Delta();
    if (Distance(bulletDes, Position()) < kHits) {
        thrown->Behit(bulletDes, shot.damage, DamageType::Normal, /*target=*/nullptr,
                      /*powerFirstBullet=*/false);
        hasTouched = true;
    }
    return true;
}

void BeeGunBeeBullet::ShowTarget(const Ref<FastCollider>& collider) const {
    const auto hud = launch->player->IsMain() ? MainUIEvent::Current() : nullptr;
    if (hud) hud->beegunCrosshair->Follow(collider);
}

// ---- The flight. The bee follows `currentTargetPoint`, which wanders to the target ahead of it.

float BeeGunBeeBullet::StepTo(Vec3& point, Vec3 goal) const {
    const Vec3 before = point;
    point = MoveTowards(point, goal, beeSpeed * Time::Delta());
    return Distance(before, point);
}

void BeeGunBeeBullet::Move() {
    constexpr float kCeiling = 10, kBelowCeiling = 0.5f;  // metres
    const float away = Distance(launch->player->mainCamera->Position(), Position());
    const bool hasTarget = targetZb || thrown;
    StepTo(currentTargetPoint, bulletDes);
    // The bee wobbles, and more widely the farther it is from the player. The factor with the frame's time
    // keeps the bee still in a pause.
    const float wobbleSpeed = hasTarget ? 5 : 1;
    const float wobbleWidth = away * (hasTarget ? 0.01f : 0.005f);
    const Vec3 wobble =
        DUtil::RandomPosition(static_cast<int>(Id()), wobbleSpeed, wobbleWidth) * (Time::Delta() * 60);
    currentTargetPoint += wobble;
    Vec3 next = Position();
    if (StepTo(next, currentTargetPoint) <= 0) return;
    if (const auto roof = Physics::Raycast(Position(), Object().Up(), kCeiling, GlobalLayersMask::GroundMask))
        next.y = std::min(next.y, roof->point.y - kBelowCeiling);
    Object().LookAt(next);
    Sweep(next - Position(), radius);
}

void BeeGunBeeBullet::OnMeet(Collider& other, Vec3 point) {
    if (DUtil::IsPenetrable(other.Object())) return;
    if (const auto missile = other.Object().GetAbove<OBThrowByZombie>())
        missile->Behit(point, shot.damage, DamageType::Normal, /*target=*/nullptr,
                       /*powerFirstBullet=*/false);
    hasTouched = true;
}

// ---- The explosion

void BeeGunBeeBullet::Explode() {
    if (launch->player->IsMain()) shake.Play(Gun());
    mesh->SetActive(false);
    trailFx->Stop();
    humming->Stop();
    EffectPoolManager::instance()->SpawnFx(EffectID::BeeMissleBeHit, /*parent=*/nullptr, Position());
    if (!epxlosionClips.empty() && GameHub::instance()->userData->isEnableSoundEffect()) {
        audioExplosion->SetClip(ListExtensions::RandomElement(epxlosionClips));
        audioExplosion->SetPitch(Random::Range(0.75f, 1.25f));
        audioExplosion->Play();
    }
    if (targetZbPart) ShowTarget(nullptr);
    targetZbPart = nullptr;
    if (!thrown) HurtAround();  // a bee that has hit a missile hurts nobody else
}

void BeeGunBeeBullet::HurtAround() {
    for (const auto& zombie : ZombiePoolManager::Instance()->GetLivingZombie()) {
        if (zombie->isDead() || Distance(zombie->Position(), Position()) > aoeOfExplosion) continue;
        CountHit();
        const HealthLoss loss(*zombie);
        zombie->BeHit({.player = launch->player,
                       .damage = shot.damage,
                       .beHitPart = ZombiePart::Head,
                       .pointHit = zombie->Position(),
                       .dir = zombie->Position() - originPos,
                       .damageType = DamageType::Critical,
                       .lastDamDealer = &Gun()});
        // The explosion counts as a headshot, which multiplies the damage.
        loss.Show(shot.damage * ZombieBase::HeadShotModifer, DamageType::CritHeadshot, zombie->HeadPosition(),
                  launch->player->IsMain());
    }
}

}  // namespace Orvale
