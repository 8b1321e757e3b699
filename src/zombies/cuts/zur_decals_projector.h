#pragma once

#include <memory>
#include <vector>

#include "core/singleton.h"
#include "engine/render/solids.h"

namespace Orvale {

// Makes holes through bodies. Each body with holes has a mask, which is the list of its holes. Masks that are
// no longer needed are used again.
class ZURDecalsProjector : public Singleton<ZURDecalsProjector> {
public:
    using Mask = std::shared_ptr<engine::HoleMask>;

    ~ZURDecalsProjector();

    Mask GetNewTexture();  // in spite of its name, gives an empty mask
    void AddToPool(Mask mask) { listTexturePool.push_back(std::move(mask)); }

    // Adds a hole to `target`. It begins at `position` on the surface of the body, and goes `zDepth` metres
    // in the direction of `normal`. Both are in world space. `bone` is the bone that moves this part of the
    // body. Does nothing if the mask has Hole::kMost holes already.
    static void Project(engine::Vec3 position, engine::Vec3 normal, engine::Solids& renderer, int bone,
                        engine::HoleMask& target, float radius, float zDepth);

private:
    std::vector<Mask> listTexturePool;
};

}  // namespace Orvale
