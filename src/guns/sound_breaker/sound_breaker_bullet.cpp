#include "guns/sound_breaker/sound_breaker_bullet.h"

#include <cmath>

#include "battle/gameplay.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/effect.h"
#include "engine/render/particle_system.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "guns/hand_and_gun_anim_controller.h"
#include "player/player_controller.h"
#include "zombies/body/health_loss.h"
#include "zombies/body/zombie_utils.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SoundBreakerBullet, bulletModel, trail, vfxExplode, speed)

Routine<> SoundBreakerBullet::Live() {
    constexpr float kLongestLife = 5, kFadeTime = 2, kModelStays = 1;  // seconds
    hasHitZombie = false;
    lies = false;
    bulletModel->SetActive(true);
    trail->Play();
    Get<Collider>()->SetEnabled(true);
    SetTurn(Rotation::Look(forward));
    RigidBody& body = *Get<RigidBody>();
    body.SetKinematic(false);
    body.SetVelocity({});
    body.SetSpin({});
    body.ApplyForce(forward * speed);

    float lyingTime = 0;
    for (float age = 0; age < kLongestLife && !hasHitZombie; age += Time::Delta()) {
        co_await NextFrame();
        if (!lies) continue;
        lyingTime += Time::Delta();
        if (lyingTime > kModelStays) bulletModel->SetActive(false);
    }
    co_await Seconds(kFadeTime);
}

// ---- What the shot touches. Enemies and windows are triggers (OnTriggerEnter), all else is solid
// (OnContactEnter). The enemy whom the shot touches is hit up to three times: directly (HitZb), by the burst
// (DoExplode), and by the wave of sound (WaveItem::Pierce).

void SoundBreakerBullet::CheckHit(Collider& other) {
    Ref<ZombieBase> zombie;
    // CheckHitObject damages things at once. An enemy is only put into `zombie`, and is hit below.
    if (!IsOut() || lies || !ZombieUtils::CheckHitObject(Object(), other, shot.damage, zombie)) return;
    Effect::Play(vfxExplode, Position());
    if (zombie) {
        CountHit();
        HitZb(*zombie);
        if (!GameHub::instance()->IsGameEnd()) DoExplode();
        hasHitZombie = true;
    } else {
        DoExplode();
        LieStill();
    }
    if (launch->player->IsMain())
        Gun().animController->CameraShakeOverride(/*isSmoothShootIdle=*/false, /*shake=*/0.8f, /*time=*/0.5f,
                                                  /*vibrato=*/10);
    SoundManager::instance()->PlayAudio2D("Sound/GunSounds/mgl_explode");
}

void SoundBreakerBullet::HitZb(ZombieBase& zombie) {
    constexpr float kDirectHit = 3;  // metres to the enemy's body; farther away only the burst hurts him
    if (zombie.isDead()) return;
    const Vec3 body = ZombieUtils::GetTranformOnZombie(zombie)->Position();
    if (Distance(Position(), body) >= kDirectHit) return;
    const HealthLoss loss(zombie);
    zombie.BeHit({.player = launch->player,
                  .damage = shot.damage,
                  .beHitPart = ZombiePart::BodyUpper,
                  .pointHit = Position(),
                  // `dir` gets a place instead of a direction, so the enemy may reel to the wrong side.
                  .dir = Position() - Object().Forward() * 2,
                  .damageType = shot.type,
                  .gunDmg = true,
                  .specialMissionType = Gameplay::instance()->specialMissionType});
    loss.Show(shot.damage, shot.type, zombie.HeadPosition(), launch->player->IsMain());
    if (zombie.isDead()) BlowUpZombies(zombie);
}

// The burst hurts all enemies around. Its radius in metres depends on the size of the shot.
void SoundBreakerBullet::DoExplode() {
    ZombieUtils::Zombies struck;
    ZombieUtils::DoDmgToZbInSphereRadius({.origin = Position(),
                                          .radius = Object().LocalScale().Length(),
                                          .player = launch->player,
                                          .dmg = std::trunc(shot.damage),
                                          .dmgType = shot.type,
                                          .skillRagdollForce = 1000,
                                          .behitZbList = &struck,
                                          .preferCheckPositionPart = ZombiePart::Head,
                                          .breakWeakpoint = true});
    for (const auto& zombie : struck)
        if (zombie->isDead()) BlowUpZombies(*zombie);
}

// After a burst on a wall or the ground, the shot stays there for a moment and hits nothing more.
void SoundBreakerBullet::LieStill() {
    lies = true;
    trail->Stop();
    Get<Collider>()->SetEnabled(false);
    Get<RigidBody>()->SetKinematic(true);
}

// Flings one enemy whom the shot has killed through the air. Bosses stay where they die.
void SoundBreakerBullet::BlowUpZombies(ZombieBase& dead) {
    // An enemy who is out of reach can still lose his last health to fire. He then falls as soon as a hit can
    // reach him, and must not fly before.
    if (!dead.IsBossType() && !dead.IsOutOfReach()) StartRoutine(Fling(&dead));
}

// Throws the dead enemy's limbs forward and up. His limbs must be loose for that, which takes a moment if his
// chest has burst.
Routine<> SoundBreakerBullet::Fling(ZombieHandle dead) {
    constexpr float kLimbSpeed = 15;                          // metres a second
    constexpr float kLongestWait = 0.5f, kWeightless = 0.6f;  // seconds
    dead->MakeRagdoll(/*force=*/{}, /*pointHit=*/{});
    std::vector<Ref<RigidBody>> limbs;
    if (const auto hips = dead->bipTransform ? dead->bipTransform->Get<RigidBody>() : nullptr)
        limbs.push_back(hips);  // the hips of the kinds in zombies/classic are not in `listParts`
    for (const auto& part : dead->listParts)
        if (const auto limb = part ? part->Get<RigidBody>() : nullptr) limbs.push_back(limb);
    const float until = Time::Now() + kLongestWait;
    const auto limbsLeft = [&]() -> const auto& {
        std::erase(limbs, nullptr);  // the body may be removed while this routine waits
        return limbs;
    };
    const auto isLoose = [&] { return !dead || limbsLeft().empty() || limbs.front()->IsEnabled(); };
    while (!isLoose() && Time::Now() < until) co_await NextFrame();
    co_await NextFrame();  // in the first frame his fall still pushes him, which would change the speed below
    if (!dead) co_return;

    // All limbs fly forward, up and to the same side. The random part differs for each limb.
    const float aside = static_cast<float>(Random::Range(-2, 2));
    for (const auto& limb : limbsLeft()) {
        const Vec3 direction = Vec3::Up() * 3 + Random::InsideUnitSphere() * 2 + Object().Forward() * 5 +
                               Object().Right() * aside;
        limb->SetGravity(false);
        limb->SetVelocity(direction.Normalized() * kLimbSpeed);
    }
    co_await Seconds(kWeightless);
    if (!dead) co_return;
    // Without gravity the body would hang in the air where a wall has stopped it.
    for (const auto& limb : limbsLeft()) limb->SetGravity(true);
}

void SoundBreakerBullet::OnContactEnter(const Contact& contact) { CheckHit(contact.other); }

void SoundBreakerBullet::OnTriggerEnter(Collider& other) {
    if (!IsOut() || lies) return;
    CheckHit(other);
    Pierce(other);
}

}  // namespace Orvale
