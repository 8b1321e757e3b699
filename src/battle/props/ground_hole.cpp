#include "battle/props/ground_hole.h"

#include "engine/physics/physics.h"
#include "terms/d_layer.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(GroundHole, HoleGO, Offset)

void GroundHole::OnSceneStart() {
    const auto ground = engine::Physics::Raycast(Position() + Vec3::Up() * 0.5f, -Vec3::Up(), 1,
                                                 engine::LayerMask::Of(DLayer::Ground, DLayer::NavMesh));
    if (!ground) return;
    HoleGO->SetPosition(ground->point + Vec3::Up() * (Offset.y - 0.025f));
    HoleGO->SetLocalAngles({Offset.x, 0, 0});
}

}  // namespace Orvale
