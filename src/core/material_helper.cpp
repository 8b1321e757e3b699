#include "core/material_helper.h"

namespace Orvale {

std::string MaterialHelper::ConvertToString(Property property) {
    // The names have the same order as the values of MaterialPropertyEnum. The spelling of "_NormapMap" is
    // intended.
    static constexpr const char* kNames[] = {"_MainTex",
                                             "_BumpMap",
                                             "_NormapMap",
                                             "_Noise",
                                             "_Cutoff",
                                             "_QZ_Rocky_Diff",
                                             "_QZ_Rocky_Nm",
                                             "_MainTex",
                                             "_BumpMap",
                                             "_Cutoff",
                                             "_Noise",
                                             "_Speed",
                                             "_NoiseColor",
                                             "_DissolveDistortion",
                                             "_FireWidth",
                                             "_DissolveThreshold",
                                             "_DissolveThreshold",
                                             "_MaskClothTex",
                                             "_ColorCloth"};
    const int index = engine::Index(property);
    return index >= 0 && index < static_cast<int>(std::size(kNames)) ? kNames[index] : "";
}

engine::Vec2 MaterialHelper::GetTextureScale(const Material& material, Property property) {
    const std::string name = ConvertToString(property) + "Scale";
    const engine::Vec4 scale = material.Vector(name);
    return material.Has(name) ? engine::Vec2{scale.x, scale.y} : engine::Vec2{1, 1};
}

}  // namespace Orvale
