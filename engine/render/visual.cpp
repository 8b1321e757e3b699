#include "engine/render/visual.h"

#include "engine/core/per_run.h"

namespace engine {

DESCRIBE(Visual, material)

namespace {

// Without this check, a colour that was never set would be white, and cover the whole surface.
Colour ColourIfSet(const Ref<Material>& material, const std::string& name) {
    return material && material->Has(name) ? material->Colour(name) : Colour::Clear();
}

}  // namespace

void Visual::SetMaterial(Ref<Material> next) {
    material = std::move(next);
    isOwn = false;
}

Material& Visual::OwnMaterial() {
    if (!std::exchange(isOwn, true)) material = material ? Assets::Copy(*material) : Assets::Make<Material>();
    return *material;
}

const Shader& Visual::UsedShader() const {
    if (material && material->Shader()) return *material->Shader();
    static PerRun<Ref<Shader>> plain;  // for visuals without a material, and materials without a shader
    if (!*plain) plain = Assets::Make<Shader>();
    return **plain;
}

Colour Visual::Tint() const {
    if (!material) return Shade();
    // "_Burned" and "_Fade" work with every shader. The names of the other properties depend on the shader.
    constexpr float kDarkestBurn = 0.85f;  // the part of its brightness that a wholly burned surface loses
    const float brightness = 1 - kDarkestBurn * Clamp01(material->Number("_Burned"));
    const float alpha = 1 - Clamp01(material->Number("_Fade"));
    return material->Colour(UsedShader().tint) * Shade() * Colour{brightness, brightness, brightness, alpha};
}
float Visual::Dissolved() const { return material ? material->Number(UsedShader().dissolve) : 0; }
bool Visual::AddsLight() const { return UsedShader().addsLight; }
Colour Visual::Flash() const { return ColourIfSet(material, UsedShader().flash); }
Colour Visual::Emission() const { return ColourIfSet(material, UsedShader().emission); }

}  // namespace engine
