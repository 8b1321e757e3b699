#include "engine/physics/ragdoll.h"

#include "engine/animation/animated.h"
#include "engine/core/time.h"

namespace engine {

DESCRIBE(Ragdoll, GoLimp, Recover)

void Ragdoll::OnCreate() {
    for (const Ref<RigidBody>& body : Object().GetAllBelow<RigidBody>(/*withInactive=*/true))
        if (!body->IsEnabled()) limbs.push_back({body});
}

void Ragdoll::OnEnable() {
    lastPosition = Position();
    velocity = {};
}

void Ragdoll::OnLateFrame() {
    // Metres a second. If a figure seems to be faster, the game has put it elsewhere, so it has no speed.
    constexpr float kFastest = 15;
    if (Time::Delta() <= 0) return;
    velocity = (Position() - lastPosition) / Time::Delta();
    lastPosition = Position();
    if (velocity.Length() > kFastest) velocity = {};
}

void Ragdoll::GoLimp() {
    if (!IsActive() || limp) return;
    limp = true;
    if (const auto animated = Get<Animated>()) animated->SetEnabled(false);
    for (auto& [body, position, turn] : limbs) {
        if (!body) continue;
        position = body->Object().LocalPosition();
        turn = body->Object().LocalTurn();
        body->SetEnabled(true);
    }
    for (const Limb& limb : limbs)
        if (limb.body) limb.body->SetVelocity(velocity);
}

void Ragdoll::Recover() {
    if (!std::exchange(limp, false)) return;
    for (const auto& [body, position, turn] : limbs) {
        if (!body) continue;
        body->SetEnabled(false);
        body->Object().SetLocalPosition(position);
        body->Object().SetLocalTurn(turn);
    }
    if (const auto animated = Get<Animated>()) animated->SetEnabled(true);
}

}  // namespace engine
