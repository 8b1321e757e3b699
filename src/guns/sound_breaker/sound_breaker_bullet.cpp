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
    constexpr float kFlies = 5, kFades = 2, kModelStays = 1;  // seconds
    hasHitZombie = lies = false;
    bulletModel->SetActive(true);
    trail->Play();
    Get<Collider>()->SetEnabled(true);
    SetTurn(Rotation::Look(forward));
    RigidBody& body = *Get<RigidBody>();
    body.SetKinematic(false);
    body.SetVelocity({});
    body.SetSpin({});
    body.ApplyForce(forward * speed);

    for (float age = 0, rest = 0; age < kFlies && !hasHitZombie; age += Time::Delta()) {
        co_await NextFrame();
        if (lies && (rest += Time::Delta()) > kModelStays) bulletModel->SetActive(false);
    }
    co_await Seconds(kFades);
}

// ---- What it touches. Enemies and windows are triggers, all else is solid.

void SoundBreakerBullet::CheckHit(Collider& other) {
    Ref<ZombieBase> zombie;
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
    if (launch->player->IsMain()) Gun().animController->CameraShakeOverride(false, 0.8f, 0.5f, 10);
    SoundManager::instance()->PlayAudio2D("Sound/GunSounds/mgl_explode");
}

void SoundBreakerBullet::HitZb(ZombieBase& zombie) {
    constexpr float kDirectHit = 3;
    if (zombie.isDead() ||
        Distance(Position(), ZombieUtils::GetTranformOnZombie(zombie)->Position()) >= kDirectHit)
        return;
    const HealthLoss loss(zombie);
    zombie.BeHit({.player = launch->player,
                  .damage = shot.damage,
                  .beHitPart = ZombiePart::BodyUpper,
                  .pointHit = Position(),
                  .dir = Position() - Object().Forward() * 2,
                  .damageType = shot.type,
                  .gunDmg = true,
                  .specialMissionType = Gameplay::instance()->specialMissionType});
    loss.Show(shot.damage, shot.type, zombie.HeadPosition(), launch->player->IsMain());
    if (zombie.isDead()) BlowUpZombies(zombie);
}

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

void SoundBreakerBullet::LieStill() {
    lies = true;
    trail->Stop();
    Get<Collider>()->SetEnabled(false);
    Get<RigidBody>()->SetKinematic(true);
}

void SoundBreakerBullet::BlowUpZombies(ZombieBase& dead) {
    // Fire may have taken the last health of one whom no hit reaches. He falls once one does, and not before.
    if (!dead.IsBossType() && !dead.IsOutOfReach()) StartRoutine(Fling(&dead));
}

// Once his limbs are loose, which takes a moment when his chest has burst.
Routine<> SoundBreakerBullet::Fling(ZombieHandle dead) {
    constexpr float kLimbSpeed = 15, kLoosens = 0.5f, kWeightless = 0.6f;  // seconds
    dead->MakeRagdoll({}, {});
    std::vector<Ref<RigidBody>> limbs;
    if (const auto hips = dead->bipTransform ? dead->bipTransform->Get<RigidBody>() : nullptr)
        limbs.push_back(hips);  // of the classic kinds, where no shot hits them
    for (const auto& part : dead->listParts)
        if (const auto limb = part ? part->Get<RigidBody>() : nullptr) limbs.push_back(limb);
    const float until = Time::Now() + kLoosens;
    const auto left = [&]() -> const auto& {
        std::erase(limbs, nullptr);  // he may be laid to rest meanwhile
        return limbs;
    };
    const auto isLoose = [&] { return !dead || left().empty() || limbs.front()->IsEnabled(); };
    while (!isLoose() && Time::Now() < until) co_await NextFrame();
    co_await NextFrame();  // his own fall pushes him, too
    if (!dead) co_return;

    const float aside = static_cast<float>(Random::Range(-2, 2));
    for (const auto& limb : left()) {
        const Vec3 way = Vec3::Up() * 3 + Random::InsideUnitSphere() * 2 + Object().Forward() * 5 +
                         Object().Right() * aside;
        limb->SetGravity(false);
        limb->SetVelocity(way.Normalized() * kLimbSpeed);
    }
    co_await Seconds(kWeightless);
    if (!dead) co_return;
    for (const auto& limb : left())
        limb->SetGravity(true);  // else he would hang where a wall has stopped him
}

void SoundBreakerBullet::OnContactEnter(const Contact& contact) { CheckHit(contact.other); }

void SoundBreakerBullet::OnTriggerEnter(Collider& other) {
    if (!IsOut() || lies) return;
    CheckHit(other);
    Pierce(other);
}

}  // namespace Orvale
