#pragma once

#include <map>
#include <string>

#include "engine/scene/component.h"

namespace engine {

// Keeps a hand at a place on the gun, and turns its sleeve towards the elbow. The places are objects such as
// "Grip", which the hand finds by their names, so it can hold any gun that has them. Clips choose the place
// ("hold" in their files). What else a clip does to the hand's bone, which is below this object, starts from
// the place.
class Hand final : public Component {
    DESCRIBED(Component)
public:
    static constexpr int kFrameOrder = 100;  // after whatever moves the gun

    // On the way between places, each has a share, and the hand is between them. If the shares add up to less
    // than 1, the remaining share belongs to `rest`.
    void Hold(const std::string& place, float share) { shares[place] = share; }
    void LetGo() { shares.clear(); }

private:
    void OnLateFrame() override;

    Ref<SceneObject> among;          // the object below which the guns are; only active objects count
    std::string rest;                // the place where the hand is when no clip chooses another one
    Ref<SceneObject> sleeve, elbow;  // the sleeve's forward direction points at the elbow
    // The length of the sleeve's model in metres. If it is not 0, the sleeve is stretched to reach the elbow.
    float sleeveLength = 0;
    std::map<std::string, float> shares;
};

}  // namespace engine
