#pragma once

#include "engine/ui/image.h"

namespace Orvale {

// Shows the logos of the publisher and the developer when the game starts, and then the title screen. Behind
// the logos, analytics and the first downloads start.
class LogoController : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override { StartRoutine(ShowLogos()); }
    engine::Routine<> ShowLogos();

    engine::Ref<engine::Picture> publisher, developer;  // an absent logo is skipped
    engine::Ref<engine::Image> image;                   // shows one logo after the other
    float timeShowPerLogo = 2;                          // real seconds for each logo
    float delayTimeInitRunner = 0;  // real seconds from the game's start until analytics and downloads start
};

}  // namespace Orvale
