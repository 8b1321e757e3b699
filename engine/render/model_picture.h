#pragma once

#include <vector>

#include "engine/math/colour.h"
#include "engine/math/rotation.h"

namespace engine {

class Material;
class SceneObject;

// The solids of an object tree as a flat picture: without perspective, lit from above, with an edge of ink.
// It needs no screen, and keeps nothing of the tree.
class ModelPicture {
public:
    // The tree is turned, then seen along z. `material` takes the place of its own.
    ModelPicture(SceneObject& top, const Material* material, const Rotation& turn, bool mirrored);

    std::vector<Colour> Draw(int width,
                             int height) const;  // as large as it fits; premultiplied, rows from the top

private:
    struct Corner {
        Vec3 place;
        Colour colour;
    };
    std::vector<Corner> corners;  // three for each triangle
    Vec2 low{kInfinity, kInfinity}, high{-kInfinity, -kInfinity};
};

}  // namespace engine
