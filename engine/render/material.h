#pragma once

#include <map>
#include <string>

#include "engine/math/colour.h"
#include "engine/render/picture.h"
#include "engine/scene/asset.h"

namespace engine {

// A way to draw a surface, under the name that game code knows it by. Its file, assets/Shaders/NAME.json,
// tells which of a material's properties say what.
class Shader final : public Asset {
    DESCRIBED(Asset)
public:
    static Ref<Shader> Named(std::string_view name);
    std::string Name() const { return Path().substr(Path().find('/') + 1); }

    std::string tint = "_Color";                   // a colour times the surface's own
    std::string flash = "_FlashColor";             // turns it into this colour, as far as its alpha says
    std::string emission = "_EmissionColor";       // light of its own, on top of its colour
    std::string dissolve = "_DissolveThreshold";   // from 0, whole, to 1, gone
    std::map<std::string, std::string> recolours;  // properties that replace a model's named colours
    // Properties that fill an object up from its foot: their values when it is empty, and full. "_Fill" and
    // "_Control" do so in any shader, from 0 to 1.
    std::map<std::string, Vec2> fills;
    std::vector<std::string> keeps;  // further properties that code sets and nothing shows
    bool addsLight = false;          // of what has no surface: light instead of paint
};

// What makes a surface look as it does: a shader and named properties. Shared by everything that names it.
class Material final : public Asset {
    DESCRIBED(Asset)
public:
    const Ref<engine::Shader>& Shader() const { return shader; }
    void SetShader(Ref<engine::Shader> next) { shader = std::move(next); }

    bool Has(std::string_view name) const;
    // 0, white or nothing for a property that was never set.
    float Number(std::string_view name) const;
    Vec4 Vector(std::string_view name) const;
    engine::Colour Colour(std::string_view name) const;
    Ref<Picture> Texture(std::string_view name) const;
    std::vector<std::string> Names() const;
    // What takes the place of a model's named colour: the property that the shader names for it, or that of
    // the same name. Nothing for one that stays.
    const engine::Colour* Replacing(const std::string& colourName) const;
    float Filled() const;  // the share of an object's height that shows
    void Set(const std::string& name, float value) { numbers[name] = value; }
    void Set(const std::string& name, const Vec4& value) { vectors[name] = value; }
    void Set(const std::string& name, const engine::Colour& value) { colours[name] = value; }
    void Set(const std::string& name, Ref<Picture> value) { textures[name] = std::move(value); }

private:
    template <class T>
    using Properties = std::map<std::string, T, std::less<>>;

    Ref<engine::Shader> shader;
    Properties<float> numbers;
    Properties<Vec4> vectors;
    Properties<engine::Colour> colours;
    Properties<Ref<Picture>> textures;
};

}  // namespace engine
