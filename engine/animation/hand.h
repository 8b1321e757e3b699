#pragma once

#include <map>
#include <string>

#include "engine/scene/component.h"

namespace engine {

// Keeps its object at a place on whatever is held, and its sleeve pointed at the elbow. Places are the active
// objects of their names below `among`, so any gun that has them fits. Clips say at which one it is; what
// else they do to the bone below this object is seen from there.
class Hand final : public Component {
    DESCRIBED(Component)
public:
    static constexpr int kFrameOrder = 100;  // after whatever moves the gun

    void Hold(const std::string& place, float share) { shares[place] = share; }  // the rest is at `rest`
    void LetGo() { shares.clear(); }

private:
    void OnLateFrame() override;

    Ref<SceneObject> among;
    std::string rest;                // its place while no clip names another
    Ref<SceneObject> sleeve, elbow;  // the sleeve's forward direction points at the elbow
    float sleeveLength = 0;          // when set, the sleeve is stretched from this length to reach the elbow
    std::map<std::string, float> shares;
};

}  // namespace engine
