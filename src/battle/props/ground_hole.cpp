#include "battle/props/ground_hole.h"

#include "engine/physics/physics.h"
#include "terms/d_layer.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(GroundHole, HoleGO, Offset)

void GroundHole::OnSceneStart() {
    // In spite of its name, `kModelAboveGround` lowers the model.
    constexpr float kSearchAbove = 0.5f, kSearchLength = 1, kModelAboveGround = 0.025f;  // metres
    const auto ground =
        engine::Physics::Raycast(Position() + Vec3::Up() * kSearchAbove, -Vec3::Up(), kSearchLength,
                                 engine::LayerMask::Of(DLayer::Ground, DLayer::NavMesh));
    if (!ground) return;
    HoleGO->SetPosition(ground->point + Vec3::Up() * (Offset.y - kModelAboveGround));
    HoleGO->SetLocalAngles({Offset.x, 0, 0});
}

}  // namespace Orvale
