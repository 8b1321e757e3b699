#pragma once

#include <vector>

#include "engine/render/solids.h"

namespace engine {

// Shows one of several models of a thing: the less of the screen's height the thing takes up, the simpler the
// model. A thing with a single model doesn't need this, as each model leaves out details by itself.
class DetailGroup final : public Component {
    DESCRIBED(Component)
public:
    struct Level {
        // The part of the screen's height that the thing has to take up. The first level that fits is shown.
        // If none fits, the thing is invisible.
        float leastHeight;
        Ref<Solids> form;  // the model of this level
    };
    void SetLevels(std::vector<Level> nearestFirst, float heightOfThing);  // the height is in metres
    const std::vector<Level>& Levels() const { return levels; }

private:
    void OnLateFrame() override;
    void OnDestroy() override { SetLevels({}, 0); }  // shows all models again

    std::vector<Level> levels;
    float heightOfThing = 0;  // metres
};

}  // namespace engine
