#pragma once

#include <map>
#include <string>

#include "engine/math/colour.h"
#include "engine/render/picture.h"
#include "engine/scene/asset.h"

namespace engine {

// Tells what the properties of a material do, because each shader has other names for them. The shaders are
// described in assets/Shaders/NAME.json. The programs that draw are the .glsl files beside these.
class Shader final : public Asset {
    DESCRIBED(Asset)
public:
    static Ref<Shader> Named(std::string_view name);
    std::string Name() const { return Path().substr(Path().find('/') + 1); }

    // ---- The names of the properties that do these things
    std::string tint = "_Color";              // multiplies the colours of the surface
    std::string flash = "_FlashColor";        // covers the surface with this colour, as far as its alpha says
    std::string emission = "_EmissionColor";  // adds light of its own to the surface
    std::string dissolve = "_DissolveThreshold";  // lets the object crumble: from 0 for whole to 1 for gone
    // For each property that replaces a colour of a model, the name of this colour.
    std::map<std::string, std::string> recolours;
    // Properties that show only the lower part of an object. `x` is the value that shows nothing, `y` the one
    // that shows the whole object. "_Fill" and "_Control" do this with every shader, from 0 to 1.
    std::map<std::string, Vec2> fills;
    // Properties that game code sets although they change nothing. Without an entry here, name_checks.cpp
    // reports them as mistakes.
    std::vector<std::string> keeps;

    // Whether lines and pictures add light to what is behind them, instead of covering it.
    bool addsLight = false;
};

// A shader and named properties, which together make a surface look as it does. All objects whose templates
// name the same material share it.
class Material final : public Asset {
    DESCRIBED(Asset)
public:
    const Ref<engine::Shader>& Shader() const { return shader; }
    void SetShader(Ref<engine::Shader> next) { shader = std::move(next); }

    bool Has(std::string_view name) const;  // whether the property was ever set
    // For a property that was never set, these give 0, white or an absent picture.
    float Number(std::string_view name) const;
    Vec4 Vector(std::string_view name) const;
    engine::Colour Colour(std::string_view name) const;
    Ref<Picture> Texture(std::string_view name) const;
    std::vector<std::string> Names() const;  // of all properties that were set
    // The colour that replaces a named colour of the model, or null. This is the value of the property that
    // Shader::recolours has for this name, or else of the property with the same name.
    const engine::Colour* Replacing(const std::string& colourName) const;
    float Filled() const;  // the part of the object's height that is shown, from 0 to 1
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
