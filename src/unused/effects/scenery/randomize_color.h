#pragma once

#include "engine/core/random.h"
#include "engine/scene/component.h"
#include "engine/ui/image.h"

namespace Orvale {

// The image on its object takes another colour ten times a second.
class RandomizeColor : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
    void OnFrame() override;

    engine::Ref<engine::Image> me;
    float count = 0;
    engine::RandomSource chance{0};
};

}  // namespace Orvale
