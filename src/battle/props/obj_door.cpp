#include "battle/props/obj_door.h"

#include <cmath>
#include <utility>

#include "effects/sound_manager.h"
#include "engine/core/tween.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "terms/d_layer.h"
#include "terms/effect_id.h"

namespace Orvale {

using engine::Tween, engine::Vec3;

DESCRIBE(ObjDoor, collider, front, behide, door, handle, openFromFront, openFromBehide, handleOpenAngle,
         otherDoor, OpenDoorFrom)

namespace {

// Turns an object until its angle about `axis` is `angle`.
void SwingAbout(float Vec3::*axis, engine::SceneObject& object, float angle, float degreesPerSecond) {
    Vec3 angles = object.LocalAngles();
    const float degrees = std::abs(engine::DeltaAngle(angles.*axis, angle));
    angles.*axis = angle;
    Tween::TurnLocal(object, engine::Rotation::Euler(angles), degrees / degreesPerSecond)
        .Ease(engine::Ease::OutSine);
}

}  // namespace

// While the player walks, a navigation agent leads him. The collider that touches the door is on that agent.
void ObjDoor::OnTriggerEnter(engine::Collider& other) {
    const auto walker = other.Get<engine::NavigationAgent>();
    if (walker && other.Object().Layer() == engine::Index(DLayer::Player))
        OpenDoorFrom(other.Position(), walker->Speed());
}

void ObjDoor::OpenDoorFrom(Vec3 position, float movespeed) {
    if (!collider->IsEnabled()) return;  // already open, perhaps because the other wing called
    collider->SetEnabled(false);
    const bool isInFront = Distance(position, front->Position()) < Distance(position, behide->Position());
    SwingAbout(&Vec3::y, *door, static_cast<float>(isInFront ? openFromFront : openFromBehide),
               movespeed * rotatespeed);
    if (handle) SwingAbout(&Vec3::z, *handle, handleOpenAngle, movespeed * handleRotateSpeed);
    SoundManager::instance()->PlayAudio2D(EffectID::DoorCotket);
    if (otherDoor) otherDoor->OpenDoorFrom(position, movespeed);
}

}  // namespace Orvale
