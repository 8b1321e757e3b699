#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/render/wash.h"
#include "engine/scene/template.h"

namespace engine {

// A state that a figure shows, such as being frozen: assets/Looks/NAME.json.
class FigureLook final : public Asset {
    DESCRIBED(Asset)
public:
    Colour dark, bright;  // the colours that black and white turn into; what lies between keeps its shading
    float amount = 1;     // from 0, where the look changes nothing, to 1, where no own colour is left
    float glow = 0;       // how much of the light on these colours is their own, from 0 to 1
    float flicker = 0;    // the part of `amount` that comes and goes
    float beats = 0;      // how many times a second the look flickers
    float fadeIn = 0.1f, fadeOut = 0.25f;  // seconds
    float lasts = 0;                       // seconds; 0 for a look that stays until End
    int order = 0;                         // looks with a higher order cover the others
    TemplateRef effect;
    std::string at = "chest";  // the figure's point at which the effect plays
};

// What effects and skills need to know of a figure, whether it stands upright or not: its points, and the
// looks that they can lay over all its solids. Several looks can be shown at once, and each ends by itself.
// All of them end when the figure is switched off.
class Figure final : public Component {
    DESCRIBED(Component)
public:
    // The object at "head", "chest", "feet" or another point. For a point that the figure lacks, this is the
    // figure's own object.
    SceneObject& Point(const std::string& name) const;
    const std::map<std::string, std::string>& Points() const { return points; }  // the bone of each point

    void Begin(const std::string& look);        // if the look is already shown, its time begins anew
    void End(const std::string& look);          // fades the look out
    void EndAll();                              // takes all looks off at once
    bool Shows(const std::string& look) const;  // false while the look fades out

private:
    struct Shown {
        std::string name;
        Ref<FigureLook> look;
        Ref<SceneObject> effect;
        float age = 0;    // seconds
        float share = 0;  // how far the look is faded in, from 0 to 1
        bool isEnding = false;
    };

    void OnLateFrame() override;
    void OnDisable() override { EndAll(); }
    void StartEffect(Shown& entry);
    void Paint(const Wash& wash);  // changes the colours of all solids of the figure

    // The bone of each point. "." is the figure's own object.
    std::map<std::string, std::string> points{{"head", "Head"}, {"chest", "Chest"}, {"feet", "."}};
    std::vector<Shown> shown;  // sorted by the looks' order, the lowest first
};

}  // namespace engine
