#pragma once

#include <string>

#include "engine/core/enum_info.h"
#include "engine/render/material.h"

namespace Orvale {

// The shader properties that code reads and writes on the materials of enemies, gear and flames. Some values
// stand for the same property: QueenDiff, for the boss Queen, is the same as MainTex, for example.
DESCRIBED_ENUM(MaterialPropertyEnum, int, MainTex = 0, BumpMap = 1, NormapMap = 2, Noise = 3, Cutoff = 4,
               RockyDiff = 5, RockyNormal = 6, QueenDiff = 7, QueenNormal = 8, BurnedCutoff = 9,
               BurnedNoise = 10, BurnedSpeed = 11, BurnedColor = 12, BurnedDissolveDistortion = 13,
               BurnedWidth = 14, TreeDissolveThreshold = 15, ZombieDissolve = 16, BloodClothTex = 17,
               ColorCloth = 18)

struct MaterialHelper {
    using Material = engine::Material;
    using Property = MaterialPropertyEnum;
    using Texture = engine::Ref<engine::Picture>;

    static std::string ConvertToString(Property property);  // the name in shaders; empty for an unknown value

    static void SetFloat(Material& material, Property property, float value) {
        material.Set(ConvertToString(property), value);
    }
    static float GetFloat(const Material& material, Property property) {
        return material.Number(ConvertToString(property));
    }
    static void SetVector(Material& material, Property property, const engine::Vec4& value) {
        material.Set(ConvertToString(property), value);
    }
    static engine::Vec4 GetVector(const Material& material, Property property) {
        return material.Vector(ConvertToString(property));
    }
    static void SetColor(Material& material, Property property, const engine::Colour& value) {
        material.Set(ConvertToString(property), value);
    }
    static engine::Colour GetColor(const Material& material, Property property) {
        return material.Colour(ConvertToString(property));
    }

    static bool HasTexture(const Material& material, Property property) {
        return material.Has(ConvertToString(property));
    }
    static void SetTexture(Material& material, Property property, Texture texture) {
        material.Set(ConvertToString(property), std::move(texture));
    }
    static Texture GetTexture(const Material& material, Property property) {
        return material.Texture(ConvertToString(property));
    }
    static void SetTextureOffset(Material& material, Property property, engine::Vec2 offset) {
        material.Set(ConvertToString(property) + "Offset", engine::Vec4{offset.x, offset.y});
    }
    static void SetTextureScale(Material& material, Property property, engine::Vec2 scale) {
        material.Set(ConvertToString(property) + "Scale", engine::Vec4{scale.x, scale.y});
    }
    static engine::Vec2 GetTextureScale(const Material& material, Property property);  // {1, 1} if never set
};

}  // namespace Orvale
