#pragma once

#include <optional>
#include <vector>

#include "effects/mesh_raycast.h"
#include "engine/render/solids.h"

namespace Orvale {

// Where a ray meets the triangles of a body as it stands now.
struct BodyHit : MeshRaycast::Hit {
    engine::Ref<engine::Solids> body;
    engine::Vec3 direction;

    static std::optional<BodyHit> Cast(engine::Solids& body, engine::Vec3 from, engine::Vec3 direction);
    // On the nearest of these, under a finger that has just come down.
    static std::optional<BodyHit> OfClick(const std::vector<engine::Ref<engine::Solids>>& bodies);
    void Punch(engine::HoleMask& mask, float bulletSize) const;
};

}  // namespace Orvale
