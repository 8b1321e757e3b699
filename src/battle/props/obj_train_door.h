#pragma once

#include "battle/props/shuttling_object.h"

namespace Orvale {

// The two sliding doors of a railway wagon.
class ObjTrainDoor : public ShuttlingObject {
    DESCRIBED(ShuttlingObject)
public:
    struct Leaf {
        DESCRIBED_RECORD()
        engine::Ref<engine::SceneObject> object;
        engine::Vec3 to;     // the place of the open door, as seen from the object's parent
        float duration = 1;  // seconds
    };

    void Open();  // for good

private:
    // Unlike other shuttling objects, a train door only moves if its template gives it a speed. So far none
    // does.
    void OnSceneStart() override { moveDirection = Object().Forward(); }

    Leaf TweenDoor1, TweenDoor2;
};

}  // namespace Orvale
