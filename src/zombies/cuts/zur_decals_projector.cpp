#include "zombies/cuts/zur_decals_projector.h"

#include "engine/scene/scene_object.h"

namespace Orvale {

ZURDecalsProjector::~ZURDecalsProjector() = default;

ZURDecalsProjector::Mask ZURDecalsProjector::GetNewTexture() {
    if (listTexturePool.empty()) return std::make_shared<engine::HoleMask>();
    const Mask mask = std::move(listTexturePool.back());
    listTexturePool.pop_back();
    mask->clear();
    return mask;
}

void ZURDecalsProjector::Project(engine::Vec3 position, engine::Vec3 normal, engine::Solids& renderer,
                                 int bone, engine::HoleMask& target, float radius, float zDepth) {
    // A hole begins so many metres in front of the surface. So it also goes through a tie or a strap on the
    // chest, and through the whole of a slanted surface.
    constexpr float kBefore = 0.1f;
    if (target.size() >= engine::Hole::kMost || normal == engine::Vec3{}) return;
    const engine::SceneObject& carrier = *renderer.Bones()[static_cast<std::size_t>(bone)];
    const float scale = carrier.Scale().x;
    const engine::Vec3 direction = carrier.DirectionToLocal(normal.Normalized());
    target.push_back({bone, carrier.ToLocal(position) - direction * kBefore,
                      direction * (kBefore + zDepth / scale), radius / scale});
}

}  // namespace Orvale
