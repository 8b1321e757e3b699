#pragma once

#include <string>

#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The numbers of a battle against a vehicle, on the result screen. They count up one after the other.
class HijackDetail : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowDetail(double damage, double highestdamage, int time, int shotbullet, int hitbullet);

private:
    engine::Routine<> RunLikeGameZBK_HS(float delay, int target, engine::Ref<engine::Label> label,
                                        std::string extraText, bool isTime);

    engine::Ref<engine::Label> _lbDamage, _lbHighestDamage, _lbTime, _lbAcc;
    engine::Tween tweenNum;
    float thresHold = 0.25f;  // from one counter to the next
};

}  // namespace Orvale
