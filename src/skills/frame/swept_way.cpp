#include "skills/frame/swept_way.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/physics/collider.h"

namespace Orvale {

using engine::RaycastHit;

std::vector<RaycastHit> SweptWay::GoOn(engine::Vec3 from, engine::Vec3 way, float radius,
                                       engine::LayerMask layers) {
    auto hits = engine::Physics::SphereCastAll(from, radius, way, way.Length(), layers);
    std::erase_if(hits, [this](const RaycastHit& hit) { return IsOneOf(hit.collider.Id(), met); });
    std::ranges::stable_sort(hits, {}, &RaycastHit::distance);
    for (const RaycastHit& hit : hits) met.push_back(hit.collider.Id());
    return hits;
}

bool SweptWay::IsFirst(std::uint64_t id) {
    if (IsOneOf(id, met)) return false;
    met.push_back(id);
    return true;
}

}  // namespace Orvale
