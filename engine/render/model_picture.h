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

// Draws models for icons: without perspective, in the light of dusk. Works without a window and a graphics
// card. A drawing copies the triangles, so the objects that it shows may end before it.
class ModelDrawing {
public:
    // Shows all models on and below `top`, turned by `turn` and seen along the z axis. If `material` isn't
    // null, it replaces the materials of the objects. `mirrored` swaps left and right.
    ModelDrawing(SceneObject& top, const Material* material, const Rotation& turn, bool mirrored);
    ModelDrawing(const Model& model, const Rotation& turn);

    // Paints the drawing over a picture, as large as it fits into a box. `middle` is the middle of this box,
    // in pixels from the lower left. `right` and `up` lead from there to its edges, so the box can be turned.
    // The picture has its top row first, and its colours are multiplied by their alpha.
    void Draw(std::vector<Colour>& picture, int width, int height, Vec2 middle, Vec2 right, Vec2 up) const;

private:
    void Add(const Model& model, const std::vector<Matrix>& bones, const Material* material);

    struct Corner {
        Vec3 place;
        Colour colour;
    };
    std::vector<Corner> corners;                                   // three for each triangle
    Vec2 low{kInfinity, kInfinity}, high{-kInfinity, -kInfinity};  // of all corners
};

// The drawings of models that an icon contains besides its flat shapes. Later drawings cover earlier ones.
struct ModelPicture {
    struct Place {
        std::shared_ptr<const ModelDrawing> drawing;
        std::size_t shapesBelow;  // how many of the icon's shapes the drawing covers
        // Three points in the coordinates of the icon: the middle of the box for the drawing, the middle of
        // its right edge and that of its upper edge.
        std::vector<Vec2> room;
    };
    std::vector<Place> places;
};

}  // namespace engine
