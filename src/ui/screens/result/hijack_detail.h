#pragma once

#include <string>

#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The numbers of a hijack (a battle against an armoured car) on the result screen. They count up one after
// the other.
class HijackDetail : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `highestdamage` is the player's record, which includes this battle. `time` is in seconds. `shotbullet`
    // is the number of bullets that were fired, and `hitbullet` how many of them hit.
    void ShowDetail(double damage, double highestdamage, int time, int shotbullet, int hitbullet);

private:
    // Lets a label count from 0 to `target` after `delay` seconds. The name is an old one without a meaning
    // today.
    engine::Routine<> RunLikeGameZBK_HS(float delay, int target, engine::Ref<engine::Label> label,
                                        std::string extraText, bool isTime);

    engine::Ref<engine::Label> _lbDamage, _lbHighestDamage, _lbTime, _lbAcc;
    engine::Tween tweenNum;   // the counter that has begun last
    float thresHold = 0.25f;  // seconds from the start of one counter to the next
};

}  // namespace Orvale
