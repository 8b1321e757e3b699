#pragma once

#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The numbers of a battle against a vehicle, on the result screen.
class HijackDetail : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowDetail(double damage, double highestDamage, int seconds, int bulletsShot, int bulletsHit);

private:
    engine::Ref<engine::Label> txtDamage, txtHighestDamage, txtTime, txtHits;
};

}  // namespace Orvale
