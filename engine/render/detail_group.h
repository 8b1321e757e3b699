#pragma once

#include <vector>

#include "engine/render/solids.h"

namespace engine {

// Shows one of several forms of a thing, by how much of the screen's height it takes. A single model needs
// none: it leaves out detail by itself.
class DetailGroup final : public Component {
    DESCRIBED(Component)
public:
    struct Level {
        float leastHeight;  // as a part of the screen's
        Ref<Solids> form;
    };
    void SetLevels(std::vector<Level> nearestFirst, float metresHigh);
    const std::vector<Level>& Levels() const { return levels; }

private:
    void OnLateFrame() override;
    void OnDestroy() override { SetLevels({}, 0); }

    std::vector<Level> levels;
    float size = 0;
};

}  // namespace engine
