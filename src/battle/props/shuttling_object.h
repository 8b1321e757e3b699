#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The base of props that can move to and fro along a line: windows, tubes and train doors.
class ShuttlingObject : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    void OnSceneStart() override;  // gives a default speed to an object without one
    void OnFrame() override;

    // Plays the particles of one child of `pool`. The children take turns: `next` is the number of the child
    // whose turn it is.
    static void PlayNextEffect(const engine::SceneObject& pool, int& next, engine::Vec3 position,
                               const engine::Rotation& turn);

    engine::Vec3 moveDirection;     // as seen from the object; 0 for an object that doesn't move
    float speed = 0, distance = 0;  // metres a second, and metres from one end to the other

private:
    float movedistance = 0;  // metres since the object last turned back; has the sign of `speed`
};

}  // namespace Orvale
