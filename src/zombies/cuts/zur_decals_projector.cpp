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
    constexpr float kBefore = 0.1f;  // for ties and straps, and where the surface slants
    if (target.size() >= engine::Hole::kMost || normal == engine::Vec3{}) return;
    const engine::SceneObject& carrier = *renderer.Bones()[static_cast<std::size_t>(bone)];
    const float scale = carrier.Scale().x;
    const engine::Vec3 way = carrier.DirectionToLocal(normal.Normalized());
    target.push_back(
        {bone, carrier.ToLocal(position) - way * kBefore, way * (kBefore + zDepth / scale), radius / scale});
}

}  // namespace Orvale
