#include "battle/props/falling_objects.h"

#include <cmath>

#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "terms/d_layer.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(GroundHole, HoleGO, Offset)
DESCRIBE(ObjectFallDown, Delay, Duration, Distance, DelayDisable, DurationTotal)

void GroundHole::OnSceneStart() {
    const auto ground = engine::Physics::Raycast(Position() + Vec3::Up() * 0.5f, -Vec3::Up(), 1,
                                                 engine::LayerMask::Of(DLayer::Ground, DLayer::NavMesh));
    if (!ground) return;
    HoleGO->SetPosition(ground->point + Vec3::Up() * (Offset.y - 0.025f));
    HoleGO->SetLocalAngles({Offset.x, 0, 0});
}

void ObjectFallDown::OnEnable() {
    age = 0;
    Object().SetLocalPosition({});
}

void ObjectFallDown::OnFrame() {
    age += engine::Time::Delta();
    const float sunk = engine::InverseLerp(DelayDisable, DurationTotal, age);
    const float depth = sunk > 0 ? Distance + 1 - std::cos(sunk * engine::kPi / 2)
                                 : Distance * engine::InverseLerp(Delay, Delay + Duration, age);
    Object().SetLocalPosition({0, -depth, 0});
}

}  // namespace Orvale
