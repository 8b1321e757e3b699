#include "battle/props/object_play_physic_once.h"

#include <utility>

#include "engine/physics/rigid_body.h"
#include "terms/d_layer.h"

namespace Orvale {

using engine::Collider, engine::LayerMask, engine::Vec3;

DESCRIBE(ObjectPlayPhysicOnce, isPlayed, RadiusForce, Force)

LayerMask ObjectPlayPhysicOnce::Touchers() const { return LayerMask::Of(DLayer::Zombie, DLayer::Player); }

void ObjectPlayPhysicOnce::OnCollision(Collider&, Vec3) {
    if (std::exchange(isPlayed, true)) return;
    for (const auto& piece : Object().GetAllBelow<engine::RigidBody>()) {
        const float share = engine::Clamp01(1 - piece->Object().LocalPosition().Length() / RadiusForce);
        piece->SetKinematic(false);
        piece->ApplyForce(Object().Forward() * (Force * share));
    }
}

}  // namespace Orvale
