#include "engine/render/material.h"

#include <algorithm>

namespace engine {

DESCRIBE(Shader, tint, flash, emission, dissolve, recolours, fills, keeps, addsLight)
DESCRIBE(Material, shader, numbers, vectors, colours, textures)

namespace {

template <class Map, class Value>
Value ValueIn(const Map& map, std::string_view name, Value otherwise) {
    const auto found = map.find(name);
    return found == map.end() ? otherwise : found->second;
}

}  // namespace

Ref<Shader> Shader::Named(std::string_view name) {
    return Assets::Load<Shader>("Shaders/" + std::string(name));
}

bool Material::Has(std::string_view name) const {
    return numbers.contains(name) || vectors.contains(name) || colours.contains(name) ||
           textures.contains(name);
}

std::vector<std::string> Material::Names() const {
    std::vector<std::string> names;
    const auto add = [&](const auto& properties) {
        for (const auto& [name, value] : properties) names.push_back(name);
    };
    add(numbers);
    add(vectors);
    add(colours);
    add(textures);
    return names;
}

const Colour* Material::Replacing(const std::string& colourName) const {
    auto found = colours.find(colourName);
    if (shader)
        for (const auto& [property, replaced] : shader->recolours)
            if (replaced == colourName && colours.contains(property)) found = colours.find(property);
    return found == colours.end() ? nullptr : &found->second;
}

float Material::Filled() const {
    float share = 1;
    const auto limitBy = [&](std::string_view name, Vec2 range) {
        if (Has(name)) share = std::min(share, Clamp01((Number(name) - range.x) / (range.y - range.x)));
    };
    limitBy("_Fill", {0, 1});
    limitBy("_Control", {0, 1});
    if (shader)
        for (const auto& [name, range] : shader->fills) limitBy(name, range);
    return share;
}

float Material::Number(std::string_view name) const { return ValueIn(numbers, name, 0.0f); }
Vec4 Material::Vector(std::string_view name) const { return ValueIn(vectors, name, Vec4{}); }
Colour Material::Colour(std::string_view name) const {
    return ValueIn(colours, name, engine::Colour::White());
}
Ref<Picture> Material::Texture(std::string_view name) const {
    return ValueIn(textures, name, Ref<Picture>());
}

}  // namespace engine
