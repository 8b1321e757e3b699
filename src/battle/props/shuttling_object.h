#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// What may go to and fro along a line of its own: a window, a tube, a train's door.
class ShuttlingObject : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    void OnSceneStart() override;  // gives a speed to one that has none
    void OnFrame() override;

    // Plays the particles of the next child of `pool`, all of which take turns. `next` counts them.
    static void PlayNextEffect(const engine::SceneObject& pool, int& next, engine::Vec3 position,
                               const engine::Rotation& turn);

    engine::Vec3 moveDirection;  // none for one that stands
    float speed = 0, distance = 0;

private:
    float movedistance = 0;  // since it last turned
};

}  // namespace Orvale
