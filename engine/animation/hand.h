#pragma once

#include <map>
#include <string>

#include "engine/scene/component.h"

namespace engine {

// Keeps a hand at a place on the gun, and turns its sleeve towards the elbow. The places are objects such as
// "Grip", which the hand finds by their names, so it can hold any gun that has them. Clips choose the place
// ("hold" in their files). They can also move the hand's bone. This bone is below the hand's object, so its
// movement starts from the place.
class Hand final : public Component {
    DESCRIBED(Component)
public:
    static constexpr int kFrameOrder = 100;  // late, so that other components have moved the gun already

    // A share of 1 puts the hand at the place. On the way from one place to another, both have a share. If
    // the shares add up to less than 1, the remaining share belongs to `rest`.
    void Hold(const std::string& place, float share) { shares[place] = share; }
    void LetGo() { shares.clear(); }  // the hand returns to `rest`

private:
    void OnLateFrame() override;

    Ref<SceneObject> among;          // the object below which the guns are; only active objects count
    std::string rest;                // the place where the hand is when no clip chooses another one
    Ref<SceneObject> sleeve, elbow;  // the sleeve's forward direction points at the elbow
    // The length of the sleeve's model in metres. If it is not 0, the sleeve is stretched to reach the elbow.
    float sleeveLength = 0;
    std::map<std::string, float> shares;  // by the name of the place
};

}  // namespace engine
