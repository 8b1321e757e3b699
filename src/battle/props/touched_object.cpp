#include "battle/props/touched_object.h"

#include "engine/core/time.h"
#include "terms/d_layer.h"

namespace Orvale {

using engine::Collider, engine::LayerMask, engine::Vec3;

DESCRIBE(TouchedObject, TimeUpdate, Check)

void TouchedObject::OnCreate() { box = Object().GetBelow<engine::BoxCollider>(); }

LayerMask TouchedObject::Touchers() const { return LayerMask::Of(DLayer::Zombie); }

void TouchedObject::OnPhysicsStep() {
    timeCheck -= engine::Time::Delta();
    if (timeCheck > 0) return;
    timeCheck = TimeUpdate;
    Check();
}

void TouchedObject::Check() {
    if (!box) return;
    Vec3 low = Vec3::One() * engine::kInfinity, high = -low;
    for (const Vec3& corner : box->Triangles()) {
        low = Min(low, corner);
        high = Max(high, corner);
    }
    engine::Ref<Collider> toucher[1];  // one toucher is enough
    const int count = engine::Physics::OverlapBoxInto(toucher, (low + high) / 2, high - low, {}, Touchers());
    if (count > 0) OnCollision(*toucher[0], toucher[0]->Position());
}

}  // namespace Orvale
