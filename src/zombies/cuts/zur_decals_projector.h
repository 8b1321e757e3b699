#pragma once

#include <memory>
#include <vector>

#include "core/singleton.h"
#include "engine/render/solids.h"

namespace Orvale {

// Punches holes through bodies. Each body has a mask, the list of its holes; used ones are handed out again.
class ZURDecalsProjector : public Singleton<ZURDecalsProjector> {
public:
    using Mask = std::shared_ptr<engine::HoleMask>;

    ~ZURDecalsProjector();

    Mask GetNewTexture();
    void AddToPool(Mask mask) { listTexturePool.push_back(std::move(mask)); }

    // From `position`, which lies on that bone of the renderer, along `normal`. All is in the world. A full
    // mask takes no more.
    static void Project(engine::Vec3 position, engine::Vec3 normal, engine::Solids& renderer, int bone,
                        engine::HoleMask& target, float radius, float zDepth);

private:
    std::vector<Mask> listTexturePool;
};

}  // namespace Orvale
