#include "guns/pinwheel/pinwheel_parasite.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "guns/fired/near_far_sound.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/d_layer.h"
#include "terms/effect_id.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(PinwheelParasite, _shadow, _anim, _navAgent, _trail, footsteps, _moveSpeed, throwForce)

Routine<> PinwheelParasite::Live() {
    constexpr float kLookAroundTime = 0.5f;  // seconds
    beginMovePos = Position();
    thrownAt = Time::Now();
    hasLanded = false;
    hasTouched = false;
    co_await Drop();
    // The spider looks for an enemy, walks to him, and looks for another one if he dies on the way.
    while (!hasTouched) {
        Animate("Idle");
        co_await Seconds(kLookAroundTime);
        if (const ZombieHandle enemy = FindReachable())
            co_await WalkTo(enemy);
        else if (Time::Now() - thrownAt > MAX_EXIST_DURATION)
            break;
    }
    Explode();
}

void PinwheelParasite::OnEnd() {
    footsteps->Stop();
    _navAgent->SetEnabled(false);
}

// ---- Thrown

Routine<> PinwheelParasite::Drop() {
    constexpr float kUprightRate = 4;     // a larger value turns the spider upright faster
    constexpr float kUnfoldTime = 0.45f;  // seconds
    constexpr float kGroundSearch = 2;    // metres around the spider in which it finds walkable ground
    _navAgent->SetEnabled(false);
    Unfold(_anim->Object(), kUnfoldTime);
    _shadow->SetActive(false);
    _trail->Play();
    Animate("Idle");
    RigidBody& body = *Get<RigidBody>();
    body.SetKinematic(false);
    Get<Collider>()->SetTrigger(false);
    body.SetVelocity({});
    body.SetSpin({});
    body.ApplyForce(launch->player->mainCamera->Object().Forward() * throwForce);
    while (!hasLanded && !hasTouched && Time::Now() - thrownAt < MAX_EXIST_DURATION) {
        const Rotation upright = Rotation::Look(Object().Forward().Flat());
        SetTurn(Slerp(Turn(), upright, Clamp01(kUprightRate * Time::Delta())));
        co_await NextFrame();
    }
    // On the ground the spider walks through enemies, and bursts when it touches one (OnTriggerEnter).
    body.SetKinematic(true);
    Get<Collider>()->SetTrigger(true);
    _shadow->SetActive(true);
    if (const auto ground = Navigation::Nearest(Position(), kGroundSearch)) SetPosition(*ground);
    beginMovePos = Position();
    _navAgent->SetSpeed(_moveSpeed);
    _navAgent->SetEnabled(true);
}

void PinwheelParasite::OnContactEnter(const Contact& contact) {
    if (!IsOut() || hasLanded) return;
    const bool isGround = contact.other.Object().Layer() == Index(DLayer::Ground);
    if (isGround)
        hasLanded = true;
    else
        hasTouched = true;
}

void PinwheelParasite::OnTriggerEnter(Collider& other) {
    // CheckHitObject damages things at once. Only an enemy makes the spider burst.
    Ref<ZombieBase> zombie;
    if (IsOut() && ZombieUtils::CheckHitObject(Object(), other, shot.damage, zombie) && zombie)
        hasTouched = true;
}

// ---- On the ground

// Gives the first living enemy to whom a path leads. He need not be the nearest.
ZombieHandle PinwheelParasite::FindReachable() const {
    constexpr float kGroundSearch = 2;  // metres around the enemy in which there must be walkable ground
    for (const auto& zombie : ZombiePoolManager::Instance()->GetLivingZombie()) {
        const auto ground = Navigation::Nearest(zombie->Position(), kGroundSearch);
        if (ground && Navigation::Path(Position(), *ground).IsComplete()) return zombie;
    }
    return {};
}

Routine<> PinwheelParasite::WalkTo(ZombieHandle enemy) {
    // Seconds: the longest walk, and the pause before the spider asks again where its enemy is.
    constexpr float kLongestWalk = 15, kBetweenLooks = 0.5f;
    constexpr float kArrived = 0.1f;  // metres
    Animate("Move");
    Gun().Playsound("05. Spider - 02. Exciting", Position(), /*pitch=*/1, /*loop=*/false, /*fadeDuration=*/0,
                    /*volume=*/1);
    footsteps->Play();
    float untilLook = 0;
    for (float age = 0; age < kLongestWalk && enemy.IsAlive() && !hasTouched; age += Time::Delta()) {
        untilLook -= Time::Delta();
        if (untilLook <= 0) {
            untilLook = kBetweenLooks;
            _navAgent->SetDestination(enemy->Position());
        }
        Grow(/*least=*/1, /*gain=*/3);
        co_await NextFrame();
        const bool isThere = !enemy || Distance(Position(), enemy->Position()) < kArrived;
        if (isThere) hasTouched = true;  // also if the enemy has gone: the spider bursts where it is
    }
    _navAgent->ResetPath();
    footsteps->Stop();
}

void PinwheelParasite::Animate(const char* state) const {
    constexpr float kFade = 0.1f;  // seconds
    _anim->CrossFade(state, kFade);
}

// ---- The burst

void PinwheelParasite::Explode() {
    constexpr float kLeastRadius = 2;  // metres
    const auto struck = Cut(Position(), std::max(2 * Width(), kLeastRadius), shot.damage);
    ShowOn(struck, /*size=*/1);
    Show(EffectID::PinwheelSpiderExplode, Position(), /*size=*/1);
    PlayBurst(/*isBig=*/false, /*volume=*/1, /*pitch=*/Random::Range(0.9f, 1.1f));
}

}  // namespace Orvale
