#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A door on the path along which the game leads the player. It swings open away from him.
class ObjDoor : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `position` and `movespeed` (metres a second) are those of the player.
    void OpenDoorFrom(engine::Vec3 position, float movespeed);

private:
    // Degrees that the door and its handle turn for each metre that the player walks: the faster he comes,
    // the faster the door opens.
    static constexpr float rotatespeed = 180, handleRotateSpeed = 240;

    void OnTriggerEnter(engine::Collider& other) override;

    engine::Ref<engine::Collider> collider;  // switched off as soon as the door opens
    // `front` and `behide` are points on the two sides of the door.
    engine::Ref<engine::SceneObject> front, behide, door, handle;
    int openFromFront = 0, openFromBehide = 0;  // the open door's yaw for a player from either side
    float handleOpenAngle = 0;                  // degrees
    engine::Ref<ObjDoor> otherDoor;             // the second wing, which opens together with this one
};

}  // namespace Orvale
