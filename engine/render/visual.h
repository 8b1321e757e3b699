#pragma once

#include "engine/render/drawable.h"
#include "engine/render/material.h"

namespace engine {

// The base of everything that is drawn with a material.
class Visual : public Drawable {
    DESCRIBED(Drawable)
public:
    // The material in use. After a call of OwnMaterial this is the copy, which is not shared.
    const Ref<Material>& SharedMaterial() const { return material; }
    void SetMaterial(Ref<Material> next);
    // Makes a copy of the material at the first call. Changes to the copy affect this visual alone.
    Material& OwnMaterial();

protected:
    // ---- These read the material's properties, whose names depend on its shader (material.h).

    // The material's colour times Shade(), which is the tint by clips and effects. A burned surface is
    // darker, and a faded one has a lower alpha.
    Colour Tint() const;
    Colour Flash() const;     // a colour that covers the surface; an alpha of 0 covers nothing
    Colour Emission() const;  // the light that the surface itself gives
    float Dissolved() const;  // from 0 for a whole object to 1 for one that has crumbled away
    bool AddsLight() const;   // whether light is added to what is behind the visual, instead of covering it

private:
    const Shader& UsedShader() const;

    Ref<Material> material;
    bool isOwn = false;  // whether OwnMaterial has made `material`
};

}  // namespace engine
