#pragma once

#include <string_view>

#include "engine/ui/widgets.h"

namespace Orvale {

// The older raid's part of the revive offer: the time until the player is back. It lists no squad yet.
class ReviveRaidbossUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateCountdown(std::string_view text, float shareLeft);

    engine::Ref<engine::Label> countdownLb;
    engine::Ref<engine::Image> coutdowntSprite;
};

}  // namespace Orvale
