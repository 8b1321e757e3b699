#include "battle/props/shuttling_object.h"

#include <cmath>

#include "engine/core/time.h"
#include "engine/render/particle_system.h"

namespace Orvale {

DESCRIBE(ShuttlingObject, moveDirection, speed, distance)

void ShuttlingObject::OnSceneStart() {
    if (speed == 0) speed = 0.25f;  // metres a second
}

void ShuttlingObject::OnFrame() {
    if (speed == 0 || moveDirection == engine::Vec3{}) return;
    const float step = speed * engine::Time::Delta();
    SetPosition(Position() + Object().DirectionToWorld(moveDirection) * step);
    movedistance += step;
    if (std::abs(movedistance) <= distance) return;
    movedistance = 0;
    speed = -speed;
}

void ShuttlingObject::PlayNextEffect(const engine::SceneObject& pool, int& next, engine::Vec3 position,
                                     const engine::Rotation& turn) {
    if (next >= pool.ChildCount()) next = 0;
    engine::SceneObject& effect = pool.Child(next);
    ++next;
    effect.SetActive(true);
    effect.SetPlace(position, turn);
    effect.Get<engine::ParticleSystem>()->Play();
}

}  // namespace Orvale
