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
    Colour dark, bright;  // what black and white turn into; all between keeps its shading
    float amount = 1, glow = 0;
    float flicker = 0, beats = 0;  // so much of the amount comes and goes, so many times a second
    float fadeIn = 0.1f, fadeOut = 0.25f;
    float lasts = 0;  // seconds; 0 for as long as it is not ended
    int order = 0;    // a higher one lies over the lower ones
    TemplateRef effect;
    std::string at = "chest";  // the point that the effect sits on
};

// What effects and skills know of any figure, upright or not: its points, and looks that they can lay over
// all its solids. Looks stack, and one that ends leaves the others. All end when the figure is switched off.
class Figure final : public Component {
    DESCRIBED(Component)
public:
    // "head", "chest", "feet" or one of its own. The figure itself for one that it lacks.
    SceneObject& Point(const std::string& name) const;
    const std::map<std::string, std::string>& Points() const { return points; }

    void Begin(const std::string& look);  // one that is shown already lasts anew
    void End(const std::string& look);
    void EndAll();  // at once
    bool Shows(const std::string& look) const;

private:
    struct Shown {
        std::string name;
        Ref<FigureLook> look;
        Ref<SceneObject> effect;
        float age = 0, share = 0;
        bool isEnding = false;
    };

    void OnLateFrame() override;
    void OnDisable() override { EndAll(); }
    void StartEffect(Shown& one);
    void Paint(const Wash& wash);

    std::map<std::string, std::string> points{{"head", "Head"}, {"chest", "Chest"}, {"feet", "."}};  // bones
    std::vector<Shown> shown;  // by order
};

}  // namespace engine
