#pragma once

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// Spins its object, at random either as `rot` says or the other way round.
class MyRotation : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Vec3 rot;  // degrees a second

private:
    void OnSceneStart() override;
    void OnFrame() override;
};

}  // namespace Orvale
