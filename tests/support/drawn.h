#pragma once

#include <optional>
#include <vector>

#include "engine/physics/collider.h"
#include "engine/render/solids.h"

namespace Orvale::test {

// Solids as the picture shows them at this moment, for rays: what one sees without a picture.
class Drawn {
public:
    Drawn();                                         // all of the world
    explicit Drawn(const engine::SceneObject& top);  // those on and below it
    ~Drawn();
    Drawn(const Drawn&) = delete;
    Drawn& operator=(const Drawn&) = delete;

    float DistanceAlong(engine::Vec3 from, engine::Vec3 direction) const;  // infinity: nothing is there
    const std::vector<engine::Vec3>& Corners() const { return corners; }

private:
    explicit Drawn(const std::vector<engine::Ref<engine::Solids>>& all);

    std::vector<engine::Vec3> corners;
    engine::Ref<engine::MeshCollider> surface;  // on a layer that nothing looks at
};

}  // namespace Orvale::test
