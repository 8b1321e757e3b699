#pragma once

#include "battle/props/shuttling_object.h"

namespace Orvale {

// The sliding doors of a wagon.
class ObjTrainDoor : public ShuttlingObject {
    DESCRIBED(ShuttlingObject)
public:
    struct Leaf {
        DESCRIBED_RECORD()
        engine::Ref<engine::SceneObject> object;
        engine::Vec3 to;
        float duration = 1;
    };

    void Open();

private:
    void OnSceneStart() override { moveDirection = Object().Forward(); }  // without a speed it stands

    Leaf TweenDoor1, TweenDoor2;
};

}  // namespace Orvale
