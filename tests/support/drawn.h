#pragma once

#include <optional>
#include <vector>

#include "engine/physics/collider.h"
#include "engine/render/solids.h"

namespace Orvale::test {

// The models of the scene (engine::Solids), in the pose that the picture shows at this moment. A test sends
// rays at them to find out what a player would see, without drawing a picture.
class Drawn {
public:
    Drawn();                                         // all models of the world
    explicit Drawn(const engine::SceneObject& top);  // the models of this object and of all objects below it
    ~Drawn();
    Drawn(const Drawn&) = delete;
    Drawn& operator=(const Drawn&) = delete;

    // How many metres a ray goes until it hits a model; infinity if it hits none.
    float DistanceAlong(engine::Vec3 from, engine::Vec3 direction) const;
    // The corners of all triangles, as places in the world.
    const std::vector<engine::Vec3>& Corners() const { return corners; }

private:
    explicit Drawn(const std::vector<engine::Ref<engine::Solids>>& all);

    std::vector<engine::Vec3> corners;
    engine::Ref<engine::MeshCollider> surface;  // on a layer that no camera draws and no ray of the game hits
};

}  // namespace Orvale::test
