#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/render/hole.h"
#include "engine/render/model.h"
#include "engine/render/point_light.h"
#include "engine/render/wash.h"

namespace engine {

class Material;

// How one thing differs from others of its model.
struct SolidLook {
    Colour tint = Colour::White();  // with less than full alpha it is seen through
    Wash wash;
    float dissolved = 0;  // from 0, whole, to 1, gone
    bool castsShadow = true;
    bool isInFront = false;
    const Material* material = nullptr;  // for the model's named colours
    const HoleMask* holes = nullptr;
    // Where its shadow begins, if not at its own place: gear is worn above the ground.
    std::optional<Vec3> foot;
};

// Figures and everything else that moves, as one camera sees them in this frame.
class MovingSolids {
public:
    struct Thing {
        Ref<Model> model;
        int firstRow;  // in Rows()
        Vec3 centre;
        float radius, scale;
        bool castsShadow, isDissolving, isSeenThrough, isInFront;
        HoleMask holes = {};  // in the world
    };

    // One matrix for each bone of the model, from there to the world. The lamps light it as a whole, by the
    // way its sides face.
    void Add(const Ref<Model>& model, std::span<const Matrix> bones, std::span<const PointLight> lamps,
             const SolidLook& look = {});

    const std::vector<Thing>& Things() const { return things; }
    // As Solid.glsl reads them. For each thing: two of its wash, six of the light on its sides, three for
    // each bone, then the named colours.
    const std::vector<Vec4>& Rows() const { return rows; }
    static constexpr int kRowsBeforeBones = 2 + 6;

private:
    std::vector<Thing> things;
    std::vector<Vec4> rows;
};

}  // namespace engine
