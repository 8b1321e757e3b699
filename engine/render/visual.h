#pragma once

#include "engine/render/drawable.h"
#include "engine/render/material.h"

namespace engine {

// Something with a surface, and so with a material.
class Visual : public Drawable {
    DESCRIBED(Drawable)
public:
    const Ref<Material>& SharedMaterial() const { return material; }
    void SetMaterial(Ref<Material> next);
    // A copy for this visual alone, made at the first call: changing it changes no other.
    Material& OwnMaterial();

protected:
    // What the material says, through its shader; the tint with that of clips and effects.
    Colour Tint() const;
    Colour Flash() const;
    Colour Emission() const;
    float Dissolved() const;
    bool AddsLight() const;

private:
    const Shader& UsedShader() const;

    Ref<Material> material;
    bool isOwn = false;
};

}  // namespace engine
