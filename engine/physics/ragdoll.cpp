#include "engine/physics/ragdoll.h"

#include "engine/animation/animated.h"
#include "engine/core/time.h"

namespace engine {

DESCRIBE(Ragdoll, GoLimp, Recover)

void Ragdoll::OnCreate() {
    for (const Ref<RigidBody>& body : Object().GetAllBelow<RigidBody>(true))
        if (!body->IsEnabled()) limbs.push_back({body});
}

void Ragdoll::OnEnable() {
    lastPosition = Position();
    speed = {};
}

void Ragdoll::OnLateFrame() {
    constexpr float kFastest = 15;  // what is faster was put there
    if (Time::Delta() <= 0) return;
    speed = (Position() - lastPosition) / Time::Delta();
    lastPosition = Position();
    if (speed.Length() > kFastest) speed = {};
}

void Ragdoll::GoLimp() {
    if (!IsActive() || std::exchange(limp, true)) return;
    if (const auto animated = Get<Animated>()) animated->SetEnabled(false);
    for (auto& [body, position, turn] : limbs) {
        if (!body) continue;
        position = body->Object().LocalPosition();
        turn = body->Object().LocalTurn();
        body->SetEnabled(true);
    }
    for (const Limb& limb : limbs)
        if (limb.body) limb.body->SetVelocity(speed);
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
