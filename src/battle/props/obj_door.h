#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A door on the player's way, which swings open away from him.
class ObjDoor : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OpenDoorFrom(engine::Vec3 position, float movespeed);

private:
    // Degrees for each metre that he walks.
    static constexpr float rotatespeed = 180, handleRotateSpeed = 240;

    void OnTriggerEnter(engine::Collider& other) override;

    engine::Ref<engine::Collider> collider;  // on while it is closed
    engine::Ref<engine::SceneObject> front, behide, door, handle;
    int openFromFront = 0, openFromBehide = 0;  // the door's yaw
    float handleOpenAngle = 0;
    engine::Ref<ObjDoor> otherDoor;
};

}  // namespace Orvale
