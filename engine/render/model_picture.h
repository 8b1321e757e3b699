#pragma once

#include <memory>
#include <vector>

#include "engine/math/colour.h"
#include "engine/math/matrix.h"
#include "engine/math/rotation.h"

namespace engine {

class Material;
class Model;
class SceneObject;

// Solids as a flat picture: without perspective, in the low light of the places.
// It needs no screen, and keeps nothing of what it shows.
class ModelDrawing {
public:
    // The tree is turned, then seen along z. `material` takes the place of its own.
    ModelDrawing(SceneObject& top, const Material* material, const Rotation& turn, bool mirrored);
    ModelDrawing(const Model& model, const Rotation& turn);

    // Paints it over a premultiplied picture with rows from the top, as large as it fits between the edges
    // that `right` and `up` reach from `middle`, in pixels from the lower left.
    void Draw(std::vector<Colour>& picture, int width, int height, Vec2 middle, Vec2 right, Vec2 up) const;

private:
    void Add(const Model& model, const std::vector<Matrix>& bones, const Material* material);

    struct Corner {
        Vec3 place;
        Colour colour;
    };
    std::vector<Corner> corners;  // three for each triangle
    Vec2 low{kInfinity, kInfinity}, high{-kInfinity, -kInfinity};
};

// The drawings that stand among the shapes of an icon, from the lowest up.
struct ModelPicture {
    struct Place {
        std::shared_ptr<const ModelDrawing> drawing;
        std::size_t shapesBelow;
        std::vector<Vec2> room;  // its middle, and those of its right and upper edge, as shapes have them
    };
    std::vector<Place> places;
};

}  // namespace engine
