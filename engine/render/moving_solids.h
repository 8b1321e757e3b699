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

// How one thing looks, compared with other things of the same model.
struct SolidLook {
    Colour tint = Colour::White();  // with an alpha below 1 the thing is transparent
    Wash wash;                      // two colours that replace those of the thing but keep its shading
    float dissolved = 0;            // from 0 for a whole thing to 1 for one that is gone
    bool castsShadow = true;
    bool isInFront = false;              // drawn over the world, as the gun in the player's hands is
    const Material* material = nullptr;  // replaces the model's named colours; may be missing
    const HoleMask* holes = nullptr;     // the places where nothing of the thing is drawn; may be missing
    // Where the thing's shadow begins. Without a value the shadow begins at the thing's own place. Gear needs
    // a value, because it is worn above the ground.
    std::optional<Vec3> foot;
};

// Collects figures and everything else that moves, as one camera sees them in this frame.
class MovingSolids {
public:
    struct Thing {
        Ref<Model> model;
        int firstRow;  // the number of the thing's first row in Rows()
        Vec3 centre;
        float radius;  // metres around the centre that contain the whole thing
        float scale;   // the largest scale of its bones
        // `isSeenThrough` is for transparent things, `isInFront` for the foreground.
        bool castsShadow, isDissolving, isSeenThrough, isInFront;
        HoleMask holes = {};  // the holes' places are in the world, not on a bone
    };

    // `bones` has one matrix for each bone of the model, which leads from the bone to the world. The light of
    // the lamps is calculated once for each of the thing's six sides, not for each corner.
    void Add(const Ref<Model>& model, std::span<const Matrix> bones, std::span<const PointLight> lamps,
             const SolidLook& look = {});

    const std::vector<Thing>& Things() const { return things; }
    // The data of all things for the shader Solid.glsl. Each thing has two rows for its wash, six for the
    // light on its sides, three for each bone, one for its tint and one for each named colour.
    const std::vector<Vec4>& Rows() const { return rows; }
    static constexpr int kRowsBeforeBones = 2 + 6;

private:
    std::vector<Thing> things;
    std::vector<Vec4> rows;
};

}  // namespace engine
