#pragma once

#include "engine/render/drawable.h"
#include "engine/render/material.h"

namespace engine {

// The base of everything that is drawn with a material.
class Visual : public Drawable {
    DESCRIBED(Drawable)
public:
    const Ref<Material>& SharedMaterial() const { return material; }
    void SetMaterial(Ref<Material> next);
    // Makes a copy of the material at the first call. Changes to the copy affect this visual alone.
    Material& OwnMaterial();

protected:
    // These read the material's properties, whose names depend on its shader.
    Colour Tint() const;  // times Shade(), the tint that clips and effects add
    Colour Flash() const;
    Colour Emission() const;
    float Dissolved() const;
    bool AddsLight() const;

private:
    const Shader& UsedShader() const;

    Ref<Material> material;
    bool isOwn = false;  // whether OwnMaterial has made `material`
};

}  // namespace engine
