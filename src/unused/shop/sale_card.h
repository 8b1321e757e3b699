#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

struct RecommendPackRecord;

// What the cards of the older stores share: a light runs along their edge, and a value shakes now and then.
class SaleCard : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartOutlineMove(float delay);
    void StopOutlineEff();
    void LoopPlayxValueEffect();
    // Lets the descriptions of its items appear one after the other, and gives the delay of the next card.
    float UpdateTweenDelay(float currentdelay, float delayoffset) const;

    // Ammunition without reloading, while its booster is the one on sale.
    static bool IsSaleOffNoreload(const RecommendPackRecord& pack);
    static int PercentOff(int price, int salePrice);  // cut, not rounded

protected:
    engine::Ref<engine::SceneObject> itemsPos;

private:
    engine::Routine<> RunOutline(float delay);
    engine::Routine<> ShakeValue();

    engine::Ref<engine::SceneObject> TweenOutline, xvaluegroup;
    engine::Vec3 tweenpos1, tweenpos2, tweenpos3;
    engine::RoutineHandle outline;
};

}  // namespace Orvale
