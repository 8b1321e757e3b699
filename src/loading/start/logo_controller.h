#pragma once

#include "engine/ui/image.h"

namespace Orvale {

// The first thing that is seen: the publisher's logo and the developer's, while the game's services start.
class LogoController : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override { StartRoutine(ShowLogos()); }
    engine::Routine<> ShowLogos();

    engine::Ref<engine::Picture> publisher, developer;  // either may be absent
    engine::Ref<engine::Image> image;
    float timeShowPerLogo = 2, delayTimeInitRunner = 0;
};

}  // namespace Orvale
