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
    constexpr float kLooksAround = 0.5f;
    beginMovePos = Position();
    thrownAt = Time::Now();
    hasLanded = hasTouched = false;
    co_await Drop();
    while (!hasTouched) {
        Animate("Idle");
        co_await Seconds(kLooksAround);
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
    constexpr float kRights = 4, kUnfolds = 0.45f;
    _navAgent->SetEnabled(false);
    Unfold(_anim->Object(), kUnfolds);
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
        SetTurn(Slerp(Turn(), Rotation::Look(Object().Forward().Flat()), Clamp01(kRights * Time::Delta())));
        co_await NextFrame();
    }
    body.SetKinematic(true);
    Get<Collider>()->SetTrigger(true);
    _shadow->SetActive(true);
    if (const auto ground = Navigation::Nearest(Position(), 2)) SetPosition(*ground);
    beginMovePos = Position();
    _navAgent->SetSpeed(_moveSpeed);
    _navAgent->SetEnabled(true);
}

void PinwheelParasite::OnContactEnter(const Contact& contact) {
    if (!IsOut() || hasLanded) return;
    (contact.other.Object().Layer() == Index(DLayer::Ground) ? hasLanded : hasTouched) = true;
}

void PinwheelParasite::OnTriggerEnter(Collider& other) {
    Ref<ZombieBase> zombie;
    if (IsOut() && ZombieUtils::CheckHitObject(Object(), other, shot.damage, zombie) && zombie)
        hasTouched = true;
}

// ---- On its feet

ZombieHandle PinwheelParasite::FindReachable() const {
    for (const auto& zombie : ZombiePoolManager::Instance()->GetLivingZombie())
        if (const auto near = Navigation::Nearest(zombie->Position(), 2);
            near && Navigation::Path(Position(), *near).IsComplete())
            return zombie;
    return {};
}

Routine<> PinwheelParasite::WalkTo(ZombieHandle enemy) {
    constexpr float kGivesUp = 15, kLooksAgain = 0.5f, kArrived = 0.1f;
    Animate("Move");
    Gun().Playsound("05. Spider - 02. Exciting", Position(), 1, false, 0, 1);
    footsteps->Play();
    float untilLook = 0;
    for (float age = 0; age < kGivesUp && enemy.IsAlive() && !hasTouched; age += Time::Delta()) {
        if ((untilLook -= Time::Delta()) <= 0) {
            untilLook = kLooksAgain;
            _navAgent->SetDestination(enemy->Position());
        }
        Grow(1, 3);
        co_await NextFrame();
        if (Distance(Position(), enemy ? enemy->Position() : Position()) < kArrived) hasTouched = true;
    }
    _navAgent->ResetPath();
    footsteps->Stop();
}

void PinwheelParasite::Animate(const char* state) const {
    constexpr float kFade = 0.1f;
    _anim->CrossFade(state, kFade);
}

// ---- Its end

void PinwheelParasite::Explode() {
    ShowOn(Cut(Position(), std::max(2 * Width(), 2.0f), shot.damage), 1);
    Show(EffectID::PinwheelSpiderExplode, Position(), 1);
    PlayBurst(false, 1, Random::Range(0.9f, 1.1f));
}

}  // namespace Orvale
